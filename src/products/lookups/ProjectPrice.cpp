#include "products/lookups/ProjectPrice.h"

#include "platform/text/Numbers.h"
#include "products/lookups/ArticlePrices.h"

int GetProjectPrice(const TXmlDocument& project, int quantity) {
  const TXmlNode root = project.Root();
  const QString product = root.AttributeOr("product"), article = root.AttributeOr("article");
  QString ids, values;
  for (const TXmlNode additive : root.Find("additives")) {
    ids += additive.AttributeOr("id") + ';';
    values += additive.AttributeOr("value") + ';';
  }
  const QString count =
      PortalTools::IsPriceScaled(product, article) ? QString::number(quantity) : root.AttributeOr("pages");
  return PortalTools::GetPrice(product, article, "PAGES", count, ids, values);
}

qint64 GetOrderPrice(const TXmlDocument& project, int quantity) {
  qint64 price = qint64{GetProjectPrice(project, quantity)} * quantity;
  for (const TXmlNode extra : project.Root().Child("crosssellings")) {
    const int count = TextToInt32(extra.AttributeOr("quantity")).value_or(1);
    price += qint64{PortalTools::GetArticlePrice(extra.AttributeOr("product"), extra.AttributeOr("article"),
                                                 count)} *
             count;
  }
  return price;
}
