#pragma once

#include "foundation/config/Settings.h"
#include "platform/net/Transfer.h"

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

/// Takes the proxy of the settings as it is when the transfer is made.
class THTTPTransfer : public TLoggedInterfacedObject, public INetTransfer {
  LOGGED_CLASS(THTTPTransfer)
 public:
  explicit THTTPTransfer(const TSettings& settings);
  QString Get(const QString& url) override;
  QString Post(const QString& url, const QString& contentType, const QStringList& params) override;
  void GetStream(const QString& url, QIODevice& responseContent) override;

 private:
  [[noreturn]] void RaiseFailure(const QString& method, const std::exception& error, const QString& message,
                                 const QString& url) const;
  const TProxy FProxy;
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
  /// The settings must outlive the factory.
  explicit TNetTransferFactory(const TSettings& settings) : FSettings(settings) {}
  std::shared_ptr<INetTransfer> CreateHttpTransfer() override;
  std::shared_ptr<IOnlineChecker> CreateOnlineChecker() override;

 private:
  const TSettings& FSettings;
};

/// The same factory for units that hold no reference to the registry.
class TConnectivityContext {
 public:
  /// Raises EInitializationMissing before the start-up has set it.
  static std::shared_ptr<INetTransferFactory> GetNetTransferFactory();
  static void SetNetTransferFactory(std::shared_ptr<INetTransferFactory> factory);
};
