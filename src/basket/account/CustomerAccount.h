#pragma once

#include "basket/account/ICustomerAccount.h"
#include "basket/account/KavResponseReader.h"
#include "foundation/net/RestConnection.h"

class TCustomerAccount : public TLoggedInterfacedObject, public ICustomerAccount {
  LOGGED_CLASS(TCustomerAccount)
 public:
  /// The proxy settings must outlive it.
  TCustomerAccount(const TProxySettings& proxySettings, const QString& portalId);

  bool GetLoggedIn() const override { return FLoggedIn; }
  bool GetHasCustomerCard() const override { return FHasCustomerCard; }
  TKavCustomer Login(const TKavLoginData& loginData) override;
  void Logout() override;
  TKavCustomer RegisterNew(const TKavCustomer& customer) override;
  TKavCustomer GetInfo() override;
  void Update(const TKavCustomer& customer) override;

 private:
  TRestConnection& GetKavConnection();
  /// The name of a call is also the end of its address.
  TKavResponse Call(TRestCallMethod method, const QString& name, const QString& body,
                    const std::map<QString, QString>& parameters);
  TKavCustomer LoginAfterRegistration(const TKavLoginData& loginData);
  void ResetLoginStatus();
  /// For a caught exception: those of the network and the named ones go on, the others are wrapped.
  template <class... EPassing>
  [[noreturn]] void HandleException(const std::exception& error, const QString& method,
                                    const QString& message) const;

  const TProxySettings& FProxySettings;
  const QString FPortalId;
  const TKavResponseReader FResponseReader;
  std::shared_ptr<TRestConnection> FConnection;
  QString FSessionId;
  bool FLoggedIn = false, FHasCustomerCard = false;
};
