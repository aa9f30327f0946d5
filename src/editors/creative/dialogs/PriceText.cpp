#include "editors/creative/dialogs/PriceText.h"

#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"

QString PriceText(qint64 hundredths) {
  return PriceLists::PriceText(hundredths, CatalogueDocuments::Settings().GetCurrencySymbol());
}
