#pragma once

#include "platform/xml/Xml.h"

#include <QString>

#include <optional>

/// What the routines for prices share: which of an article's lists counts, and what stands in it.
namespace PriceLists {

/// As PricesInCurrency finds it, for the shop's currency.
TXmlNode InCurrency(TXmlNode article);

TXmlNode OfType(TXmlNode prices, QAnyStringView type);
/// The prices for choices of additives.
TXmlNode AdditiveItems(TXmlNode price);
/// The item of one choice, given as in ArticlePrices.h. What the price does not depend on is passed over.
TXmlNode ItemOfChoice(TXmlNode price, const QString& additiveNames, const QString& additiveValues);
/// 0 for a missing node.
int ValueOf(TXmlNode node);
/// Rows may overlap; the last one that holds the quantity counts.
std::optional<int> PriceOfQuantity(TXmlNode scalePrice, int quantity);

/// Where 0 means that there is no price yet.
void TakeLower(int& lowest, int value);

/// "article", or "article;additive;price id" for articles that are sold by additive. No other form has
/// prices.
struct TArticleKey {
  explicit TArticleKey(const QString& text);
  TXmlNode FindPrices(TXmlNode article) const;
  bool IsByAdditive() const { return Parts == 3; }

  QString ArticleId, Additive, PriceId;
  qsizetype Parts;
};

/// "12,90 €", with the user's decimal separator.
QString PriceText(qint64 value, const QString& currency);

}  // namespace PriceLists
