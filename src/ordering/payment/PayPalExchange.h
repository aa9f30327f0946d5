#pragma once

#include "ordering/payment/PayPalTypes.h"
#include "ordering/payment/ProviderConnection.h"
#include "ordering/payment/PurchaseItems.h"

#include <QJsonObject>
#include <QUrl>

/// One payment over PayPal's REST interface for payments, version 1. Its calls block and are sent once. They
/// raise EPayPalFailure, or what the connection raises.
class TPayPalExchange : public TLoggedObject {
  LOGGED_CLASS(TPayPalExchange)
 public:
  /// What an address means to which the approval page leads.
  enum class TAddressKind { Other, Return, Cancel, ReturnOfAnother };

  /// The proxy settings must outlive it.
  TPayPalExchange(const TPayPalConfig& config, const TProxySettings& proxySettings,
                  TNetProgressHandler onProgress);

  /// Gives the address of the page on which the customer approves it.
  QString CreatePayment(const std::vector<TPurchaseItem>& items);
  TAddressKind KindOf(const QUrl& address) const;
  /// Reserves the money, and gives the id of that authorization.
  QString ExecutePayment(const QUrl& returnAddress);

 private:
  void FetchToken();
  QJsonObject PostJson(const QString& resource, const QByteArray& body);
  QJsonObject Post(const QString& resource, TRestCallParams params, const QString& authorization);

  const TPayPalConfig FConfig;
  TProviderConnection FConnection;
  QString FAccessToken, FPaymentId;
};
