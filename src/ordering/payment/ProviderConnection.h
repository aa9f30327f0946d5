#pragma once

#include "foundation/net/RestConnection.h"

/// The line to a payment provider. While a call waits, the progress handler lets windows repaint.
class TProviderConnection : public TRestConnection {
  LOGGED_CLASS(TProviderConnection)
 public:
  TProviderConnection(const TProxySettings& proxySettings, TNetProgressHandler onProgress);
  TRestCallResponse ExecuteCall(const TRestCallParams& params) override;

 protected:
  QString ContentForLog(const THttpAnswer& answer) const override;
};

/// Pages, requests and answers hold the tokens of a running payment: this is all that a log tells of them.
QString LengthForLog(const QByteArray& content);
