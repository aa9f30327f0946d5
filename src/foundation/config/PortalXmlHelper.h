#pragma once

#include "foundation/config/Payments.h"
#include "foundation/config/Settings.h"
#include "platform/xml/Xml.h"

#include <QStringList>

#include <set>

/// Modules that a portal may switch on, by the names "burning", "shop", "home", "voucher" and "customercard".
enum TPortalModule { pmBurning, pmShop, pmHome, pmVoucher, pmCustomerCard };
using TPortalModules = std::set<TPortalModule>;
QString PortalModuleToStr(TPortalModule module);

/// Answers what "Portal.xml" says about modules, payment, delivery and the customer service. What is missing
/// there gives a neutral answer; only a malformed payment or configuration entry is raised.
class TPortalXmlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TPortalXmlHelper)
 public:
  /// The program's own document of "Portal.xml", and the settings for language and portal; both outlive the
  /// call of every method.
  TPortalXmlHelper(const TSettings& settings, std::shared_ptr<const TXmlDocument> portal)
      : FSettings(settings), FPortal(std::move(portal)) {}

  TBasketGroupSplitting GetBasketSplittingType() const;
  TPortalModules GetEnabledPortalModules() const;
  /// The texts in that language by their variable, "{CUSTOMERSERVICEMAIL}" and the like.
  std::map<QString, QString> GetReplaceVariables(const QString& languageId) const;
  QString GetCustomerServiceMail() const;
  QString GetCustomerServicePhone() const;
  /// Lines for people: "E-Mail: ..." and "Telefon: ...", as far as there is something to tell.
  QStringList GetCustomerServiceInfo() const;
  /// For a way of delivery, "SHOP" or "HOME".
  TDispatchInfo GetDispatch(const QString& dispatch) const;
  TPayments GetPaymentMethods() const;
  /// Null when the portal keeps no customer accounts.
  std::shared_ptr<IReadOnlyDictionary<QString>> GetCustomerAccountInfo() const;

 private:
  TXmlNode Section(QAnyStringView name) const { return FPortal->Root().Child(name); }
  QString GetVariable(const QString& id) const;
  std::shared_ptr<const TPayment> ReadPayment(TXmlNode node) const;

  const TSettings& FSettings;
  const std::shared_ptr<const TXmlDocument> FPortal;
};
