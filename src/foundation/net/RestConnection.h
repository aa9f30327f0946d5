#pragma once

#include "foundation/config/ProxySettings.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/core/ReadOnlyDictionary.h"
#include "foundation/net/RestRequestAdapter.h"

#include <memory>

EXCEPTION_CLASS(ERestConnectionError, ESourceException);
/// No connection, because the TLS handshake has failed.
EXCEPTION_CLASS(ESecureChannelFailed, ENetworkConnectionFailed);

/// The way to one REST service. Every client of a service has its own.
class TRestConnection : public TLoggedInterfacedObject {
  LOGGED_CLASS(TRestConnection)
 public:
  /// The proxy settings must outlive the connection, which follows their changes.
  explicit TRestConnection(const TProxySettings& proxySettings) : FProxySettings(proxySettings) {}

  /// Milliseconds to connect, and to wait without a sign of life: a large upload may take longer.
  int GetTimeout() const { return FRequest.GetTimeout(); }
  void SetTimeout(int value) { FRequest.SetTimeout(value); }
  QString GetAccept() const { return FAccept; }
  void SetAccept(const QString& value) { FAccept = value; }
  QString GetAcceptCharset() const { return FAcceptCharset; }
  void SetAcceptCharset(const QString& value) { FAcceptCharset = value; }
  QString GetRequestContentType() const { return FRequestContentType; }
  void SetRequestContentType(const QString& value) { FRequestContentType = value; }
  /// What the caller expects back; asked for where no accepted type is set.
  QString GetResponseContentType() const { return FResponseContentType; }
  void SetResponseContentType(const QString& value) { FResponseContentType = value; }
  QString GetBaseUrl() const { return FBaseUrl; }
  void SetBaseUrl(const QString& value) { FBaseUrl = value; }
  /// May handle events while a call is at work, and cancels it by returning false.
  void SetOnProgress(TNetProgressHandler handler) { FOnProgress = std::move(handler); }
  /// Blocks; an answer of any status is a response. Raises ENetworkConnectionFailed without a connection,
  /// ENetworkTransferException when the other side does not speak HTTP, else ERestConnectionError.
  virtual TRestCallResponse ExecuteCall(const TRestCallParams& params);

 protected:
  /// Hands all that a call sends to the request; descendants add what their service demands of every call.
  virtual void PrepareRestCall(const TRestCallParams& params);
  /// What the log tells of an answer that broke off: its beginning.
  virtual QString ContentForLog(const THttpAnswer& answer) const;
  TRestRequestAdapter& GetRestRequestAdapter() { return FRequest; }

 private:
  [[noreturn]] void HandleFailure(const std::exception& error, const QString& address,
                                  const THttpAnswer& answer);

  const TProxySettings& FProxySettings;
  TRestRequestAdapter FRequest;
  QString FAccept, FAcceptCharset = "UTF-8", FRequestContentType, FResponseContentType, FBaseUrl;
  TNetProgressHandler FOnProgress;
};

/// A service whose address stands in the item "url" of its configuration.
class TRestApiConnection : public TRestConnection {
  LOGGED_CLASS(TRestApiConnection)
 public:
  TRestApiConnection(const TProxySettings& proxySettings, std::shared_ptr<const IApiConfig> apiConfig);

 protected:
  void PrepareRestCall(const TRestCallParams& params) override;
  const IApiConfig& GetApiConfig() const { return *FApiConfig; }

 private:
  std::shared_ptr<const IApiConfig> FApiConfig;
};

/// Adds the basic authentication of the items "username" and "password" to every call.
class TBasicAuthRestApiConnection : public TRestApiConnection {
  LOGGED_CLASS(TBasicAuthRestApiConnection)
 public:
  using TRestApiConnection::TRestApiConnection;

 protected:
  void PrepareRestCall(const TRestCallParams& params) override;
};

class TRestHeaderCreator {
 public:
  static QString CreateBasicAuthorizationHeaderValue(const QString& userName, const QString& password);
};
