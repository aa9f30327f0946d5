#pragma once

#include "basket/context/IOrderSettlement.h"
#include "ordering/upload/OrderCancellation.h"

/// Orders that were whole when the program ended were placed: the customer learns their numbers. Whatever
/// else the notes name is cancelled, and told unless the customer can never have heard of it.
class TOrderSettlement : public IOrderSettlement {
 public:
  explicit TOrderSettlement(TWasPaid wasPaid = {}, TOrderPace pace = {})
      : FWasPaid(std::move(wasPaid)), FPace(std::move(pace)) {}

  /// While the shop is away a disc may be written all the same.
  bool Settle(const IShoppingBasketModel& model, IUIServices& user) override;

 private:
  const TWasPaid FWasPaid;
  const TOrderPace FPace;
};
