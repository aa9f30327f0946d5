#include "BasketFixture.h"
#include "basket/account/CustomerAccount.h"
#include "basket/checkout/CustomerAccountUpdate.h"
#include "basket/context/TransferParams.h"
#include "basket/customer/AddressFields.h"
#include "basket/dialogs/DetailPresenterFactory.h"
#include "sampleshop/NewsletterService.h"

#include <QPushButton>

namespace {
class Customer : public TBasketFixture {
 protected:
  /// An account of somebody else than the customer of the fixture, without a telephone.
  void Register(const QString& name) {
    TCustomer customer;
    customer.SetEmail(name.toLower() + "@example.org");
    TAddress& address = customer.GetBillingAddress();
    address.Assign(Basket().GetCustomer().GetBillingAddress());
    address.SetTitle("Herr");
    address.SetFirstname(name);
    address.SetCity("Dresden");
    Register(TKavCustomer::FromCustomer(customer, std::nullopt));
  }
  /// Makes the account of the fixture's customer at the shop, as its website may have made it.
  void RegisterElsewhere(const std::function<void(TKavCustomer&)>& change, const QString& card = {}) {
    TKavCustomer account = TKavCustomer::FromCustomer(Basket().GetCustomer(), card);
    change(account);
    Register(account);
  }
  void Register(TKavCustomer account) {
    account.Password = "geheim123";
    Service.RegisterNew(account);
  }
  /// Buys with the changes saved.
  void SaveToAccount() {
    for (const char* name : {"chbSaveCustomerAccount", "chbTerms", "btnForward"}) Click(name);
  }
  void ReplaceInAccounts(const QByteArray& from, const QByteArray& to) const {
    const QString file = Shop->Folder() + "Accounts.xml";
    ASSERT_TRUE(ReadFile(file).contains(from));
    WriteFileSafely(file, ReadFile(file).replace(from, to));
  }
  TCustomerAccount Service{Settings().GetProxySettings(), Settings().GetPortalId()};

  static void LogIn(const QString& email) {
    WhenShown<TfrmShoppingBasketCustomerAccountLogin>([email](TfrmShoppingBasketCustomerAccountLogin& form) {
      form.edtEmail->setText(email);
      form.edtPassword->setText("geheim123");
      form.btnLogin->click();
    });
    Click("btnCustomerAccountLogin");
  }
};

}  // namespace

TEST_F(Customer, AllThatIsMissingIsNamedAndMarkedUntilItIsThere) {
  TAddress& address = Basket().GetCustomer().GetBillingAddress();
  address.SetTitle("Dr.");
  address.SetCountryID("XX");
  address.SetCity("");
  AddDesigned("a", Book);
  AddModule("ONLINETRANSFER", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  Type("edtCustomerCard", "2130000000003");
  Click("btnForward");
  EXPECT_EQ(TakeTold(),
            "Bitte überprüfen Sie die folgenden Pflichtfelder:\r\r- Anrede\r- Ort\r- Land\r- "
            "Tamborin-Nummer\r- AGB / Datenschutzerklärung\r");
  EXPECT_EQ(address.GetCountryID(), "XX");
  const char* const marked[] = {"cbbTitle", "edtCity", "cbbCountry", "edtCustomerCard", "pnlTerms"};
  for (const char* name : marked) EXPECT_TRUE(IsMarked(name)) << name;

  Choose("cbbTitle", "Herr");
  Choose("cbbCountry", "Deutschland");
  Type("edtCustomerCard", "2130000000002");
  Type("edtCity", "München");
  Find("edtZip").setFocus();
  QTest::mouseClick(&Find("lblTerms"), Qt::LeftButton, {}, {8, 8});
  for (const char* name : marked) EXPECT_FALSE(IsMarked(name)) << name;
  Click("btnForward");
  EXPECT_EQ(Basket().GetBonusSystem(), TBonusSystem({bsiTamborin, "2130000000002"}));
}

TEST_F(Customer, WhoLivesAbroadNeedsAnAddressInGermany) {
  Basket().SetDelivery(doShop);
  OpenBasket();
  EXPECT_TRUE(Find("pnlDeliveryAddress").isHidden());
  Choose("cbbCountry", "Österreich");
  EXPECT_TRUE(IsChecked("rbtHome") && IsChecked("chbDeliveryAddress") &&
              !Find("chbDeliveryAddress").isEnabled());
  EXPECT_TRUE(Find("pnlDeliveryAddressView").isVisible() && IsMarked("pnlDeliveryAddressView"));
  EXPECT_EQ(Text("edtZip"), "8033");
  Click("btnVoucher");
  EXPECT_TRUE(TakeTold().endsWith("\r\r- Lieferadresse\r"));

  Choose("cbbCountry", "Deutschland");
  EXPECT_FALSE(IsChecked("chbDeliveryAddress"));
  Click("lblSeparateDeliveryAddress");
  EXPECT_EQ(Text("btnEditDeliveryAddress"), "Lieferadresse eingeben");
  WhenShown<TfrmShoppingBasketDeliveryAddress>([](TfrmShoppingBasketDeliveryAddress& form) {
    TAddress address;
    address.Assign(Basket().GetCustomer().GetBillingAddress());
    address.SetZip("10117");
    address.SetCity("Berlin");
    form.Fields->SetAddress(address);
    form.btnActive->click();
  });
  Click("btnEditDeliveryAddress");
  EXPECT_EQ(Text("lblDeliveryAddress"), "Frau Anna Müller, Hauptstraße 1, 10117 Berlin, Deutschland");
  EXPECT_TRUE(Basket().GetCustomer().GetDeliveryAddressActive());
  EXPECT_EQ(Basket().GetCustomer().GetDeliveryAddress().GetCity(), "Berlin");
}

TEST_F(Customer, RegistersBuysWithChangesAndFindsThemAtTheNextLogin) {
  AddDesigned("a", Book);
  AddModule("ONLINETRANSFER", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  WhenShown<TfrmShoppingBasketCustomerAccountRegistration>(
      [](TfrmShoppingBasketCustomerAccountRegistration& form) {
        form.edtPassword->setText("geheim123");
        form.edtPasswordRepeat->setText("geheim123");
        form.btnRegister->click();
      });
  Click("btnCustomerAccountRegistration");
  EXPECT_FALSE(Find("edtEmail").isEnabled());

  Type("edtStreet", "Neuer Weg");
  Type("edtCustomerCard", "2130000000002");
  for (const char* name : {"chbSaveCustomerAccount", "lblNewsletter", "chbTerms"}) Click(name);
  SaveShot(*MainWindow(), "basket-logged-in");
  Click("btnForward");
  EXPECT_TRUE(Shop->Service<TNewsletterService>().Subscribers().join().contains("anna@example.org"));
  // A dialog that opened now would block the test.
  DoubleClick(Find("btnCustomerAccountLogout"));
  EXPECT_TRUE(Find("edtEmail").isEnabled() && !IsChecked("chbSaveCustomerAccount"));

  Type("edtStreet", "");
  Type("edtCustomerCard", "");
  Type("edtMobile", "0171 123");
  Choose("cbbCountry", "Österreich");
  WhenShown<TfrmShoppingBasketCustomerAccountLogin>([](TfrmShoppingBasketCustomerAccountLogin& form) {
    form.edtPassword->setText("geheim123");
    form.btnLogin->click();
  });
  Find("btnCustomerAccountLogin").setFocus();
  Click("btnCustomerAccountLogin");
  EXPECT_EQ(MainWindow()->focusWidget(), &Find("cbbTitle"));
  EXPECT_EQ(QStringList({Text("edtStreet"), Text("edtZip"), Text("edtMobile"), Text("edtCustomerCard")}),
            QStringList({"Neuer Weg", "80331", "0171 123", "2130000000002"}));
  EXPECT_FALSE(Find("edtCustomerCard").isEnabled() || IsChecked("chbDeliveryAddress"));

  // Offline neither the update nor the newsletter nor the logout is worth a message.
  Shop.Stop();
  Click("chbSaveCustomerAccount");
  Click("btnForward");
  Click("btnCustomerAccountLogout");
  EXPECT_TRUE(Find("btnCustomerAccountLogin").isVisible());
  EXPECT_EQ(Log.Count("geheim123"), 0);
}

TEST_F(Customer, AnAccountTakesNothingFromThePersonBefore) {
  Register("Ben");
  TCustomer anna;
  anna.Assign(Basket().GetCustomer());
  anna.SetMobile("0171 123");
  anna.SetPhone("+49/89/123");
  anna.SetDeliveryAddress(anna.GetBillingAddress());
  anna.GetDeliveryAddress().SetCity("Nürnberg");
  anna.SetDeliveryAddressActive(true);
  const struct {
    const char* Name;
    std::function<void()> BeforeLogin;
    QString Mobile, Card, DeliveryCity;
  } cases[] = {
      {"somebody else", [] {}, "", "", ""},
      {"somebody else who lives abroad", [] { Choose("cbbCountry", "Österreich"); }, "", "", ""},
      {"he has switched the address on",
       [] {
         Click("chbDeliveryAddress");
         Click("chbDeliveryAddress");
       },
       "", "", "Nürnberg"},
      {"he has typed his name", [] { Type("edtFirstname", "ben "); }, "0171 123", "2130000000002",
       "Nürnberg"},
      {"he has typed an e-mail address", [] { Type("edtEmail", "b@example.org"); }, "0171 123",
       "2130000000002", "Nürnberg"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    Basket().SetCustomer(anna);
    Basket().SetBonusSystem({bsiTamborin, "2130000000002"});
    OpenBasket();
    each.BeforeLogin();
    LogIn("ben@example.org");
    const TCustomer& customer = Basket().GetCustomer();
    EXPECT_EQ(customer.GetBillingAddress().GetCity(), "Dresden");
    EXPECT_EQ(customer.GetEmail(), "ben@example.org");
    EXPECT_EQ(customer.GetMobile(), each.Mobile);
    EXPECT_EQ(customer.GetPhone().isEmpty(), each.Mobile.isEmpty());
    EXPECT_EQ(Basket().GetBonusSystem().CardId, each.Card);
    EXPECT_EQ(customer.GetDeliveryAddress().GetCity(), each.DeliveryCity);
    EXPECT_EQ(customer.GetDeliveryAddressActive(), !each.DeliveryCity.isEmpty());
    EXPECT_EQ(IsChecked("chbDeliveryAddress"), !each.DeliveryCity.isEmpty());
    CloseProgram();
  }
}

TEST_F(Customer, AnAccountTakesNothingFromTheOneThatWasLoggedInBefore) {
  for (const char* name : {"Ben", "Clara"}) Register(name);
  OpenBasket();
  LogIn("ben@example.org");
  Type("edtMobile", "0171 123");
  Click("btnCustomerAccountLogout");
  LogIn("ben@example.org");
  EXPECT_EQ(Basket().GetCustomer().GetMobile(), "0171 123") << "he is still the same";
  Click("btnCustomerAccountLogout");
  LogIn("clara@example.org");
  EXPECT_EQ(Basket().GetCustomer().GetBillingAddress().GetFirstname(), "Clara");
  EXPECT_EQ(Basket().GetCustomer().GetMobile(), "");
}

TEST_F(Customer, TheDeliveryAddressChosenForAnOrderIsKeptWhoeverLogsIn) {
  for (const char* name : {"Anna", "Ben"}) Register(name);
  TCustomer anna;
  anna.Assign(Basket().GetCustomer());
  anna.SetDeliveryAddress(anna.GetBillingAddress());
  anna.GetDeliveryAddress().SetCity("Nürnberg");
  anna.SetDeliveryAddressActive(true);

  const auto choose = [] {
    WhenShown<TfrmShoppingBasketDeliveryAddress>([](TfrmShoppingBasketDeliveryAddress& form) {
      form.Fields->edtCity->setText("Berlin");
      form.btnActive->click();
    });
    Click("btnEditDeliveryAddress");
  };
  const auto logAnnaIn = [] { LogIn("anna@example.org"); };
  const auto logOut = [] { Click("btnCustomerAccountLogout"); };
  const auto makeAccount = [] {
    WhenShown<TfrmShoppingBasketCustomerAccountRegistration>(
        [](TfrmShoppingBasketCustomerAccountRegistration& form) {
          form.pnlCustomer->edtFirstname->setText("Clara");
          form.pnlCustomer->edtEmail->setText("clara@example.org");
          for (QLineEdit* edit : {form.edtPassword, form.edtPasswordRepeat}) edit->setText("geheim123");
          form.btnRegister->click();
        });
    Click("btnCustomerAccountRegistration");
  };
  const auto lookElsewhere = [this] {
    Click("btnAddProduct");
    EXPECT_FALSE(IsOpen());
    OpenBasket();
  };
  const auto collectForAWhile = [] {
    for (const char* name : {"rbtShop", "rbtHome"}) Click(name);
  };
  const auto switchOff = [] { Click("chbDeliveryAddress"); };
  const auto order = [this] {
    for (const char* name : {"chbTerms", "btnForward"}) Click(name);
    EXPECT_TRUE(TakeTold().contains("<b>Ihre Auftragsnummer: 91</b>"));
    OpenBasket();
  };
  const auto giveUp = [this] {
    User->Answer = ctNo;
    Click("btnBackward");
    User->Answer = ctYes;
    EXPECT_TRUE(TakeTold().endsWith("Wollen Sie den aktuellen Warenkorb speichern?"));
    OpenBasket();
  };
  const auto startAnew = [this] {
    CloseProgram();
    Restart();
    OpenBasket();
  };

  const struct {
    const char* Name;
    QList<std::function<void()>> BeforeLogin;
    QString DeliveryCity;  ///< empty for the customer's own address
  } cases[] = {
      {"chosen while she was logged in", {logAnnaIn, choose, logOut}, "Berlin"},
      {"chosen before other products", {choose, lookElsewhere, lookElsewhere}, "Berlin"},
      {"chosen before a new account", {choose, makeAccount, logOut}, "Berlin"},
      {"chosen before another delivery", {choose, lookElsewhere, collectForAWhile}, "Berlin"},
      {"chosen and switched off", {choose, lookElsewhere, switchOff}, ""},
      {"her former one", {logAnnaIn, lookElsewhere, logOut, lookElsewhere}, ""},
      {"that of the former order", {choose, order}, ""},
      {"that of a basket that was given up", {choose, giveUp}, ""},
      {"nobody knows any more who has chosen it", {choose, startAnew}, ""},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    AddDesigned("a", Book);
    Basket().SetCustomer(anna);
    AddModule("ONLINETRANSFER", [this](const TActionParam& param) {
      dynamic_cast<IOnlineTransferParams&>(*param).SetOrdersList("91");
      Controller().Back();
    });
    OpenBasket();
    for (const auto& step : each.BeforeLogin) step();
    LogIn("ben@example.org");
    const TCustomer& customer = Basket().GetCustomer();
    EXPECT_EQ(customer.GetBillingAddress().GetFirstname(), "Ben");
    EXPECT_EQ(customer.GetDeliveryAddressActive() ? customer.GetDeliveryAddress().GetCity() : "",
              each.DeliveryCity);
    EXPECT_EQ(Find("lblDeliveryAddress").isVisible(), !each.DeliveryCity.isEmpty());
    CloseProgram();
  }
}

TEST_F(Customer, WhatNobodySeesOfADeliveryAddressIsNotDeliveredTo) {
  Basket().GetCustomer().SetDeliveryAddressActive(true);
  Basket().GetCustomer().GetDeliveryAddress().SetTitle("Frau");
  Basket().GetCustomer().GetDeliveryAddress().SetCompany("Müller & Söhne");
  OpenBasket();
  EXPECT_EQ(Basket().GetCustomer().GetDeliveryAddress().GetCompany(), "");
  EXPECT_TRUE(Basket().GetCustomer().GetDeliveryAddressActive());
  CloseProgram();
  Settings().SetGeoblocking(false);
  OpenBasket();
  EXPECT_TRUE(Find("pnlDeliveryAddress").isHidden());
  EXPECT_FALSE(Basket().GetCustomer().GetDeliveryAddressActive());
}

TEST_F(Customer, KeepsTheNumberOfAnAccountThatWasMadeElsewhere) {
  RegisterElsewhere([](TKavCustomer& account) {
    account.Addresses[0].Phone = "0911 123456";
    account.Addresses[0].Mobile = "+49 (0) 171 / 1234567";
  });
  AddDesigned("a", Book);
  AddModule("ONLINETRANSFER", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  LogIn("anna@example.org");
  SaveToAccount();
  EXPECT_EQ(Basket().GetCustomer().GetPhone(), "0911 123456");
  EXPECT_EQ(Service.GetInfo().Addresses[0].Phone, "0911 123456");
  EXPECT_EQ(Service.GetInfo().Addresses[0].Mobile, "+49 (0) 171 / 1234567");
}

TEST_F(Customer, ACardThatTheShopNoLongerTakesStandsInTheWayOfNone) {
  RegisterElsewhere([](TKavCustomer&) {}, "2130000000002");
  for (TXmlNode module : Variables::xmlPortal->Root().Find("modules"))
    if (module.AttributeIs("id", "customercard")) module.SetAttribute("enabled", "0");
  Settings().SetBonusPartnerId("PB");
  Settings().SetBonusCardId("453957");
  AddDesigned("a", Book);
  OpenBasket();
  EXPECT_FALSE(Find("edtCustomerCard").isVisible());
  LogIn("anna@example.org");
  Type("edtBonussystem", "8763621486");
  Click("btnBonussystem");
  EXPECT_TRUE(TakeTold().endsWith("wurde erfolgreich aktiviert!"));
  Settle();
  EXPECT_EQ(Basket().GetBonusSystem(), TBonusSystem({bsiPointBack, "4539578763621486"}));
}

TEST_F(Customer, CanCorrectTheCardOfHisAccount) {
  RegisterElsewhere([](TKavCustomer&) {}, "2130000000003");
  AddDesigned("a", Book);
  int transfers = 0;
  AddModule("ONLINETRANSFER", [&](const TActionParam&) {
    ++transfers;
    Controller().Back();
  });
  for (const bool isOpenedAgain : {false, true}) {
    OpenBasket();
    if (!isOpenedAgain) LogIn("anna@example.org");
    Click("chbTerms");
    Click("btnForward");
    EXPECT_TRUE(TakeTold().endsWith("\r\r- Tamborin-Nummer\r"));
    EXPECT_TRUE(Find("edtCustomerCard").isEnabled()) << isOpenedAgain;
    Click("btnAddProduct");
  }
  OpenBasket();
  Type("edtCustomerCard", "");
  Click("btnAddProduct");
  OpenBasket();
  EXPECT_TRUE(Find("edtCustomerCard").isEnabled());
  Click("chbTerms");
  Click("btnForward");
  EXPECT_EQ(transfers, 1);
}

TEST_F(Customer, ADutchPostcodeKeepsItsLettersWhereverTheShopDeliversTo) {
  Settings().SetGeoblocking(false);
  Basket().GetCustomer().GetBillingAddress().SetCountryID("NL");
  Basket().GetCustomer().GetBillingAddress().SetZip("1012 AB");
  OpenBasket();
  EXPECT_EQ(Text("edtZip"), "1012 AB");
  Find<QLineEdit>("edtZip").clear();
  QTest::keyClicks(&Find("edtZip"), "3511 LX");
  EXPECT_EQ(Text("edtZip"), "3511 LX");
  WhenShown<TfrmShoppingBasketCustomerAccountRegistration>(
      [](TfrmShoppingBasketCustomerAccountRegistration& form) {
        EXPECT_EQ(form.pnlCustomer->edtZip->text(), "3511 LX");
        QTest::keyClicks(form.pnlCustomer->edtZip, "A");
        EXPECT_EQ(form.pnlCustomer->edtZip->text(), "3511 LXA");
        form.close();
      });
  Click("btnCustomerAccountRegistration");
}

TEST_F(Customer, ADutchPostcodeIsNotCutWhereTheShopCountsSixCharacters) {
  ReplaceInResource("Countries.xml", R"(zip="0")", R"(zip="6")");
  Restart();
  SetCustomer();
  Settings().SetGeoblocking(false);
  Basket().GetCustomer().GetBillingAddress().SetCountryID("NL");
  Basket().GetCustomer().GetBillingAddress().SetZip("1012 AB");
  AddDesigned("a", Book);
  int payments = 0;
  AddModule("EXTERNALPAYMENT", [&](const TActionParam&) {
    ++payments;
    Controller().Back();
  });
  OpenBasket();
  EXPECT_EQ(Text("edtZip"), "1012 AB");
  for (const char* name : {"chbTerms", "btnForward"}) Click(name);
  EXPECT_EQ(payments, 1);
  Type("edtZip", "1012 ABC");
  Click("btnForward");
  EXPECT_TRUE(TakeTold().endsWith("\r\r- PLZ\r"));
}

TEST_F(Customer, IsToldWhenHisAccountDidNotTakeTheChanges) {
  AddDesigned("a", Book);
  int transfers = 0;
  AddModule("ONLINETRANSFER", [&](const TActionParam&) {
    ++transfers;
    Controller().Back();
  });
  Register("Ben");
  OpenBasket();
  LogIn("ben@example.org");
  for (const char* name : {"chbSaveCustomerAccount", "chbTerms"}) Click(name);
  Click("btnForward");
  Shop.Restart();  // which ends all sessions
  Click("btnForward");
  EXPECT_EQ(TakeTold(),
            "Ihre Änderungen konnten nicht im Kundenkonto gespeichert werden.\rIhre Bestellung hat sie.");
  EXPECT_EQ(transfers, 2);
}

TEST_F(Customer, OfSeveralAddressesInHisAccountTheDefaultCounts) {
  RegisterElsewhere([](TKavCustomer& account) {
    account.Addresses[1] = account.Addresses[0];
    account.Addresses[1].Firstname = "Max";
    account.Addresses[1].Salutation = sltCompany;
    account.Addresses[1].CompanyName = "Weber GmbH";
    account.Addresses[1].City = "Dresden";
    account.Addresses[1].Flags = {adfIsDefaultInvoiceAddress};
  });
  AddDesigned("a", Book);
  AddModule("ONLINETRANSFER", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  LogIn("anna@example.org");
  EXPECT_EQ(Text("edtCity"), "Dresden");
  Type("edtCity", "Leipzig");
  SaveToAccount();
  const TKavCustomer saved = Service.GetInfo();
  EXPECT_EQ(saved.Addresses[0].City + ' ' + saved.Addresses[1].City, "München Leipzig");
  EXPECT_EQ(saved.Firstname + saved.CompanyName, "Anna") << "who pays is not whose account it is";
}

TEST_F(Customer, SavingChangesTakesNothingElseFromHisAccount) {
  RegisterElsewhere([](TKavCustomer& account) { account.CompanyName = "Müller GmbH"; }, "2130000000002");
  for (TXmlNode module : Variables::xmlPortal->Root().Find("modules"))
    if (module.AttributeIs("id", "customercard")) module.SetAttribute("enabled", "0");
  AddDesigned("a", Book);
  AddModule("ONLINETRANSFER", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  LogIn("anna@example.org");
  Click("btnAddProduct");
  OpenBasket();
  Type("edtCity", "Leipzig");
  SaveToAccount();
  const TKavCustomer saved = Service.GetInfo();
  EXPECT_EQ(saved.Addresses[0].City, "Leipzig");
  EXPECT_EQ(saved.CompanyName, "Müller GmbH");
  EXPECT_EQ(saved.GetCustomerCardNumber(), "2130000000002");
}

TEST_F(Customer, AnAccountsAddressIsTakenWholeOrAskedFor) {
  RegisterElsewhere([](TKavCustomer& account) {
    account.Addresses[0].Street = "Rue du Lac 5";
    account.Addresses[0].ZipCode = "67000";
    account.Addresses[0].City = "Strasbourg";
    account.Addresses[0].Country = "FR";
  });
  OpenBasket();
  for (const QByteArray number : {"", "12/Stiege 2/14"}) {
    ReplaceInAccounts("<streetNumber>1</streetNumber>", "<streetNumber>" + number + "</streetNumber>");
    LogIn("anna@example.org");
    EXPECT_EQ(Text("edtStreet") + '|' + Text("edtStreetnumber"), "Rue du Lac 5|");
    EXPECT_TRUE(IsMarked("cbbCountry") && IsMarked("edtStreetnumber"));
    Click("btnCustomerAccountLogout");
    ReplaceInAccounts("<streetNumber>" + number + "</streetNumber>", "<streetNumber>1</streetNumber>");
  }
  Choose("cbbCountry", "Deutschland");
  LogIn("anna@example.org");
  EXPECT_FALSE(IsMarked("cbbCountry"));
  Click("btnCustomerAccountLogout");

  for (const auto& [from, to] : {std::pair<QByteArray, QByteArray>{"<zipCode>67000", "<zipCode>"},
                                 {"Strasbourg", "67200 Strasbourg"},
                                 {"<streetNumber>1", "<streetNumber>"},
                                 {"Rue du Lac 5", "Rue du Lac 5 "}})
    ReplaceInAccounts(from, to);
  LogIn("anna@example.org");
  EXPECT_EQ(Text("edtZip"), "") << "a postcode of another town";
  Type("edtStreetnumber", "5");
  Click("btnCustomerAccountLogout");
  LogIn("anna@example.org");
  EXPECT_EQ(Text("edtStreetnumber"), "5") << "it is asked for once";
}

struct TAccount : ICustomerAccount {
  bool GetLoggedIn() const override { return true; }
  bool GetHasCustomerCard() const override { return false; }
  TKavCustomer Login(const TKavLoginData&) override { return Record; }
  void Logout() override {}
  TKavCustomer RegisterNew(const TKavCustomer&) override { return Record; }
  TKavCustomer GetInfo() override { return Record; }
  void Update(const TKavCustomer& customer) override { Record = customer; }
  TKavCustomer Record;
};

TEST_F(Customer, OnlyHisOwnAddressChangesTheOwnerOfAnAccount) {
  const struct {
    const char *Owner, *Address, *Form, *Saved;  // first name, last name, company
  } cases[] = {{"Anna;Müller;Foto AG", "Anna;Müller;Foto AG", "Anna;Schmidt;Foto KG", "Anna;Schmidt;Foto KG"},
               {"Anna;Müller;", "ANNA ;MÜLLER;", "Anna;Schmidt;", "Anna;Schmidt;"},
               {"Anna;Müller;Foto AG", ";;", "Anna;Schmidt;Foto KG", "Anna;Schmidt;Foto KG"},
               {"Anna;Müller;", "Anna;Müller;Weber GmbH", "Anna;Schmidt;Weber AG", "Anna;Schmidt;"},
               {";;", "Anna;Müller;", "Anna;Müller;", "Anna;Müller;"},
               {"Anna;Müller;", "Max;Müller;", "Moritz;Müller;", "Anna;Müller;"},
               {"Anna;Müller;", "Max;Weber;Weber GmbH", "Max;Weber;Weber AG", "Anna;Müller;"}};
  const auto name = [](auto& person, const char* names) {
    const QStringList parts = QString(names).split(';');
    person.Firstname = parts[0];
    person.Lastname = parts[1];
    person.CompanyName = parts[2];
  };
  for (const auto& [owner, address, form, saved] : cases) {
    TAccount account;
    name(account.Record, owner);
    name(account.Record.Addresses.emplaceBack(), address);
    account.Record.Addresses[0].AddressType = adtBilling;
    const QStringList typed = QString(form).split(';');
    TAddress& billing = Basket().GetCustomer().GetBillingAddress();
    billing.SetTitle(typed[2].isEmpty() ? "Frau" : "Firma");
    billing.SetFirstname(typed[0]);
    billing.SetLastname(typed[1]);
    billing.SetCompany(typed[2]);
    EXPECT_TRUE(UpdateCustomerAccount(account, Basket().GetCustomer(), {}));
    const TKavCustomer& now = account.Record;
    EXPECT_EQ(now.Firstname + ';' + now.Lastname + ';' + now.CompanyName, saved) << address;
    EXPECT_EQ(now.Addresses[0].Firstname + ';' + now.Addresses[0].Lastname, typed[0] + ';' + typed[1]);
  }
}

TEST_F(Customer, AnAccountWithoutAnAddressGetsTheOneThatIsSaved) {
  TAccount account;
  EXPECT_TRUE(UpdateCustomerAccount(account, Basket().GetCustomer(), {}));
  ASSERT_EQ(account.Record.Addresses.size(), 1);
  EXPECT_EQ(account.Record.Addresses[0].AddressType, adtBilling);
  EXPECT_EQ(account.Record.Addresses[0].City, "München");
}

TEST_F(Customer, WhoseAccountNamesNoSalutationIsAskedForIt) {
  RegisterElsewhere([](TKavCustomer& account) { account.Addresses[0].Firstname = "Max"; });
  ReplaceInAccounts("<salutation>MRS</salutation>", "");
  AddDesigned("a", Book);
  OpenBasket();
  LogIn("anna@example.org");
  EXPECT_TRUE(IsMarked("cbbTitle"));
  Choose("cbbTitle", "Herr");
  Click("btnCustomerAccountLogout");
  LogIn("anna@example.org");
  EXPECT_EQ(Basket().GetCustomer().GetBillingAddress().GetTitle(), "Herr");

  Click("btnCustomerAccountLogout");
  for (const QByteArray name : {"Anna", "Max"}) ReplaceInAccounts("<firstName>" + name, "<firstName>");
  LogIn("anna@example.org");
  EXPECT_EQ(Basket().GetCustomer().GetBillingAddress().GetTitle(), "Herr") << "nor does it name a person";
}
