#include "foundation/net/NetTransfer.h"

#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/core/Context.h"
#include "foundation/net/ProxyTools.h"
#include "platform/net/Address.h"

namespace {
/// Whoever asks holds up a window that may not even have opened yet.
constexpr int OnlineCheckMs = 3000;
}  // namespace

THTTPTransfer::THTTPTransfer(const TSettings& settings, const TNetTimes& times,
                             TNetProgressHandler onProgress)
    : FProxy(CurrentProxy(settings.GetProxySettings())), FTimes(times), FOnProgress(std::move(onProgress)) {}

THttpRequest THTTPTransfer::RequestFor(const QString& url) const {
  THttpRequest request;
  request.Address = url;
  request.Proxy = FProxy;
  request.Times = FTimes;
  request.OnProgress = FOnProgress;
  return request;
}

QString THTTPTransfer::Get(const QString& url) {
  try {
    return FetchHttp(RequestFor(url)).Text();
  } catch (const std::exception& error) {
    RaiseFailure("Get", error, "Error \"%s\" on get url.", url);
  }
}

QString THTTPTransfer::Post(const QString& url, const QString& contentType, const QStringList& params) {
  try {
    std::vector<std::pair<QString, QString>> fields;
    for (const QString& line : params) fields.emplace_back(line.section('=', 0, 0), line.section('=', 1));
    THttpRequest request = RequestFor(url);
    request.Method = THttpMethod::Post;
    request.Headers["Content-Type"] =
        contentType.isEmpty() ? "application/x-www-form-urlencoded" : contentType;
    request.Body = EncodeForm(fields);
    return FetchHttp(request).Text();
  } catch (const std::exception& error) {
    RaiseFailure("Post", error, "Error \"%s\" on post url.", url);
  }
}

void THTTPTransfer::GetStream(const QString& url, QIODevice& responseContent) {
  try {
    THttpRequest request = RequestFor(url);
    request.Target = &responseContent;
    FetchHttp(request);
  } catch (const std::exception&) {
    Raise(ENetworkTransferException("Error on get stream from url", TUrl(url)));
  }
}

void THTTPTransfer::RaiseFailure(const QString& method, const std::exception& error, const QString& message,
                                 const QString& url) const {
  LogExceptAction(method, error, eaWrapped);
  const TRaisedIn place(QualifiedName(method, this));
  const auto* failure = dynamic_cast<const ENetError*>(&error);
  if (failure && failure->Failure() == TNetFailure::NoConnection)
    Raise(ENetworkConnectionFailed("No internet-connection"), place);
  Raise(ENetworkTransferException(Format(message, {ExceptionMessage(error)}), TUrl(url)), place);
}

TOnlineChecker::TOnlineChecker(std::shared_ptr<INetTransfer> netTransfer, const QString& url)
    : FNetTransfer(std::move(netTransfer)), FUrl(url) {
  if (!FNetTransfer) Raise(EParamNotAssignedException("NetTransfer"));
}

bool TOnlineChecker::CanConnect() {
  if (FUrl.isEmpty()) return false;
  try {
    return !FNetTransfer->Get(FUrl).isEmpty();
  } catch (const std::exception& error) {
    GetLogger()->Info(
        QualifiedName("CanConnect", this),
        Format("Expected exception of type %s ignored on online check. Cannot connect to the internet",
               {ExceptionClassName(error)}));
    return false;
  }
}

std::shared_ptr<INetTransfer> TNetTransferFactory::CreateHttpTransfer() {
  return std::make_shared<THTTPTransfer>(FSettings, TNetTimes{}, FOnProgress);
}

std::shared_ptr<IOnlineChecker> TNetTransferFactory::CreateOnlineChecker() {
  const TNetTimes times{OnlineCheckMs, OnlineCheckMs, OnlineCheckMs};
  return std::make_shared<TOnlineChecker>(std::make_shared<THTTPTransfer>(FSettings, times, FOnProgress),
                                          TConnectionsXmlHelper().GetOnlineCheckUrl());
}

std::shared_ptr<INetTransferFactory> TConnectivityContext::GetNetTransferFactory() {
  if (!TContext<INetTransferFactory>::GetInitialized())
    Raise(EInitializationMissing("No Factory created for NetTransfer", TSource("TConnectivityContext")));
  return TContext<INetTransferFactory>::GetInstance();
}

void TConnectivityContext::SetNetTransferFactory(std::shared_ptr<INetTransferFactory> factory) {
  TContext<INetTransferFactory>::SetInstance(std::move(factory));
}
