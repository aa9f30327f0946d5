#include "editors/creative/dialogs/PriceText.h"

#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"

QString PriceText(qint64 hundredths) {
  return PriceLists::PriceText(hundredths, CatalogueDocuments::Settings().GetCurrencySymbol());
}

QString ArticlePriceText(const QString& product, const QString& article, qint64 hundredths) {
  return PortalTools::IsSold(product, article) ? PriceText(hundredths) + '*' : QString();
}
