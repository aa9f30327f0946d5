#include "ordering/payment/ProviderConnection.h"

#include "platform/forms/Guards.h"
#include "platform/text/Format.h"

TProviderConnection::TProviderConnection(const TProxySettings& proxySettings, TNetProgressHandler onProgress)
    : TRestConnection(proxySettings) {
  SetOnProgress(std::move(onProgress));
}

TRestCallResponse TProviderConnection::ExecuteCall(const TRestCallParams& params) {
  const TWaitCursor cursor;
  return TRestConnection::ExecuteCall(params);
}

QString TProviderConnection::ContentForLog(const THttpAnswer& answer) const {
  return LengthForLog(answer.Content);
}

QString LengthForLog(const QByteArray& content) { return Format("(%d bytes)", {qint64{content.size()}}); }
