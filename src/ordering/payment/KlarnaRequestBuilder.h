#pragma once

#include "foundation/core/LoggedObject.h"
#include "ordering/payment/KlarnaTypes.h"

class TBasket;

/// The JSON documents that Klarna is sent, as the very bytes that are signed.
class TKlarnaRequestBuilder : public TLoggedObject {
  LOGGED_CLASS(TKlarnaRequestBuilder)
 public:
  explicit TKlarnaRequestBuilder(const TKlarnaConfig& config) : FKlarnaConfig(config) {}

  /// Of a priced basket and its customer. Raises EKlarnaRequestBuilderError, also for a basket that is not
  /// one sub-order, and for a country other than Germany and Austria.
  QByteArray GetCheckoutRequest(const TBasket& basket) const;
  QByteArray GetRemoveMerchantReferenceRequest() const;

 private:
  const TKlarnaConfig FKlarnaConfig;
};
