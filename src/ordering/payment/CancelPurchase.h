#pragma once

#include <functional>

class IShoppingBasketModel;
class QString;
struct TNotedPayment;

/// Has the shop take back a payment that the basket's notes name, and that leads to no order. `tell` gets
/// what the customer must know of it: empty, or a text that begins with an empty line. Never raises but from
/// there.
void CancelPurchase(const IShoppingBasketModel& model, const std::function<void(const QString& left)>& tell);

/// Whether a payment may have been made of which the program has not heard: only its provider can say no.
/// Never raises.
bool WasPaid(const TNotedPayment& payment);
