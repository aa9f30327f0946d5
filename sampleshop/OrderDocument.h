#pragma once

class TShopPortal;
class TXmlNode;

/// Refuses the document of a new order when it lacks something, names another portal or a file outside its
/// folder, or when its total is not the sum of its lines.
void CheckOrderDocument(TXmlNode basket, const TShopPortal& portal);
