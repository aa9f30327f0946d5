#pragma once

#include "basket/model/BasketTypes.h"

#include <functional>
#include <vector>

class TBasket;

/// The two values by which the order service knows an order.
struct TKavOrderInfo {
  QString OrderId, Transmitted;
  bool IsEmpty() const { return OrderId.isEmpty() && Transmitted.isEmpty(); }
  bool operator==(const TKavOrderInfo&) const = default;
};

struct TNotedOrder {
  TKavOrderInfo Info;
  bool MayBeWhole = false;  ///< the shop may have all its files
  bool operator==(const TNotedOrder&) const = default;
};

struct TNotedPayment {
  TPaymentOption Option = poUnknown;
  QString Id;           ///< empty: there is none
  bool IsMade = false;  ///< else the customer may have paid, but the program has not heard of it
  bool operator==(const TNotedPayment&) const = default;
};

/// Whether the shop has every file of all orders, so that they are placed.
enum TCompleteness {
  coNo,       ///< or they are to be cancelled
  coPerhaps,  ///< the last file is on its way: only the shop knows
  coYes       ///< it has acknowledged them
};

/// What the shop may still hold of an order that has not come to its end. The basket's file keeps it, so that
/// neither a failed line nor a killed program makes the customer pay or order twice.
struct TOrderNotes {
  TNotedPayment Payment;
  std::vector<TNotedOrder> Orders;
  TCompleteness Complete = coNo;
  bool IsEmpty() const { return Payment.Id.isEmpty() && Orders.empty(); }
  bool operator==(const TOrderNotes&) const = default;
};

namespace OrderNotes {
/// Writes the basket's file once. The basket's own payment id goes together with the note of that payment.
/// False when the file could not be written, which is only logged. Then the notes have changed all the same,
/// but for `Complete`: it says what the program will read after a kill.
bool Change(TBasket& basket, const std::function<void(TOrderNotes&)>& change);
bool NotePayment(TBasket& basket, const TNotedPayment& payment);

std::vector<TKavOrderInfo> InfosOf(const std::vector<TNotedOrder>& orders);
/// As the customer is told them: "91, 92".
QString NumbersOf(const std::vector<TNotedOrder>& orders);
}  // namespace OrderNotes
