#include "AccountFixture.h"
#include "basket/account/CustomerAccount.h"
#include "basket/account/CustomerAccountReaderFactory.h"
#include "basket/account/CustomerAccountRequestBuilder.h"
#include "platform/application/Messages.h"
#include "support/HttpServer.h"

namespace {

constexpr auto AnnasPassword = " geh<eim> & sicher ";

TKavCustomer Anna(const std::optional<QString>& card = "2130000000002") {
  TCustomer customer;
  TAddress& address = customer.GetBillingAddress();
  address.SetTitle("Frau");
  address.SetFirstname("Anna");
  address.SetLastname("Müller & <Söhne>");
  address.SetStreet("Hauptstraße");
  address.SetStreetnumber("1");
  address.SetZip("80331");
  address.SetCity("München");
  address.SetCountryID("DE");
  customer.SetEmail("anna@example.org");
  customer.SetPhone("+49/89/123");
  TKavCustomer result = TKavCustomer::FromCustomer(customer, card);
  result.Password = AnnasPassword;
  return result;
}

QByteArray AnswerOf(const QByteArray& code, int status, const QByteArray& data = {}) {
  const QByteArray kind = status == 200 ? "success" : "error";
  return "<response><" + kind + "><code>" + code + "</code><httpStatusCode>" + QByteArray::number(status) +
         "</httpStatusCode><requestedResource>r</requestedResource><data>" + data + "</data></" + kind +
         "></response>";
}

class CustomerAccount : public TAccountFixture {
 protected:
  TCustomerAccount Account{Settings.GetProxySettings(), "470"};
};

TEST_F(CustomerAccount, LivesInTheShopFromRegistrationToLogout) {
  TTestShop shop;
  TCustomer customer;
  customer.SetFax("1");
  Account.RegisterNew(Anna()).ToCustomer(customer);
  EXPECT_TRUE(Account.GetLoggedIn());
  EXPECT_TRUE(Account.GetHasCustomerCard());
  EXPECT_EQ(customer.GetBillingAddress().GetLastname(), "Müller & <Söhne>");
  EXPECT_EQ(customer.GetBillingAddress().GetTitle(), "Frau");
  EXPECT_EQ(customer.GetPhone(), "+49/89/123");
  EXPECT_EQ(customer.GetFax(), "");
  EXPECT_THROW(Account.RegisterNew(Anna()), ECustomerAlreadyExistsError);

  TKavCustomer changed = Account.GetInfo();
  EXPECT_EQ(changed.Password, "");
  changed.Addresses[0].City = "";
  EXPECT_THROW(Account.Update(changed), ECustomerInvalidDataError);
  changed.Addresses[0].City = "Augsburg";
  changed.LoyaltyPrograms[0].CardId = "";
  Account.Update(changed);
  Account.Logout();
  EXPECT_FALSE(Account.GetLoggedIn());

  shop.Restart();
  EXPECT_EQ(Account.Login({"Anna@example.org", AnnasPassword}).Addresses[0].City, "Augsburg");
  EXPECT_FALSE(Account.GetHasCustomerCard());
  EXPECT_THROW(Account.Login({"anna@example.org", "geraten"}), EInvalidCustomerCredentialsError);
  EXPECT_FALSE(Account.GetLoggedIn());
  EXPECT_FALSE(ReadFile(shop->Folder() + "Accounts.xml").contains("sicher"));
  ExpectNotLogged({"sicher", "geraten", "beispielschluessel", "sessionId="});
}

TEST_F(CustomerAccount, ALostSessionEndsWithTheQuestionButNotWithTheUpdate) {
  TTestShop shop;
  Account.RegisterNew(Anna(std::nullopt));
  shop.Restart();
  EXPECT_THROW(Account.Update(Anna()), EInvalidSessionError);
  EXPECT_TRUE(Account.GetLoggedIn());
  EXPECT_THROW(Account.GetInfo(), EInvalidSessionError);
  EXPECT_FALSE(Account.GetLoggedIn());

  Account.Login({"anna@example.org", AnnasPassword});
  shop.Stop();
  EXPECT_THROW(Account.Logout(), ENetworkConnectionFailed);
  EXPECT_FALSE(Account.GetLoggedIn());
}

TEST_F(CustomerAccount, JudgesAnswersByTheirBodyAndLogsNoneOfThem) {
  THttpServer server;
  PointPortalAt(ResourcesFolder(), server.Port());
  const QByteArray session =
      AnswerOf("FetchedSuccessfully", 200, "<customer sessionId='TOKEN42' loggedIn='true'/>");
  const struct {
    TServedAnswer Answer;
    const char* Raised;
  } cases[] = {
      {{200, AnswerOf("CustomerCredentialsInvalidError", 401)}, "EInvalidCustomerCredentialsError"},
      {{500, session}, "EInvalidSessionError"},
      {{200, AnswerOf("InternalError", 500)}, "EUnknownCustomerAccountError"},
      {{200, AnswerOf("FetchedSuccessfully", 200)}, "EUnknownCustomerAccountError"},
      {{200, ""}, "EUnknownCustomerAccountError"},
      {{200, "<html>TOKEN42</html>"}, "EUnknownCustomerAccountError"},
      {{503, "<html>TOKEN42</html>"}, "ENetworkTransferException"},
      {{200, session.chopped(20)}, "EUnknownCustomerAccountError"},
      {{.Content = session + QByteArray(session.size(), ' '), .Fault = TServerFault::Cut}, nullptr},
      {{.Fault = TServerFault::Gibberish}, "ENetworkTransferException"},
  };
  server.Serve("/api/customer/470/info", {200, AnswerOf("CustomerSessionInvalidError", 401)});
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Answer.Content.toStdString());
    server.Serve("/api/customer/470/login", each.Answer);
    try {
      Account.Login({"anna@example.org", AnnasPassword});
      ADD_FAILURE();
    } catch (const EBaseException& error) {
      EXPECT_TRUE(!each.Raised || error.ClassName() == each.Raised) << error.ClassName().toStdString();
    }
    EXPECT_FALSE(Account.GetLoggedIn());
  }
  ExpectNotLogged({"TOKEN42", "sicher", "beispielschluessel"});
}

TEST_F(CustomerAccount, LetsWindowsPaintWhileTheShopIsSlow) {
  THttpServer server;
  PointPortalAt(ResourcesFolder(), server.Port());
  server.Serve("/api/customer/470/login",
               {.Content = AnswerOf("CustomerCredentialsInvalidError", 401), .DelayMs = 300});
  bool wasPainted = false;
  PostTo(*qApp, [&] { wasPainted = true; });
  EXPECT_THROW(Account.Login({"anna@example.org", AnnasPassword}), EInvalidCustomerCredentialsError);
  EXPECT_TRUE(wasPainted);
}

TEST_F(CustomerAccount, LogsInWithThePasswordThatTheServiceGaveOut) {
  THttpServer server;
  PointPortalAt(ResourcesFolder(), server.Port());
  server.Serve("/api/customer/470/register",
               {200, AnswerOf("FetchedSuccessfully", 200,
                              "<customer><email>a@b.de</email><password>neu</password></customer>")});
  EXPECT_THROW(Account.RegisterNew(Anna()), ELoginFailed);
  const auto calls = server.Calls();
  ASSERT_EQ(calls.size(), 2u);
  EXPECT_TRUE(calls[0].Target.endsWith("?autoLogin=false&apiKey=beispielschluessel"));
  EXPECT_EQ(calls[1].Body.simplified().replace("> <", "><"),
            R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>)"
            "<credentials><userId>a@b.de</userId><password>neu</password></credentials>");
}

TEST(CustomerAccountRequest, AnAddressNeedNotNameItsPersonAgain) {
  TKavCustomer account = Anna();
  TCustomer customer;
  account.Addresses[0].Salutation.reset();
  account.Addresses[0].Firstname = account.Addresses[0].Lastname = "";
  account.ToCustomer(customer);
  const TAddress& address = customer.GetBillingAddress();
  EXPECT_EQ(address.GetTitle() + ' ' + address.GetFirstname(), "Frau Anna");
  account.Salutation = sltMr;
  account.ToCustomer(customer);
  EXPECT_EQ(address.GetTitle(), "Herr");
}

TEST(CustomerAccountRequest, GivesBackASalutationThatNoWindowOffers) {
  const TKavResponse info = TCustomerAccountReaderFactory::CreateResponseReader().Parse(
      "info",
      AnswerOf("FetchedSuccessfully", 200,
               "<customer><salutation>DIVERSE</salutation><email>a@b.de</email><addresses><address>"
               "<type>BILLING</type><salutation>DIVERSE</salutation></address></addresses></customer>"));
  TKavCustomer account = *info.DataAs<TKavCustomer>();
  const auto sent = [&account] { return TCustomerAccountRequestBuilder::GetUpdateRequest(account); };
  EXPECT_EQ(sent().count("<salutation>DIVERSE</salutation>"), 2);
  account.Addresses[0].Salutation = sltMr;
  EXPECT_EQ(sent().count("<salutation>DIVERSE</salutation>"), 1);
  EXPECT_EQ(sent().count("<salutation>MR</salutation>"), 1);
}

TEST(CustomerAccountRequest, HoldsTheBillingAddressAloneAndNoEmptyPassword) {
  TKavCustomer customer = Anna("");
  customer.Password.clear();
  const auto document =
      TXmlDocument::FromBytes(TCustomerAccountRequestBuilder::GetUpdateRequest(customer).toUtf8());
  QStringList names;
  for (const TXmlNode child : document->Root()) names << child.Name();
  EXPECT_EQ(
      names.join(' '),
      "title salutation firstName lastName companyName email birthday addresses loyaltyPrograms promotions");
  ASSERT_EQ(document->Root().Child("addresses").ChildCount(), 1);
  EXPECT_EQ(document->Root().FindDeep("type").Text(), "BILLING");
  EXPECT_EQ(document->Root().FindDeep("loyaltyProgram").Attribute("cardId"), QString());
}

}  // namespace
