#pragma once

#include "basket/model/Basket.h"
#include "foundation/config/PortalXmlHelper.h"

/// Decides which deliveries, order paths and payments are offered, by the portal, the basket and the country
/// of the billing address, and moves the basket's choices to possible ones. Where none is possible, the
/// choice stays.
class TBasketOptionsHelper {
 public:
  /// Both must outlive it. A country that is unknown, null, has no rules.
  TBasketOptionsHelper(TBasket& basket, const TPortalXmlHelper& portal, const TCountry* country);

  /// Before the basket is priced: its total depends on the delivery, and the payments depend on its total.
  void SettleDeliveryAndTransfer();
  /// Of a basket that is priced; settles the payment, too.
  TBasketOptionsRec GetBasketOptions();

  /// Raises EInvalidReferenceData when the basket cannot be delivered or paid.
  static void CheckOptionsExist(const TBasketOptionsRec& options);

 private:
  TDeliveryOptions PossibleDeliveries() const;
  TPaymentOptions PossiblePayments() const;
  bool IsOffered(const TPayment& payment) const;

  TBasket& FBasket;
  const TPortalXmlHelper& FPortal;
  const TCountry* const FCountry;
  const TPortalModules FModules;
};
