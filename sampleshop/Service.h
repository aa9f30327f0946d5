#pragma once

#include "sampleshop/Routes.h"
#include "sampleshop/ShopPortal.h"

/// What every service knows of the shop that it belongs to.
struct TShop {
  TShopPortal Portal;
  QString Folder;   ///< for what it receives, with a trailing slash
  QString Address;  ///< "http://127.0.0.1:8470"
};

/// A service adds its routes when it is made, and is called in several threads at once from then on.
/// TSampleShop::AddServices lists them all.
class TShopService {
 public:
  explicit TShopService(const TShop& shop) : FShop(shop) {}
  virtual ~TShopService() = default;

 protected:
  const TShop& FShop;
};
