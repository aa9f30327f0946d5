#pragma once

#include "ordering/payment/KlarnaRequestBuilder.h"
#include "ordering/payment/ProviderConnection.h"
#include "shell/state/PaintWhileWaiting.h"

class TSettings;

struct TKlarnaPurchaseInfo {
  QString ConfirmationSnippet, Id;
};

/// The value of the header "Authorization": it signs the body, which may be empty.
QString CreateAuthenticationHeaderValue(const QByteArray& requestPayload, const QString& sharedSecret);

/// The calls for one order at Klarna Checkout. They block. A failure of the line is raised as it is
/// (ENetworkConnectionFailed, ENetworkTransferException), every other one inside an EKlarnaException.
class TKlarnaManager : public TLoggedObject {
  LOGGED_CLASS(TKlarnaManager)
 public:
  TKlarnaManager(const TSettings& settings, const TKlarnaConfig& config,
                 TNetProgressHandler onProgress = PaintWhileWaiting);

  /// The page on which the customer pays: of a new order, or of the same one again.
  QString GetCheckoutSnippet(const TBasket& basket, bool newOrder);
  /// Asking for the purchase and removing the reference raise EKlarnaOrderNotYetCreated before that.
  TKlarnaPurchaseInfo GetPurchaseInfo();
  void RemoveMerchantReference();
  /// Of an order that an earlier object has created. True unless Klarna says no: an error page knows nothing.
  bool IsBought(const QString& orderId);

  /// As far as an answer has named it yet; else empty.
  const QString& GetOrderId() const { return FOrderId; }

 private:
  static constexpr char Orders[] = "checkout/orders";

  QString ExtractCheckoutLocationUrl(const QByteArray& request);
  QByteArray ExtractResponseContent();
  /// With a body it is a POST, else a GET.
  TRestCallResponse Call(const QString& address, const QString& resource, const QByteArray& body);
  void CheckOrderCreated() const;
  [[noreturn]] void HandleException(const QString& method, const std::exception& error) const;

  const TKlarnaConfig FKlarnaConfig;
  const TKlarnaRequestBuilder FRequestBuilder;
  TProviderConnection FConnection;
  QString FLocationUrl, FOrderId;
};
