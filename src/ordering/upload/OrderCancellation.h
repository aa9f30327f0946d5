#pragma once

#include "ordering/upload/KavOrder.h"

/// What has become of the orders and the payment that a basket's notes have named.
struct TOrderCancellation {
  enum TPaymentFate {
    pfNone,       ///< there was none, or none that the program knows to be made
    pfCancelled,  ///< the shop has confirmed it
    pfRefused,
    pfStands,  ///< with an order that the shop does not cancel
    pfOpen     ///< nobody has answered
  };
  TNotedPayment Payment;  ///< as it was noted
  TPaymentFate PaymentFate = pfNone;
  std::vector<TNotedOrder> Cancelled, Refused, Open;

  bool HasRefusal() const { return !Refused.empty() || PaymentFate == pfRefused; }
  /// Something has to be asked again, and stands in the notes until then.
  bool IsOpen() const { return !Open.empty() || PaymentFate == pfOpen; }
};

/// Asks the provider of a payment of which the program does not know whether it was made.
using TWasPaid = std::function<bool(const TNotedPayment&)>;

/// Has the shop cancel every order, and the payment only once all of them are gone: one that stands is paid
/// by it. After a call without an answer no other is tried. Each answer is noted at once, but a refusal only
/// by ForgetRefused. Orders that the basket's file goes on calling placed, because it cannot be written,
/// stand as if the shop had refused. Never raises. `wasPaid` is asked only when the shop has refused to
/// cancel such a payment; without it, that is taken for one that was never made.
TOrderCancellation CancelNotedOrders(TBasket& basket, TKavOrder& kavOrder, const TWasPaid& wasPaid = {});

/// The customer has read of the refusals, and can order again. Were they forgotten before, a kill in between
/// would leave an order that nobody has heard of.
void ForgetRefused(TBasket& basket, const TOrderCancellation& cancellation);
