#include "catalogue/model/SpecProduct.h"
#include "foundation/tools/StringTools.h"
#include "foundation/xml/XmlTools.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "shell/state/MainApp.h"

#include <algorithm>

using namespace CatalogueDocuments;
using namespace PriceLists;

namespace {

/// Of the children that have a price.
int LowestRow(TXmlNode parent) {
  int lowest = 0;
  for (const TXmlNode row : parent)
    if (const int value = ValueOf(row)) TakeLower(lowest, value);
  return lowest;
}

/// Each number of pages has a surcharge, but each choice of additives a full price.
int LowestWithChoices(TXmlNode base) {
  if (const TXmlNode pages = ById(base, "items", "PAGES"))
    return ValueOf(base) + (pages.AttributeIs("type", "VALUE") ? ValueOf(pages.FirstChild()) : 0);
  const TXmlNode additives = AdditiveItems(base);
  if (!additives.AttributeIs("type", "VALUE") || !additives.FirstChild()) return ValueOf(base);
  return LowestRow(additives);
}

/// An article may have a price only for each choice of additives.
int BasePrice(TXmlNode base) {
  const int own = ValueOf(base);
  return own != 0 ? own : LowestWithChoices(base);
}

/// The lowest price of the items whose attributes have these values, beginning with that of `first`.
int LowestOfMatching(TXmlNode items, TXmlNode first, const QStringList& names, const QStringList& values) {
  int lowest = ValueOf(first);
  for (const TXmlNode item : items) {
    bool matches = names.size() == values.size();
    for (qsizetype i = 0; matches && i < names.size(); ++i) matches = item.AttributeIs(names[i], values[i]);
    if (matches) lowest = std::min(lowest, ValueOf(item));
  }
  return lowest;
}

/// Whether the key, one item for each sub-key of the price, holds what was chosen.
bool Fits(const QString& key, const QStringList& chosen) {
  const QStringList parts = StringTools::Split(key, ';', true);
  for (qsizetype i = 0; i < chosen.size(); ++i)
    if (!chosen[i].isEmpty() && parts.value(i) != chosen[i]) return false;
  return true;
}

int LowestFitting(const TSpecArticleBasePrice& price, const TAdditiveChoice& mapping) {
  QStringList chosen(price.GetSubKeysCount());
  for (const QString& id : mapping.Keys())
    for (int i = 0; i < price.GetSubKeysCount(); ++i)
      if (SameText(price.GetSubKey(i), id)) chosen[i] = mapping.Get(id);
  int lowest = 0;
  for (const QString& key : price.GetItemsKeys())
    if (Fits(key, chosen)) TakeLower(lowest, price.GetItems(key));
  return lowest == 0 ? price.GetValue() : lowest;
}

int LowestOfRanges(const TSpecArticleScalePrice& price) {
  int lowest = 0;
  for (int i = 0; i < price.GetRangeItemCount(); ++i)
    TakeLower(lowest, price.GetSpecArticleScaleRangeItem(i).GetValue());
  return lowest;
}

}  // namespace

int PortalTools::GetArticleMinPrice(const QString& productId, const QString& articleId) {
  const TXmlNode prices = InCurrency(SpecArticle(productId, articleId));
  const TXmlNode base = OfType(prices, "BASE");
  return base ? LowestWithChoices(base) : LowestRow(OfType(prices, "SCALE"));
}

QString PortalTools::GetArticleMinPriceStr(const QString& productId, const QString& articleKey) {
  const TArticleKey key(articleKey);
  const TXmlNode article = SpecArticle(productId, key.ArticleId);
  if (!article) return "0";
  const TXmlNode prices = key.FindPrices(article);
  int lowest = key.IsByAdditive() ? ValueOf(ById(prices, "price", key.PriceId)) : 0;
  QString prefix;
  for (const TXmlNode price : key.IsByAdditive() ? TXmlNode() : prices) {
    if (price.AttributeIs("type", "BASE")) TakeLower(lowest, BasePrice(price));
    if (!price.AttributeIs("type", "SCALE")) continue;
    prefix = "ab ";
    for (const TXmlNode row : price) TakeLower(lowest, ValueOf(row));
  }
  return prefix + PriceText(lowest, Settings().GetCurrencySymbol());
}

int PortalTools::GetArticleMinPriceAdditive(const QString& productId, const QString& articleId,
                                            const QString& additiveName, const QString& additiveValue) {
  const TXmlNode items = AdditiveItems(InCurrency(SpecArticle(productId, articleId)).Child("price"));
  const TXmlNode first = Xml().NodeByAttributeValue(items, "item", additiveName, additiveValue);
  return LowestOfMatching(items, first, {additiveName}, {additiveValue});
}

QString PortalTools::GetArticleMinPriceAdditiveStr(const QString& productId, const QString& articleId,
                                                   const QString& additiveNames,
                                                   const QString& additiveValues) {
  const TXmlNode price = InCurrency(SpecArticle(productId, articleId)).FirstChild();
  int lowest = ValueOf(price);
  if (const TXmlNode items = price.Child("items"))
    lowest = LowestOfMatching(items, NodeByAttributesValues(items, "item", additiveNames, additiveValues),
                              StringTools::Split(additiveNames, ';', true),
                              StringTools::Split(additiveValues, ';', true));
  return PriceText(lowest, Settings().GetCurrencySymbol());
}

int PortalTools::GetArticleMinPriceWithMapping(const QString& productId, const QString& articleId,
                                               const TAdditiveChoice& mapping) {
  const auto specification = MainApp.GetContainer()->GetSpecification();
  const auto* product = specification ? specification->Find(StrToProductGroup(productId)) : nullptr;
  if (!product || !(*product)->HasArticle(articleId)) return 0;
  const auto price = (*product)->GetArticles(articleId)->GetPrice();
  if (const auto* base = dynamic_cast<const TSpecArticleBasePrice*>(price.get()))
    return LowestFitting(*base, mapping);
  if (const auto* scale = dynamic_cast<const TSpecArticleScalePrice*>(price.get()))
    return LowestOfRanges(*scale);
  return 0;
}

int PortalTools::GetMinPriceCell(const QString& productId, TXmlNode cell) {
  const TXmlNode product = SpecProduct(productId);
  int lowest = 0;
  const auto take = [&lowest](int value) {
    if (value != 0) TakeLower(lowest, value);
  };
  for (const TXmlNode entry : cell)
    for (const TXmlNode price : InCurrency(ArticleOf(product, entry.AttributeOr("article")))) {
      if (price.AttributeIs("type", "BASE")) take(BasePrice(price));
      if (price.AttributeIs("type", "SCALE")) take(LowestRow(price));
    }
  return lowest;
}
