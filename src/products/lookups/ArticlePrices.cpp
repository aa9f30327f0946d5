#include "products/lookups/ArticlePrices.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"

using namespace CatalogueDocuments;
using namespace PriceLists;

namespace {

int ToCount(const QString& count) {
  if (const auto number = TextToInt32(count)) return *number;
  Raise(EConversionError(Format("\"%s\" is not a valid number of pages or articles", {count})),
        TRaisedIn("PortalTools.GetPrice"));
}

/// What so many cost on top, or less than the included number takes off.
int Surcharge(TXmlNode items, const QString& count) {
  if (count.isEmpty()) return 0;
  if (items.AttributeIs("type", "VALUE")) return ValueOf(ById(items, "item", count));
  if (items.AttributeIs("type", "CALCULATION"))
    return (ToCount(count) - Integer(items, "base")) * ValueOf(items);
  return 0;
}

int ConfiguredBasePrice(TXmlNode product, TXmlNode base, const QString& itemsId, const QString& count,
                        const QString& names, const QString& values) {
  // The price of a choice of additives is a full price.
  const auto fullPriceOr = [&base](TXmlNode item) { return ValueOf(item ? item : base); };
  if (!names.isEmpty() && !values.isEmpty()) return fullPriceOr(ItemOfChoice(base, names, values));
  if (product.AttributeIs("id", "DPB")) {
    if (count.isEmpty()) return ValueOf(base);
    const QString pages = QString::number(ToCount(count) - 2);
    return fullPriceOr(Xml().NodeByAttributeValue(AdditiveItems(base), "item", "pages", pages));
  }
  return ValueOf(base) + Surcharge(ById(base, "items", itemsId), count);
}

}  // namespace

bool PortalTools::IsSold(const QString& productId, const QString& articleId) {
  return bool(InCurrency(SpecArticle(productId, articleId)));
}

int PortalTools::GetPrice(const QString& productId, const QString& articleId, const QString& itemsId,
                          const QString& count, const QString& additiveNames, const QString& additiveValues) {
  const TXmlNode product = SpecProduct(productId);
  const TXmlNode prices = InCurrency(ArticleOf(product, articleId));
  int result = 0;
  if (const TXmlNode base = OfType(prices, "BASE"))
    result = ConfiguredBasePrice(product, base, itemsId, count, additiveNames, additiveValues);
  if (const TXmlNode scale = OfType(prices, "SCALE"); scale.FirstChild() && !count.isEmpty())
    result = PriceOfQuantity(scale, ToCount(count)).value_or(result);
  return result;
}

int PortalTools::GetArticlePrice(const QString& productId, const QString& articleKey, int quantity) {
  const TArticleKey key(articleKey);
  const TXmlNode prices = key.FindPrices(SpecArticle(productId, key.ArticleId));
  if (key.IsByAdditive()) return ValueOf(ById(prices, "price", key.PriceId));
  int result = 0;
  for (const TXmlNode price : prices) {
    if (price.AttributeIs("type", "BASE")) TakeLower(result, ValueOf(price));
    if (price.AttributeIs("type", "SCALE")) result = PriceOfQuantity(price, quantity).value_or(result);
  }
  return result;
}

int PortalTools::GetArticlePriceAdditive(const QString& productId, const QString& articleId,
                                         const QString& additiveNames, const QString& additiveValues) {
  const TXmlNode price = InCurrency(SpecArticle(productId, articleId)).Child("price");
  return ValueOf(ItemOfChoice(price, additiveNames, additiveValues));
}

QString PortalTools::GetArticleHintPrice(const QString& productId, const QString& articleId) {
  return OfType(InCurrency(SpecArticle(productId, articleId)), "BASE").AttributeOr("hint");
}

bool PortalTools::IsPriceScaled(const QString& productId, const QString& articleId) {
  return bool(OfType(InCurrency(SpecArticle(productId, articleId)), "SCALE"));
}

bool PortalTools::IsCheaperByQuantity(const QString& productId, const QString& articleId) {
  return IsPriceScaled(productId, articleId) &&
         GetArticlePrice(productId, articleId) > GetArticleMinPrice(productId, articleId);
}
