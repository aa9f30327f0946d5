#pragma once

#include "sampleshop/Service.h"

#include <map>
#include <mutex>

/// Customer accounts, below /api/customer. They are kept in "Accounts.xml", with passwords salted and hashed;
/// sessions end with the shop.
class TAccountService : public TShopService {
 public:
  TAccountService(const TShop& shop, TRoutes& routes);

 private:
  void Register(TCall& call);
  void Login(TCall& call);
  void Info(TCall& call);
  void Update(TCall& call);
  void Logout(TCall& call);

  std::shared_ptr<TXmlDocument> LoadAccounts() const;
  /// Refuses a session that is not open.
  TXmlNode AccountOfSession(const TCall& call, const TXmlDocument& accounts) const;
  /// Takes the customer of a request into the account; an empty password keeps the old one.
  void Store(TXmlNode customer, TXmlNode account) const;
  int LeastPasswordLength() const;

  const QString FFile;
  std::mutex FLock;
  std::map<QString, QString> FSessions;  ///< the id of the account by that of the session
};
