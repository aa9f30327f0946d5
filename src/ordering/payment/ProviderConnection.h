#pragma once

#include "foundation/net/RestConnection.h"

/// The line to a payment provider. While a call waits, windows repaint, but take no click.
class TProviderConnection : public TRestConnection {
  LOGGED_CLASS(TProviderConnection)
 public:
  explicit TProviderConnection(const TProxySettings& proxySettings);
  TRestCallResponse ExecuteCall(const TRestCallParams& params) override;

 protected:
  QString ContentForLog(const THttpAnswer& answer) const override;
};

/// Pages, requests and answers hold the tokens of a running payment: this is all that a log tells of them.
QString LengthForLog(const QByteArray& content);
