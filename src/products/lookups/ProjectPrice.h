#pragma once

#include <QtGlobal>

class TXmlDocument;

/// Of one of so many copies of a designed project with its additives and pages, in hundredths.
int GetProjectPrice(const TXmlDocument& project, int quantity = 1);
/// Of so many copies, and of the boxes that the project's file holds: what the basket asks for them.
qint64 GetOrderPrice(const TXmlDocument& project, int quantity);
