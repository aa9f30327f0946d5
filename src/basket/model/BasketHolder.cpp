/*
 * Removes the basket's bonus card when the settings name no bonus partner or a different one.
 */
#include "basket/model/BasketHolder.h"

#include "shell/state/MainApp.h"

void TBasketHolder::DropForeignBonusSystem(TBasket& basket) {
  const QString partner = MainApp.GetContainer()->GetSettings().GetBonusPartnerId();
  if (partner.isEmpty() || TBonusSystemIdHelper::ToString(basket.GetBonusSystem().Id) != partner)
    basket.RemoveBonusSystem();
}
