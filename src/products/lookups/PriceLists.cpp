#include "products/lookups/PriceLists.h"

#include "foundation/tools/StringTools.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

TXmlNode PriceLists::InCurrency(TXmlNode article) {
  return Xml().NodeByAttributeValue(article, "prices", "currency", Settings().GetCurrencyId());
}

TXmlNode PriceLists::FirstOrInCurrency(TXmlNode article) {
  const TXmlNode prices = InCurrency(article);
  return prices ? prices : article.Child("prices");
}

TXmlNode PriceLists::OfType(TXmlNode prices, QAnyStringView type) {
  return Xml().NodeByAttributeValue(prices, "price", "type", type);
}

TXmlNode PriceLists::AdditiveItems(TXmlNode price) { return ById(price, "items", "ADDITIVES"); }

int PriceLists::ValueOf(TXmlNode node) { return Integer(node, "value"); }

std::optional<int> PriceLists::PriceOfQuantity(TXmlNode scalePrice, int quantity) {
  std::optional<int> value;
  for (const TXmlNode row : scalePrice)
    if (Integer(row, "min") <= quantity && quantity <= Integer(row, "max")) value = ValueOf(row);
  return value;
}

void PriceLists::TakeLower(int& lowest, int value) {
  if (lowest == 0 || value < lowest) lowest = value;
}

PriceLists::TArticleKey::TArticleKey(const QString& text) {
  const QStringList parts = StringTools::Split(text, ';', true);
  ArticleId = parts.value(0);
  Additive = parts.value(1);
  PriceId = parts.value(2);
  Parts = parts.size();
}

TXmlNode PriceLists::TArticleKey::FindPrices(TXmlNode article) const {
  if (Parts == 1) return FirstOrInCurrency(article);
  if (IsByAdditive()) return Xml().NodeByAttributeValue(article, "prices", "additives", Additive);
  return {};
}

QString PriceLists::PriceText(qint64 value, const QString& currency) {
  return Format("%.2f %s", {static_cast<double>(value) / 100, currency}, TNumberStyle::User);
}
