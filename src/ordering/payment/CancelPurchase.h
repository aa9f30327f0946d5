#pragma once

class IShoppingBasketModel;
class QString;

/// Has the shop take back a payment that was made for the basket and leads to no order. Tried once; never
/// raises.
void CancelPurchase(const IShoppingBasketModel& model, const QString& purchaseId);
