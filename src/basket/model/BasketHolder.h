#pragma once

#include "basket/model/Basket.h"
#include "shell/state/AppDataContainer.h"

/// The basket's part of the program's data container: loaded when it is first needed, saved at every change.
class TBasketHolder : public IBasketHolder {
 public:
  TBasket& GetBasket() override { return FBasket.Get(); }
  void SetBasket(const TBasket& value) override { GetBasket().Assign(value); }

 private:
  /// A card of a programme that the portal has left is of no use any more.
  static void DropForeignBonusSystem(TBasket& basket);

  TStoredEntity<TBasket> FBasket{DropForeignBonusSystem};
};
