#pragma once

#include "sampleshop/Service.h"

/// The page /design/auswahl, on which a customer chooses a calendar's design inside the start screen, and its
/// pictures. It wants no credentials.
class TDesignSelectionService : public TShopService {
 public:
  TDesignSelectionService(const TShop& shop, TRoutes& routes);
};
