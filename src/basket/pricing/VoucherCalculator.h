#pragma once

#include "basket/model/Basket.h"
#include "basket/pricing/VatRates.h"

/// What the basket's voucher is worth for the projects that it holds now, whose prices must be resolved.
class TVoucherCalculator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TVoucherCalculator)

 public:
  /// Raises EParamNotAssignedException without a catalogue.
  TVoucherCalculator(std::shared_ptr<const TDefProductList> defProducts, TVatRates vat);

  /// The amount is 0 or more. Without a code and a hint when the voucher is not active, or the basket too
  /// small for it. Raises EProcessingException.
  TVoucherValue GetVoucherValue(const TBasket& basket, int handlingPrice, int shippingPrice) const;

 private:
  struct TGoods {
    qint64 Standard = 0, Reduced = 0;  ///< all of them, by their rate
    qint64 Covered = 0;                ///< what the voucher applies to
    int Positions = 0;
  };
  TGoods SumGoods(const TBasket& basket) const;
  TVoucherValue Calculate(const TBasket& basket, int handlingPrice, int shippingPrice) const;

  const std::shared_ptr<const TDefProductList> FDefProducts;
  const TVatRates FVat;
};
