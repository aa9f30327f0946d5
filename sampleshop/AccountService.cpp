#include "sampleshop/AccountService.h"

#include "platform/files/Paths.h"
#include "sampleshop/Envelope.h"

#include <QPasswordDigestor>
#include <QRegularExpression>
#include <QUuid>

namespace {

constexpr auto Fetched = "FetchedSuccessfully", InvalidCustomer = "CustomerDataInvalidError";

QString RandomToken() { return QUuid::createUuid().toString(QUuid::Id128); }

QString PasswordHash(const QString& password, const QString& salt) {
  return QPasswordDigestor::deriveKeyPbkdf2(QCryptographicHash::Sha256, password.toUtf8(), salt.toLatin1(),
                                            10000, 32)
      .toHex();
}

TXmlNode AccountWithEmail(const TXmlDocument& accounts, const QString& email) {
  for (const TXmlNode account : accounts.Root())
    if (account.Child("customer").Child("email").Text().compare(email.trimmed(), Qt::CaseInsensitive) == 0)
      return account;
  return {};
}

void RequireTexts(TXmlNode node, std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (node.Child(name).Text().trimmed().isEmpty())
      throw TRefusal{400, QString("%1 of %2 is missing").arg(name, node.Name()), InvalidCustomer};
}

void CheckPerson(TXmlNode person) {
  const QString salutation = person.Child("salutation").Text();
  if (!QStringList{"MR", "MRS", "COMPANY"}.contains(salutation))
    throw TRefusal{400, "Unknown salutation", InvalidCustomer};
  RequireTexts(person, {"firstName", "lastName"});
}

void CheckCustomer(TXmlNode customer) {
  CheckPerson(customer);
  if (!QRegularExpression(R"(\A\S.*@\S+\.\S+\z)").match(customer.Child("email").Text()).hasMatch())
    throw TRefusal{400, "No e-mail address", InvalidCustomer};
  const TXmlNode address = customer.Child("addresses").Child("address");
  if (address.Child("type").Text() != "BILLING") throw TRefusal{400, "No billing address", InvalidCustomer};
  CheckPerson(address);
  if (address.Child("salutation").Text() == "COMPANY") RequireTexts(address, {"companyName"});
  RequireTexts(address, {"street", "streetNumber", "zipCode", "city", "country"});
}

void RefuseTakenEmail(const TXmlDocument& accounts, TXmlNode customer, TXmlNode ownAccount) {
  const TXmlNode other = AccountWithEmail(accounts, customer.Child("email").Text());
  if (other && other != ownAccount)
    throw TRefusal{409, "The e-mail address has an account", "CustomerAlreadyExistingError"};
}

}  // namespace

TAccountService::TAccountService(const TShop& shop, TRoutes& routes)
    : TShopService(shop), FFile(shop.Folder + "Accounts.xml") {
  const auto add = [&](TRoutes::TMethod method, const std::string& name,
                       void (TAccountService::*serve)(TCall&)) {
    const auto checked = [this, serve](TCall& call) {
      Envelope::CheckAccess(call, FShop.Portal, "KAVCUSTOMER");
      Envelope::CheckPortalId(call.PathPart(1), FShop.Portal);
      const std::lock_guard lock(FLock);
      (this->*serve)(call);
    };
    routes.Add(method, "/api/customer/([^/]+)/" + name, checked, Envelope::Refuse);
  };
  add(TRoutes::Post, "register", &TAccountService::Register);
  add(TRoutes::Post, "login", &TAccountService::Login);
  add(TRoutes::Get, "info", &TAccountService::Info);
  add(TRoutes::Put, "update", &TAccountService::Update);
  add(TRoutes::Put, "logout", &TAccountService::Logout);
}

void TAccountService::Register(TCall& call) {
  call.RequiredParameter("autoLogin");
  const auto request = Envelope::ReadBody(call, "customer", InvalidCustomer);
  const auto accounts = LoadAccounts();
  RefuseTakenEmail(*accounts, request->Root(), {});
  if (request->Root().Child("password").Text().isEmpty()) throw TRefusal{400, "No password", InvalidCustomer};
  TXmlNode account = accounts->Root().Append("account");
  account.SetAttribute("id", RandomToken());
  Store(request->Root(), account);
  accounts->SaveToFile(FFile);
  Envelope::Succeed(call, Fetched, account.Child("customer"));
}

void TAccountService::Login(TCall& call) {
  const auto request = Envelope::ReadBody(call, "credentials", "InvalidParameter");
  const TXmlNode user = request->Root().Child("userId"), password = request->Root().Child("password");
  if (!user || !password) throw TRefusal{400, "userId or password is missing"};
  const auto accounts = LoadAccounts();
  const TXmlNode account = AccountWithEmail(*accounts, user.Text());
  if (!account.AttributeIs("hash", PasswordHash(password.Text(), account.AttributeOr("salt"))))
    throw TRefusal{401, "Unknown e-mail address or wrong password", "CustomerCredentialsInvalidError"};
  const QString session = RandomToken();
  FSessions[session] = account.AttributeOr("id");
  const auto answer = TXmlDocument::Create("customer");
  answer->Root().SetAttribute("sessionId", session);
  answer->Root().SetAttribute("loggedIn", "true");
  Envelope::Succeed(call, Fetched, answer->Root());
}

void TAccountService::Info(TCall& call) {
  const auto accounts = LoadAccounts();
  Envelope::Succeed(call, Fetched, AccountOfSession(call, *accounts).Child("customer"));
}

void TAccountService::Update(TCall& call) {
  const auto accounts = LoadAccounts();
  const TXmlNode account = AccountOfSession(call, *accounts);
  const auto request = Envelope::ReadBody(call, "customer", InvalidCustomer);
  RefuseTakenEmail(*accounts, request->Root(), account);
  Store(request->Root(), account);
  accounts->SaveToFile(FFile);
  Envelope::Succeed(call, Fetched, account.Child("customer"));
}

void TAccountService::Logout(TCall& call) {
  AccountOfSession(call, *LoadAccounts());
  FSessions.erase(call.Parameter("sessionId"));
  Envelope::Succeed(call, Fetched);
}

std::shared_ptr<TXmlDocument> TAccountService::LoadAccounts() const {
  return FileExists(FFile) ? TXmlDocument::FromFile(FFile) : TXmlDocument::Create("accounts");
}

TXmlNode TAccountService::AccountOfSession(const TCall& call, const TXmlDocument& accounts) const {
  const auto session = FSessions.find(call.Parameter("sessionId"));
  const TXmlNode account =
      session == FSessions.end() ? TXmlNode() : ChildWith(accounts.Root(), "id", session->second);
  if (!account) throw TRefusal{401, "The session is not open", "CustomerSessionInvalidError"};
  return account;
}

void TAccountService::Store(TXmlNode customer, TXmlNode account) const {
  CheckCustomer(customer);
  if (const QString password = customer.Child("password").Text(); !password.isEmpty()) {
    if (password.size() < LeastPasswordLength())
      throw TRefusal{400, "The password is too short", InvalidCustomer};
    account.SetAttribute("salt", RandomToken());
    account.SetAttribute("hash", PasswordHash(password, account.AttributeOr("salt")));
  }
  account.Clear();
  TXmlNode stored = account.Append("customer");
  for (const TXmlNode field : customer)
    if (!field.HasName("password")) stored.AppendCopy(field);
}

int TAccountService::LeastPasswordLength() const {
  const auto portal = TXmlDocument::FromFile(FShop.Portal.File("Portal.xml"));
  return ChildWith(portal->Root().FindDeep("customeraccount"), "key", "minpasswordlength")
      .AttributeOr("value")
      .toInt();
}
