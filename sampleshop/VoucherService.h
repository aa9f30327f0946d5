#pragma once

#include "sampleshop/Service.h"

#include <span>

struct TSampleVoucher {
  const char* Code;
  const char* Description;
  const char* Result = "VALID";
  const char* Type = "VAE";  ///< an amount; "PCT" is a part of the price
  int Value = 0;             ///< in hundredths of the one or the other
  int BasketMinValue = 0;
  bool CoversCharges = false;
  const char* Products = nullptr;   ///< the only ones that it is good for, with blanks between
  const char* PickPoint = nullptr;  ///< the only shop that takes it
};

/// Tells what a voucher code is worth. Codes never wear out, so that each can be tried again and again.
class TVoucherService : public TShopService {
 public:
  TVoucherService(const TShop& shop, TRoutes& routes);
  static std::span<const TSampleVoucher> Vouchers();

 private:
  void Check(TCall& call) const;
  void Describe(const TSampleVoucher& voucher, TXmlNode node) const;
};
