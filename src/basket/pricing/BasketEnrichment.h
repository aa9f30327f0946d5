#pragma once

#include "basket/model/Basket.h"
#include "platform/xml/Xml.h"

/// Gives a basket the totals, the sub-orders and the voucher's value of a cart's description, with a single
/// change. What cannot be read raises EReadException, and leaves the basket as it was.
namespace TBasketEnrichment {
void Get(TXmlNode xmlRoot, TBasket& basket);
void Get(const QString& xml, TBasket& basket);
}  // namespace TBasketEnrichment
