#include "products/lookups/PriceLists.h"

#include "catalogue/readers/CurrencyPrices.h"
#include "foundation/tools/StringTools.h"
#include "foundation/xml/XmlTools.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

TXmlNode PriceLists::InCurrency(TXmlNode article) {
  return PricesInCurrency(article, Settings().GetCurrencyId());
}

TXmlNode PriceLists::OfType(TXmlNode prices, QAnyStringView type) {
  return Xml().NodeByAttributeValue(prices, "price", "type", type);
}

TXmlNode PriceLists::AdditiveItems(TXmlNode price) { return ById(price, "items", "ADDITIVES"); }

TXmlNode PriceLists::ItemOfChoice(TXmlNode price, const QString& additiveNames,
                                  const QString& additiveValues) {
  const TXmlNode items = AdditiveItems(price);
  const auto isPriced = [items](const QString& name) {
    for (const TXmlNode item : items)
      for (const auto& attribute : item.Attributes())
        if (SameText(attribute.first, name)) return true;
    return false;
  };
  QStringList names = additiveNames.split(';'), values = additiveValues.split(';');
  for (qsizetype i = std::min(names.size(), values.size()) - 1; i >= 0; --i) {
    const QString name = names[i].trimmed();
    if (name.isEmpty() || isPriced(name)) continue;
    names.removeAt(i);
    values.removeAt(i);
  }
  return NodeByAttributesValues(items, "item", names.join(';'), values.join(';'));
}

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
  if (Parts == 1) return InCurrency(article);
  if (IsByAdditive()) return Xml().NodeByAttributeValue(article, "prices", "additives", Additive);
  return {};
}

QString PriceLists::PriceText(qint64 value, const QString& currency) {
  return Format("%.2f %s", {static_cast<double>(value) / 100, currency}, TNumberStyle::User);
}
