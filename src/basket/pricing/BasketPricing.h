#pragma once

#include "basket/model/Basket.h"
#include "shell/state/IAppDataContainer.h"

/// Prices a basket by the program's catalogue, settings and portal. No service is asked.
namespace BasketPricing {

/// Loads the projects that are not loaded, and fills in what the catalogue says of their articles. One whose
/// file is not there now is dropped from memory: it is out of reach.
void ResolveProjects(TBasket& basket, IAppDataContainer& data);
/// After that, and when the delivery is settled: sub-orders, totals and the voucher's value.
void Split(TBasket& basket, IAppDataContainer& data);

/// What the customer pays: the total less the voucher.
int AmountToPay(const TBasket& basket);

}  // namespace BasketPricing
