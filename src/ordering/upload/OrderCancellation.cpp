/*
 * Cancels the orders and the payment that a basket's notes name, and strikes out what is settled.
 * CancelNotedOrders first takes back the notes' mark of completion, then asks for one order after
 * another, and turns to the payment last. ForgetRefused is a separate second step for the caller.
 * Until then the notes keep refused and open orders, so that a later run finds them again.
 */
#include "ordering/upload/OrderCancellation.h"

#include "basket/model/Basket.h"

#include <algorithm>

namespace {
void ForgetOrder(TBasket& basket, const TNotedOrder& order) {
  OrderNotes::Change(basket, [&](TOrderNotes& notes) { std::erase(notes.Orders, order); });
}

// The payment's note survives pfOpen and pfRefused, and is cleared with the other two results.
TOrderCancellation::TPaymentFate CancelNotedPayment(TBasket& basket, TKavOrder& kavOrder,
                                                    const TWasPaid& wasPaid) {
  const TNotedPayment payment = basket.GetOrderNotes().Payment;
  const TShopAnswer answer = kavOrder.CancelPayment(payment.Option, payment.Id);
  if (answer == saNone) return TOrderCancellation::pfOpen;
  // One that was never made cannot be cancelled either, and is nothing to speak of.
  if (answer == saRefused && (payment.IsMade || (wasPaid && wasPaid(payment))))
    return TOrderCancellation::pfRefused;
  OrderNotes::NotePayment(basket, {});
  return payment.IsMade ? TOrderCancellation::pfCancelled : TOrderCancellation::pfNone;
}
}  // namespace

TOrderCancellation CancelNotedOrders(TBasket& basket, TKavOrder& kavOrder, const TWasPaid& wasPaid) {
  // This is a copy, because ForgetOrder erases from the basket's notes while the loop runs over
  // them.
  const TOrderNotes notes = basket.GetOrderNotes();
  TOrderCancellation outcome;
  outcome.Payment = notes.Payment;
  // A kill would make the program tell of cancelled orders as placed, if the basket's file still called them
  // so.
  if (notes.Complete != coNo &&
      !OrderNotes::Change(basket, [](TOrderNotes& changed) { changed.Complete = coNo; })) {
    outcome.Refused = notes.Orders;
    if (!notes.Payment.Id.isEmpty()) outcome.PaymentFate = TOrderCancellation::pfStands;
    return outcome;
  }
  bool goesOn = true;
  for (const TNotedOrder& order : notes.Orders) {
    const TShopAnswer answer = goesOn ? kavOrder.Cancel(order.Info) : saNone;
    if (answer == saDone) ForgetOrder(basket, order);
    (answer == saDone      ? outcome.Cancelled
     : answer == saRefused ? outcome.Refused
                           : outcome.Open)
        .push_back(order);
    // If A is cancelled and B gets no answer, C is not asked: B and C end up in Open, and the
    // payment in pfOpen.
    goesOn = answer != saNone;
  }
  if (notes.Payment.Id.isEmpty()) return outcome;
  // A refusal outweighs a missing answer: with one order refused and a later one open, the payment
  // stands.
  outcome.PaymentFate = !outcome.Refused.empty() ? TOrderCancellation::pfStands
                        : !goesOn                ? TOrderCancellation::pfOpen
                                                 : CancelNotedPayment(basket, kavOrder, wasPaid);
  return outcome;
}

void ForgetRefused(TBasket& basket, const TOrderCancellation& cancellation) {
  if (!cancellation.HasRefusal() || basket.GetOrderNotes().Complete != coNo) return;
  OrderNotes::Change(basket, [&](TOrderNotes& notes) {
    for (const TNotedOrder& order : cancellation.Refused) std::erase(notes.Orders, order);
    notes.Payment = {};
  });
}
