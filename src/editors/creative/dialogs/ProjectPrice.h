#pragma once

#include <QString>

class TXmlDocument;

/// Of a designed project with its additives and pages, in hundredths.
int GetProjectPrice(const TXmlDocument& project);
/// "27,95 €"
QString PriceText(qint64 hundredths);
