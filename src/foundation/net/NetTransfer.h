#pragma once

#include "foundation/config/Settings.h"
#include "platform/net/Http.h"

#include <QStringList>

class QIODevice;

/// Plain web addresses, for callers without a service of their own. An error status is a failure here.
class INetTransfer : public IBaseInterface {
 public:
  /// Raises ENetworkConnectionFailed, else ENetworkTransferException.
  virtual QString Get(const QString& url) = 0;
  /// Sends lines of a name, "=" and a value as the fields of a form; without a content type that of forms.
  virtual QString Post(const QString& url, const QString& contentType, const QStringList& params) = 0;
  /// Writes the answer where the stream stands. Raises ENetworkTransferException, whatever went wrong.
  virtual void GetStream(const QString& url, QIODevice& responseContent) = 0;
};

class IOnlineChecker : public IBaseInterface {
 public:
  virtual bool CanConnect() = 0;
};

class INetTransferFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<INetTransfer> CreateHttpTransfer() = 0;
  virtual std::shared_ptr<IOnlineChecker> CreateOnlineChecker() = 0;
};

/// Takes the proxy of the settings as it is when the transfer is made. The handler may handle events
/// meanwhile.
class THTTPTransfer : public TLoggedInterfacedObject, public INetTransfer {
  LOGGED_CLASS(THTTPTransfer)
 public:
  explicit THTTPTransfer(const TSettings& settings, const TNetTimes& times = {},
                         TNetProgressHandler onProgress = {});
  QString Get(const QString& url) override;
  QString Post(const QString& url, const QString& contentType, const QStringList& params) override;
  void GetStream(const QString& url, QIODevice& responseContent) override;

 private:
  THttpRequest RequestFor(const QString& url) const;
  [[noreturn]] void RaiseFailure(const QString& method, const std::exception& error, const QString& message,
                                 const QString& url) const;
  const TProxy FProxy;
  const TNetTimes FTimes;
  const TNetProgressHandler FOnProgress;
};

/// Online is who reaches the address; without one nobody is.
class TOnlineChecker : public TLoggedInterfacedObject, public IOnlineChecker {
  LOGGED_CLASS(TOnlineChecker)
 public:
  TOnlineChecker(std::shared_ptr<INetTransfer> netTransfer, const QString& url);
  bool CanConnect() override;

 private:
  std::shared_ptr<INetTransfer> FNetTransfer;
  QString FUrl;
};

/// The start-up puts it into TContext<INetTransferFactory>.
class TNetTransferFactory : public INetTransferFactory {
 public:
  /// The settings must outlive the factory. While a transfer waits it calls the handler, so that windows can
  /// paint.
  explicit TNetTransferFactory(const TSettings& settings, TNetProgressHandler onProgress = {})
      : FSettings(settings), FOnProgress(std::move(onProgress)) {}
  std::shared_ptr<INetTransfer> CreateHttpTransfer() override;
  std::shared_ptr<IOnlineChecker> CreateOnlineChecker() override;

 private:
  const TSettings& FSettings;
  const TNetProgressHandler FOnProgress;
};

/// The factory of connections for units that hold no reference to the registry.
class TConnectivityContext {
 public:
  /// Raises EInitializationMissing before the start-up has set it.
  static std::shared_ptr<INetTransferFactory> GetNetTransferFactory();
  static void SetNetTransferFactory(std::shared_ptr<INetTransferFactory> factory);
};
