#pragma once

class TXmlDocument;

/// Of a designed project with its additives and pages, in hundredths.
int GetProjectPrice(const TXmlDocument& project);
