/*
 * Finds the one price list of an article that applies to a currency, trying an exact match before
 * the list without a currency.
 */
#include "catalogue/readers/CurrencyPrices.h"

#include "foundation/xml/XmlTools.h"

TXmlNode PricesInCurrency(TXmlNode article, const QString& currencyId) {
  if (const TXmlNode prices = NodeByAttributesValues(article, "prices", "currency", currencyId))
    return prices;
  // An empty currency attribute counts as naming none, so such a list does not block the fallback
  // to the first one.
  for (const TXmlNode child : article)
    if (child.HasName("prices") && !child.AttributeOr("currency").isEmpty()) return {};
  return article.Child("prices");
}
