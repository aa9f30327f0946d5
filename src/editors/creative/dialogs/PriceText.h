#pragma once

#include "products/lookups/ProjectPrice.h"

#include <QString>

/// "27,95 €"
QString PriceText(qint64 hundredths);
/// "27,95 €*", with the mark of the note on VAT. Empty for an article that is no longer sold.
QString ArticlePriceText(const QString& product, const QString& article, qint64 hundredths);
