#pragma once

#include "basket/model/Basket.h"
#include "foundation/config/PortalXmlHelper.h"

/// Decides which deliveries, order paths and payments are offered, by the portal, the basket and the country
/// of the billing address, and moves the basket's choices to possible ones. Where none is possible, the
/// choice stays.
class TBasketOptionsHelper {
 public:
  /// All must outlive it.
  TBasketOptionsHelper(TBasket& basket, const TSettings& settings, const TCountries& countries);

  /// Before the basket is priced: its total depends on the delivery, and the payments depend on its total.
  void SettleDeliveryAndTransfer();
  /// Of a basket that is priced; settles the payment, too.
  TBasketOptionsRec GetBasketOptions();

  /// Raises EInvalidReferenceData when a basket that holds something cannot be delivered.
  void CheckOptionsExist() const;

 private:
  TDeliveryOptions PossibleDeliveries() const;
  TPaymentOptions PossiblePayments() const;
  bool IsOffered(const TPayment& payment) const;

  TBasket& FBasket;
  const TSettings& FSettings;
  const TPortalXmlHelper FPortal;
  /// Of the billing address. One that is unknown, null, has no rules.
  const TCountry* const FCountry;
  const TPortalModules FModules;
};
