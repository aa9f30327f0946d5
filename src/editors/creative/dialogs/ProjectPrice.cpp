#include "editors/creative/dialogs/ProjectPrice.h"

#include "catalogue/lookups/ArticlePrices.h"
#include "catalogue/lookups/CatalogueDocuments.h"
#include "platform/text/Format.h"

int GetProjectPrice(const TXmlDocument& project) {
  const TXmlNode root = project.Root();
  QString ids, values;
  for (const TXmlNode additive : root.Find("additives")) {
    ids += additive.AttributeOr("id") + ';';
    values += additive.AttributeOr("value") + ';';
  }
  return PortalTools::GetPrice(root.AttributeOr("product"), root.AttributeOr("article"), "PAGES",
                               root.AttributeOr("pages"), ids, values);
}

QString PriceText(qint64 hundredths) {
  return Format("%.2f %s",
                {static_cast<double>(hundredths) / 100, CatalogueDocuments::Settings().GetCurrencySymbol()},
                TNumberStyle::User);
}
