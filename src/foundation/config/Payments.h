#pragma once

#include "foundation/config/PortalTypes.h"
#include "foundation/core/ReadOnlyDictionary.h"

#include <memory>

/// A payment method that the portal offers, with the settings of its provider by name.
class TPayment : public TReadOnlyDictionary<QString> {
 public:
  struct TLimits {
    int MinBasketValue = 0;   ///< in hundredths of the currency unit, like all money
    int MaxBasketValue = -1;  ///< -1: no upper limit
    bool ShowOnEmptyBasket = false;
  };
  TPayment(TPaymentOption id, const TLimits& limits, std::map<QString, QString> configItems)
      : TReadOnlyDictionary<QString>(std::move(configItems)), FId(id), FLimits(limits) {}

  TPaymentOption GetId() const { return FId; }
  int GetMinBasketValue() const { return FLimits.MinBasketValue; }
  int GetMaxBasketValue() const { return FLimits.MaxBasketValue; }
  bool GetShowOnEmptyBasket() const { return FLimits.ShowOnEmptyBasket; }

 private:
  TPaymentOption FId;
  TLimits FLimits;
};

/// All payment methods that the portal offers.
class TPayments {
 public:
  using TMethods = std::map<TPaymentOption, std::shared_ptr<const TPayment>>;
  explicit TPayments(TMethods methods = {}) : FMethods(std::move(methods)) {}

  const TMethods& GetAll() const { return FMethods; }
  bool HasPaymentWithId(TPaymentOption id) const { return FMethods.contains(id); }
  /// Null when the portal does not offer it.
  std::shared_ptr<const TPayment> GetPayment(TPaymentOption id) const {
    const auto found = FMethods.find(id);
    return found == FMethods.end() ? nullptr : found->second;
  }

 private:
  TMethods FMethods;
};
