#include "products/lookups/ProjectPrice.h"

#include "platform/text/Numbers.h"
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

qint64 GetOrderPrice(const TXmlDocument& project, int quantity) {
  qint64 price = qint64{GetProjectPrice(project)} * quantity;
  for (const TXmlNode extra : project.Root().Child("crosssellings"))
    price += qint64{PortalTools::GetPrice(extra.AttributeOr("product"), extra.AttributeOr("article"), "PAGES",
                                          {}, {}, {})} *
             TextToInt32(extra.AttributeOr("quantity")).value_or(1);
  return price;
}
