#include "products/lookups/ProjectPrice.h"

#include "products/lookups/ArticlePrices.h"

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
