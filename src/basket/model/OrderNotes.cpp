#include "basket/model/OrderNotes.h"

#include "basket/model/Basket.h"

namespace {
bool Save(TBasket& basket, const TOrderNotes& notes) try {
  const QString gone = notes.Payment.Id.isEmpty() ? basket.GetOrderNotes().Payment.Id : QString();
  auto update = basket.BeginEvent();
  if (!gone.isEmpty() && basket.GetPaymentId() == gone) basket.SetPaymentId({});
  basket.SetOrderNotes(notes);
  // An earlier change may still wait for room on the disk.
  if (basket.GetChanged()) basket.Change();
  update.EndEvent();
  return true;
} catch (const std::exception& error) {
  LogExceptAction("OrderNotes", "Save", error, eaRemoved, {}, llError);
  return false;
}
}  // namespace

bool OrderNotes::Change(TBasket& basket, const std::function<void(TOrderNotes&)>& change) {
  TOrderNotes notes = basket.GetOrderNotes();
  const TCompleteness before = notes.Complete;
  change(notes);
  if (Save(basket, notes)) return true;
  if (!notes.Orders.empty() && std::exchange(notes.Complete, before) != before) Save(basket, notes);
  return false;
}

bool OrderNotes::NotePayment(TBasket& basket, const TNotedPayment& payment) {
  return Change(basket, [&](TOrderNotes& notes) { notes.Payment = payment; });
}

std::vector<TKavOrderInfo> OrderNotes::InfosOf(const std::vector<TNotedOrder>& orders) {
  std::vector<TKavOrderInfo> infos;
  for (const TNotedOrder& order : orders) infos.push_back(order.Info);
  return infos;
}

QString OrderNotes::NumbersOf(const std::vector<TNotedOrder>& orders) {
  constexpr int servicesOwnLetters = 4;
  QStringList numbers;
  for (const TNotedOrder& order : orders) numbers << order.Info.OrderId.mid(servicesOwnLetters);
  return numbers.join(", ");
}
