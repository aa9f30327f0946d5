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
class IRestConnection : public IBaseInterface {
 public:
  /// Milliseconds to connect, and to wait without a sign of life: a large upload may take longer.
  virtual int GetTimeout() const = 0;
  virtual void SetTimeout(int value) = 0;
  virtual QString GetAccept() const = 0;
  virtual void SetAccept(const QString& value) = 0;
  virtual QString GetAcceptCharset() const = 0;
  virtual void SetAcceptCharset(const QString& value) = 0;
  virtual QString GetRequestContentType() const = 0;
  virtual void SetRequestContentType(const QString& value) = 0;
  /// What the caller expects back; asked for where no accepted type is set.
  virtual QString GetResponseContentType() const = 0;
  virtual void SetResponseContentType(const QString& value) = 0;
  virtual QString GetBaseUrl() const = 0;
  virtual void SetBaseUrl(const QString& value) = 0;
  /// May handle events while a call is at work, and cancels it by returning false.
  virtual void SetOnProgress(TNetProgressHandler handler) = 0;

  /// Blocks; an answer of any status is a response. Raises ENetworkConnectionFailed without a connection,
  /// ENetworkTransferException when the other side does not speak HTTP, else ERestConnectionError.
  virtual TRestCallResponse ExecuteCall(const TRestCallParams& params) = 0;
};

class TRestConnection : public TLoggedInterfacedObject, public IRestConnection {
  LOGGED_CLASS(TRestConnection)
 public:
  /// The proxy settings must outlive the connection, which follows their changes.
  explicit TRestConnection(const TProxySettings& proxySettings) : FProxySettings(proxySettings) {}

  int GetTimeout() const override { return FRequest.GetTimeout(); }
  void SetTimeout(int value) override { FRequest.SetTimeout(value); }
  QString GetAccept() const override { return FAccept; }
  void SetAccept(const QString& value) override { FAccept = value; }
  QString GetAcceptCharset() const override { return FAcceptCharset; }
  void SetAcceptCharset(const QString& value) override { FAcceptCharset = value; }
  QString GetRequestContentType() const override { return FRequestContentType; }
  void SetRequestContentType(const QString& value) override { FRequestContentType = value; }
  QString GetResponseContentType() const override { return FResponseContentType; }
  void SetResponseContentType(const QString& value) override { FResponseContentType = value; }
  QString GetBaseUrl() const override { return FBaseUrl; }
  void SetBaseUrl(const QString& value) override { FBaseUrl = value; }
  void SetOnProgress(TNetProgressHandler handler) override { FOnProgress = std::move(handler); }
  TRestCallResponse ExecuteCall(const TRestCallParams& params) override;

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
