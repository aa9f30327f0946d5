#include "editors/creative/dialogs/PriceText.h"

#include "catalogue/lookups/CatalogueDocuments.h"
#include "catalogue/lookups/PriceLists.h"

QString PriceText(qint64 hundredths) {
  return PriceLists::PriceText(hundredths, CatalogueDocuments::Settings().GetCurrencySymbol());
}
