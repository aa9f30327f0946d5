#pragma once

#include "basket/context/IOrderSettlement.h"
#include "ordering/upload/KavOrder.h"

/// Orders that were whole when the program ended were placed: the customer learns their numbers. Whatever
/// else the notes name is cancelled, which is told only where it fails.
class TOrderSettlement : public IOrderSettlement {
 public:
  explicit TOrderSettlement(TOrderPace pace = {}) : FPace(std::move(pace)) {}

  /// While the shop is away a disc may be written all the same.
  bool Settle(const IShoppingBasketModel& model, IUIServices& user) override;

 private:
  const TOrderPace FPace;
};
