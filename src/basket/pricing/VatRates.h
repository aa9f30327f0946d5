#pragma once

#include "catalogue/model/DefProduct.h"

/// The portal's two rates, in hundredths of a percent.
struct TVatRates {
  int Reduced = 0, Standard = 0;

  /// What charges and vouchers are booked at: the rate of the larger part of the goods, in doubt the
  /// standard.
  int Dominant(qint64 reducedGoods, qint64 standardGoods) const {
    return reducedGoods > standardGoods ? Reduced : Standard;
  }
};

/// A product that the catalogue does not know has not.
inline bool HasReducedVat(const TDefProductList& defProducts, TProductGroup group) {
  const auto* product = defProducts.Find(group);
  return product && (*product)->GetVat() != QLatin1String("standard");
}
