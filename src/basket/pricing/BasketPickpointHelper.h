#pragma once

#include "basket/model/Basket.h"

/// The shop where the basket is to be collected.
class TBasketPickpointHelper {
 public:
  /// Pick points and basket must outlive the helper.
  TBasketPickpointHelper(const TPickPoints& pickpoints, const TBasket& basket)
      : FPickpoints(pickpoints), FBasket(basket) {}

  /// Only an online order that goes to a shop needs one.
  bool IsPickpointValid() const;
  /// Whether orders can be sent there now.
  bool IsOpen(int id) const;
  /// An empty one for an unknown id.
  TPickPoint GetPickpoint(int id) const;
  /// Lines are separated by CR; empty when the basket has none.
  QString GetPickpointAddress() const;

 private:
  const TPickPoints& FPickpoints;
  const TBasket& FBasket;
};
