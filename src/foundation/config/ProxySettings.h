#pragma once

#include "foundation/core/Entity.h"
#include "foundation/core/ThreadSafe.h"

/// Stored as 0, 1 and 2.
enum TProxyMode { pmNone, pmSystem, pmManual };

struct TProxyInfoRec {
  QString Server;
  int Port = 0;
  QString User, Password;
  bool operator==(const TProxyInfoRec&) const = default;
};

/// Which proxy outgoing connections use. The values entered by hand are kept in every mode; those of the
/// system are asked for when that mode is chosen or read. Any thread may read a single value.
class TProxySettings : public TChildEntity {
  LOGGED_CLASS(TProxySettings)
 public:
  explicit TProxySettings(TEntity* parent = nullptr, TProxyMode mode = pmNone,
                          const TProxyInfoRec& manual = {});

  TProxyMode GetMode() const { return FMode.GetValue(); }
  void SetMode(TProxyMode value);

  /// Of the mode in force; empty and 0 without a proxy.
  QString GetServer() const { return GetProxy().Server; }
  int GetPort() const { return GetProxy().Port; }
  QString GetUser() const { return GetProxy().User; }
  QString GetPassword() const { return GetProxy().Password; }
  TProxyInfoRec GetProxy() const;

  /// Of the proxy that is entered by hand, whatever the mode.
  TProxyInfoRec GetManualProxy() const { return FManualProxy.GetValue(); }
  void SetServer(const QString& value) { SetManual(&TProxyInfoRec::Server, value.trimmed()); }
  void SetPort(int value) { SetManual(&TProxyInfoRec::Port, value); }
  void SetUser(const QString& value) { SetManual(&TProxyInfoRec::User, value); }
  void SetPassword(const QString& value) { SetManual(&TProxyInfoRec::Password, value); }

  /// Copies all values of another TProxySettings, and tells no change itself.
  void Assign(const TEntity& source) override;

 private:
  template <class T>
  void SetManual(T TProxyInfoRec::*member, const T& value) {
    TProxyInfoRec manual = FManualProxy.GetValue();
    if (manual.*member == value) return;
    manual.*member = value;
    FManualProxy.SetValue(manual);
    Change();
  }

  TThreadSafeProp<TProxyMode> FMode;
  TThreadSafeProp<TProxyInfoRec> FSystemProxy, FManualProxy;
};
