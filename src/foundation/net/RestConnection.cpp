#include "foundation/net/RestConnection.h"

#include "foundation/net/ProxyTools.h"
#include "platform/net/Address.h"

TRestCallResponse TRestConnection::ExecuteCall(const TRestCallParams& params) {
  QString address = AddressForLog(params.GetResource());
  THttpAnswer answer;
  try {
    FRequest.Clear();
    PrepareRestCall(params);
    if (params.GetFiles().empty() && !FRequestContentType.isEmpty())
      FRequest.AddParameter({"Content-Type", FRequestContentType, rpkHttpHeader, rpoDoNotEncode});
    THttpRequest request = FRequest.CreateRequest();
    address = AddressForLog(request.Address);
    request.Proxy = CurrentProxy(FProxySettings);
    request.OnProgress = FOnProgress;
    SendHttp(request, answer);
    return TRestCallResponse(answer);
  } catch (const std::exception& error) {
    HandleFailure(error, address, answer);
  }
}

void TRestConnection::PrepareRestCall(const TRestCallParams& params) {
  FRequest.SetBaseUrl(FBaseUrl);
  FRequest.SetResource(params.GetResource());
  FRequest.SetMethod(params.GetMethod());
  const QString accept = FAccept.isEmpty() ? FResponseContentType : FAccept;
  if (!accept.isEmpty()) FRequest.AddParameter({"Accept", accept, rpkHttpHeader, rpoDoNotEncode});
  if (!FAcceptCharset.isEmpty())
    FRequest.AddParameter({"Accept-Charset", FAcceptCharset, rpkHttpHeader, rpoDoNotEncode});
  for (const TRestRequestParameter& parameter : params.GetParameters()) FRequest.AddParameter(parameter);
  for (const TRestRequestBodyElement& element : params.GetBody()) FRequest.AddBodyElement(element);
  for (const TRestRequestFileElement& file : params.GetFiles()) FRequest.AddFileElement(file);
}

QString TRestConnection::ContentForLog(const THttpAnswer& answer) const {
  constexpr int MostLogged = 1024;
  const QString text = answer.Text();
  return text.size() > MostLogged ? text.left(MostLogged) + "..." : text;
}

void TRestConnection::HandleFailure(const std::exception& error, const QString& address,
                                    const THttpAnswer& answer) {
  const QString place = QualifiedName("ExecuteCall", this);
  const QString type = ExceptionClassName(error), message = ExceptionMessage(error);
  GetLogger()->Warn(place,
                    Format("Rest-connection to \"%s\" failed with exception of type %s with message \"%s\"",
                           {address, type, message}));
  const auto* failure = dynamic_cast<const ENetError*>(&error);
  const qint64 status = failure ? failure->Status() : answer.Status;
  GetLogger()->Warn(place,
                    Format("Rest-connection failed. StatusCode=%d. Error-message=\"%s\". Content: \"%s\"",
                           {status, message, ContentForLog(answer)}));

  if (failure && failure->Failure() == TNetFailure::Protocol) {
    LogExceptAction("ExecuteCall", error, eaWrapped);
    Raise(ENetworkTransferException(Format("Error connecting to %s", {address}), TUrl(address)),
          TRaisedIn(place));
  }
  if (failure && failure->Failure() == TNetFailure::NoConnection) {
    GetLogger()->Error(
        place,
        "Reason for exception is assumed to be a missing internet-connection. Exception is wrapped "
        "into corresponding exception-class.");
    LogExceptAction("ExecuteCall", error, eaWrapped);
    const QString text = "No network connection available";
    if (dynamic_cast<const ETlsHandshakeError*>(failure)) Raise(ESecureChannelFailed(text), TRaisedIn(place));
    Raise(ENetworkConnectionFailed(text), TRaisedIn(place));
  }
  LogExceptAction("ExecuteCall", error, eaWrapped);
  Raise(
      ERestConnectionError(Format("Error (%s) occured while executing call to \"%s\". Error-Message: \"%s\"",
                                  {type, address, message}),
                           TSource(address)),
      TRaisedIn(place));
}

TRestApiConnection::TRestApiConnection(const TProxySettings& proxySettings,
                                       std::shared_ptr<const IApiConfig> apiConfig)
    : TRestConnection(proxySettings), FApiConfig(std::move(apiConfig)) {
  if (!FApiConfig) Raise(EParamNotAssignedException("ApiConfig"));
}

void TRestApiConnection::PrepareRestCall(const TRestCallParams& params) {
  SetBaseUrl(FApiConfig->GetItem("url"));
  TRestConnection::PrepareRestCall(params);
}

void TBasicAuthRestApiConnection::PrepareRestCall(const TRestCallParams& params) {
  TRestApiConnection::PrepareRestCall(params);
  const QString value = TRestHeaderCreator::CreateBasicAuthorizationHeaderValue(
      GetApiConfig().GetItem("username"), GetApiConfig().GetItem("password"));
  GetRestRequestAdapter().AddParameter({"Authorization", value, rpkHttpHeader, rpoDoNotEncode});
}

QString TRestHeaderCreator::CreateBasicAuthorizationHeaderValue(const QString& userName,
                                                                const QString& password) {
  return "Basic " + QString::fromLatin1((userName + ':' + password).toUtf8().toBase64());
}
