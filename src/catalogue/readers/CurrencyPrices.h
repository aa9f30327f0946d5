#pragma once

#include "platform/xml/Xml.h"

/// The price list of an article that counts in a shop of this currency. Where no list names a currency, it is
/// the first; where only others are named, there is none, and the article is no longer sold.
TXmlNode PricesInCurrency(TXmlNode article, const QString& currencyId);
