#include "editors/creative/dialogs/PriceText.h"

#include "catalogue/lookups/CatalogueDocuments.h"
#include "platform/text/Format.h"

QString PriceText(qint64 hundredths) {
  return Format("%.2f %s",
                {static_cast<double>(hundredths) / 100, CatalogueDocuments::Settings().GetCurrencySymbol()},
                TNumberStyle::User);
}
