#pragma once

#include "basket/context/ShoppingBasketModel.h"

/// Clears up with the shop what it may still hold of an earlier order (TOrderNotes), before the next one.
class IOrderSettlement : public IBaseInterface {
 public:
  /// False when nothing may be ordered or paid now; the customer has been told why.
  virtual bool Settle(const IShoppingBasketModel& model, IUIServices& user) = 0;
};
