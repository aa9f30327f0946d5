#include "ordering/upload/OrderCancellation.h"

#include "basket/model/Basket.h"

#include <algorithm>

namespace {
void ForgetOrder(TBasket& basket, const TNotedOrder& order) {
  OrderNotes::Change(basket, [&](TOrderNotes& notes) { std::erase(notes.Orders, order); });
}

TOrderCancellation::TPaymentFate CancelNotedPayment(TBasket& basket, TKavOrder& kavOrder) {
  const TNotedPayment payment = basket.GetOrderNotes().Payment;
  const TShopAnswer answer = kavOrder.CancelPayment(payment.Option, payment.Id);
  if (answer == saNone) return TOrderCancellation::pfOpen;
  // One that was never made cannot be cancelled either, and is nothing to speak of.
  if (answer == saRefused && payment.IsMade) return TOrderCancellation::pfRefused;
  OrderNotes::NotePayment(basket, {});
  return payment.IsMade ? TOrderCancellation::pfCancelled : TOrderCancellation::pfNone;
}
}  // namespace

TOrderCancellation CancelNotedOrders(TBasket& basket, TKavOrder& kavOrder) {
  const TOrderNotes notes = basket.GetOrderNotes();
  TOrderCancellation outcome;
  outcome.Payment = notes.Payment;
  // Orders that are still noted as placed must not be cancelled: a kill would make the program tell of them.
  bool goesOn = !notes.AreComplete ||
                OrderNotes::Change(basket, [](TOrderNotes& changed) { changed.AreComplete = false; });
  for (const TNotedOrder& order : notes.Orders) {
    const TShopAnswer answer = goesOn ? kavOrder.Cancel(order.Info) : saNone;
    if (answer == saDone) ForgetOrder(basket, order);
    if (answer == saRefused) outcome.Refused.push_back(order);
    if (answer == saNone) outcome.Open.push_back(order);
    goesOn = answer != saNone;
  }
  if (notes.Payment.Id.isEmpty()) return outcome;
  outcome.PaymentFate = !outcome.Refused.empty() ? TOrderCancellation::pfStands
                        : !goesOn                ? TOrderCancellation::pfOpen
                                                 : CancelNotedPayment(basket, kavOrder);
  return outcome;
}

void ForgetRefused(TBasket& basket, const TOrderCancellation& cancellation) {
  if (!cancellation.HasRefusal()) return;
  OrderNotes::Change(basket, [&](TOrderNotes& notes) {
    for (const TNotedOrder& order : cancellation.Refused) std::erase(notes.Orders, order);
    notes.Payment = {};
  });
}
