#pragma once

#include "sampleshop/Service.h"

/// The shop's web site: all pages that the program opens in a browser.
class TPageService : public TShopService {
 public:
  TPageService(const TShop& shop, TRoutes& routes);
};
