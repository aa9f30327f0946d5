#include "basket/account/CustomerAccount.h"
#include "basket/customer/AddressFields.h"
#include "basket/customer/CheckBoxLabel.h"
#include "basket/customer/DeliveryAddressDialog.h"
#include "basket/customer/FormControls.h"
#include "basket/customer/LoginDialog.h"
#include "basket/customer/PhoneFields.h"
#include "basket/customer/RegistrationPresenter.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/HtmlLabel.h"
#include "shell/skin/Skin.h"
#include "support/BasketProgram.h"
#include "support/KeptMessages.h"
#include "support/Shots.h"
#include "support/TestShop.h"
#include "support/WhenShown.h"

#include <gtest/gtest.h>

#include <QCheckBox>
#include <QTest>

namespace {

using TLoginForm = TfrmShoppingBasketCustomerAccountLogin;
using TRegistrationForm = TfrmShoppingBasketCustomerAccountRegistration;

QString MarkedIn(const QWidget& window) {
  QStringList names;
  for (const QWidget* each : window.findChildren<QWidget*>())
    if (FormControls::IsMarked(*each)) names << each->objectName();
  return names.join(' ');
}

void ChooseAsUser(TChoiceBox& list, const QString& id) {
  list.Choose(id);
  emit list.activated(list.currentIndex());
}

void Leave(QWidget& field) {
  QFocusEvent event(QEvent::FocusOut, Qt::TabFocusReason);
  QApplication::sendEvent(&field, &event);
}

class CustomerDialogs : public testing::Test {
 protected:
  CustomerDialogs() {
    LoadSkin("portal/KeyAccount/Skin.qss");
    Program.Restart();
    Program.SetCustomer();
    Customer.Assign(Program.Basket().GetCustomer());
    Account = std::make_shared<TCustomerAccount>(Program.Settings().GetProxySettings(), "470");
  }

  TCustomerAccountCallResult Login(const QString& email) {
    TCustomerAccountLoginPresenter presenter(&Owner, Program.NewModel(), Account);
    presenter.Init(email, MainApp.GetUIServices());
    return presenter.Execute();
  }
  TCustomerAccountCallResult Register(bool withCard = true) {
    TCustomerAccountRegistrationPresenter presenter(&Owner, Program.NewModel(), Account);
    presenter.Init(Customer, withCard, "", MainApp.GetUIServices());
    return presenter.Execute();
  }
  static void Send(TRegistrationForm& form, const QString& password, const QString& repetition) {
    form.edtPassword->setText(password);
    form.edtPasswordRepeat->setText(repetition);
    form.btnRegister->click();
  }

  TBasketProgram Program;
  TTestShop Shop;
  TKeptMessages Messages;
  QWidget Owner;
  TCustomer Customer;
  std::shared_ptr<ICustomerAccount> Account;
};

TEST_F(CustomerDialogs, RegistrationMarksAllThatIsWrongAndThenMakesTheAccount) {
  Customer.GetBillingAddress().SetTitle("");
  Customer.GetBillingAddress().SetCountryID("XX");
  Customer.GetBillingAddress().SetZip("SW1A 1AA");
  Customer.SetEmail("anna");
  WhenShown<TRegistrationForm>([&](TRegistrationForm& form) {
    TAddressFields& fields = *form.pnlCustomer;
    EXPECT_EQ(fields.edtZip->text(), "SW1A 1AA");
    QTest::keyClicks(form.edtCustomerCard, "21x3");
    Send(form, "abc", "abd");
    EXPECT_EQ(MarkedIn(form), "cbbTitle cbbCountry edtEmail edtCustomerCard");
    EXPECT_TRUE(form.lblPasswordWrong->text().contains("stimmen nicht überein"));
    SaveShot(form, "registration-wrong");
    Send(form, "abc", "abc");
    EXPECT_EQ(form.lblPasswordWrong->text(), "Das Passwort muss mindestens 6 Zeichen lang sein.");
    Send(form, "geheim", "");
    EXPECT_TRUE(form.lblPasswordWrong->isHidden());

    ChooseAsUser(*fields.cbbTitle, "Firma");
    ChooseAsUser(*fields.cbbCountry, "AT");
    EXPECT_EQ(fields.edtZip->text(), "SW1A");
    fields.edtZip->setText("1010");
    fields.edtEmail->setText(" anna@example.org ");
    form.edtCustomerCard->setText("2130000000002");
    Leave(*fields.edtCity);
    EXPECT_EQ(MarkedIn(form), "edtCompany edtEmail edtPasswordRepeat edtCustomerCard");
    Leave(*fields.edtEmail);
    EXPECT_EQ(MarkedIn(form), "edtCompany edtPasswordRepeat");
    fields.edtCompany->setText("Müller & Söhne");
    QTest::keyClicks(fields.Phone->edtPhoneAreaCode, "1");
    QTest::keyClicks(fields.Phone->edtPhoneExtension, "23-45");
    SaveShot(form, "registration");
    Send(form, "geheim", "geheim");
  });
  const TCustomerAccountCallResult result = Register();
  ASSERT_TRUE(result.GetSuccess());
  EXPECT_TRUE(Account->GetLoggedIn());
  EXPECT_EQ(result.GetCustomerCardId(), "2130000000002");
  EXPECT_EQ(result.GetCustomer()->GetBillingAddress().GetCompany(), "Müller & Söhne");
  EXPECT_EQ(result.GetCustomer()->GetBillingAddress().GetCountryID(), "AT");
  EXPECT_EQ(result.GetCustomer()->GetPhone(), "+43/1/2345");
  EXPECT_EQ(Messages.Take(), QStringList());
}

TEST_F(CustomerDialogs, RegistrationStaysOpenWhenTheShopSaysNoOrNothing) {
  WhenShown<TRegistrationForm>([](TRegistrationForm& form) { Send(form, "geheim", "geheim"); });
  ASSERT_TRUE(Register().GetSuccess());
  WhenShown<TRegistrationForm>([&](TRegistrationForm& form) {
    EXPECT_FALSE(form.edtCustomerCard->isVisible());
    Send(form, "anders", "anders");
    EXPECT_TRUE(Messages.Take().value(0).startsWith("Es existiert bereits ein Kundenkonto"));
    Shop.Stop();
    form.btnRegister->click();
    EXPECT_TRUE(Messages.Take().value(0).endsWith("Ihre Internetverbindung."));
    EXPECT_EQ(form.edtPassword->text(), "anders");
    form.sSpeedButton1->click();
  });
  EXPECT_FALSE(Register(false).GetSuccess());
}

TEST_F(CustomerDialogs, LoginAsksUntilThePasswordIsRight) {
  TKavCustomer anna = TKavCustomer::FromCustomer(Customer, std::nullopt);
  anna.Password = "      ";
  Account->RegisterNew(anna);
  Account->Logout();
  WhenShown<TLoginForm>([&](TLoginForm& form) {
    EXPECT_TRUE(form.lblForgotPassword->Html().contains(Shop->Address("/passwort-vergessen")));
    SaveShot(form, "login");
    form.btnLogin->click();
    EXPECT_EQ(MarkedIn(form), "edtEmail edtPassword");
    EXPECT_EQ(form.focusWidget(), form.edtEmail);
    form.edtEmail->setText("anna@example.org");
    form.edtPassword->setText("falsch");
    form.btnLogin->click();
    EXPECT_EQ(MarkedIn(form), "");
    EXPECT_TRUE(form.lblLoginFailed->isVisible());
    SaveShot(form, "login-failed");
    form.edtPassword->setText(anna.Password);
    QTest::keyClick(form.edtPassword, Qt::Key_Return);
  });
  const TCustomerAccountCallResult result = Login("");
  ASSERT_TRUE(result.GetSuccess());
  EXPECT_EQ(result.GetCustomer()->GetBillingAddress().GetCity(), "München");

  Shop.Stop();
  WhenShown<TLoginForm>([&](TLoginForm& form) {
    form.edtPassword->setText("x");
    form.btnLogin->click();
    EXPECT_TRUE(Messages.Take().value(0).endsWith("Ihre Internetverbindung."));
    form.close();
  });
  EXPECT_FALSE(Login("anna@example.org").GetSuccess());
  EXPECT_FALSE(Account->GetLoggedIn());
}

TEST_F(CustomerDialogs, ADeliveryAddressLiesInGermany) {
  Customer.GetBillingAddress().SetCountryID("AT");
  Customer.SetDeliveryAddress(Customer.GetBillingAddress());
  Customer.GetDeliveryAddress().SetTitle("");
  Customer.GetDeliveryAddress().SetZip("803311");
  Customer.GetDeliveryAddress().SetStreet(" ");
  Program.Basket().SetCustomer(Customer);
  TDeliveryAddressPresenter presenter(&Owner, Program.NewModel());
  WhenShown([](TForm& form) { QTest::keyClick(&form, Qt::Key_Escape); });
  EXPECT_FALSE(presenter.Execute());

  WhenShown<TfrmShoppingBasketDeliveryAddress>([](TfrmShoppingBasketDeliveryAddress& form) {
    EXPECT_EQ(form.lblInfo->property("skin"), "FORMERROR");
    form.btnActive->click();
    EXPECT_EQ(MarkedIn(form), "cbbTitle edtStreet");
    SaveShot(form, "delivery-address");
    ChooseAsUser(*form.Fields->cbbTitle, "Herr");
    form.Fields->edtStreet->setText(" Am Hafen ");
    form.btnActive->click();
  });
  const auto address = presenter.Execute();
  ASSERT_TRUE(address);
  EXPECT_EQ(address->GetStreet() + address->GetZip() + address->GetCountryID(), "Am Hafen80331DE");
  EXPECT_EQ(Program.Basket().GetCustomer().GetDeliveryAddress().GetStreet(), " ");
}

TEST_F(CustomerDialogs, BillingFieldsFollowTheCountry) {
  TForm window;
  auto& fields = *new TAddressFields(TAddressFields::Billing, &window);
  fields.setGeometry(10, 10, 700, 146);
  fields.Initialize(*Program.Data().GetCountries(), Program.Settings());
  fields.SetCustomer(Customer);
  window.show();
  SaveShot(window, "billing-fields");
  ChooseAsUser(*fields.cbbCountry, "NL");
  QTest::keyClicks(fields.edtZip, " AB");
  EXPECT_EQ(fields.edtZip->text().size(), 8);
  ChooseAsUser(*fields.cbbCountry, "DE");
  EXPECT_EQ(fields.edtZip->text(), "");
  for (const auto& [country, typed, taken] :
       {std::tuple("AT", "A-1090", "1090"), {"DE", "D-80331", "80331"}, {"NL", "1011 AB", "1011 AB"}}) {
    ChooseAsUser(*fields.cbbCountry, country);
    fields.edtZip->clear();
    QTest::keyClicks(fields.edtZip, typed);
    EXPECT_EQ(fields.edtZip->text(), taken);
  }
  ChooseAsUser(*fields.cbbCountry, "DE");
  for (const char* title : {"Firma", "Herr"}) {
    ChooseAsUser(*fields.cbbTitle, title);
    fields.edtCompany->setText("Müller & Söhne");
    TAddress address;
    fields.GetAddress(address);
    EXPECT_EQ(address.GetCompany().isEmpty(), title == QLatin1String("Herr"));
  }
  fields.SetPhone("+49/0089/0123");
  EXPECT_EQ(fields.GetPhone(), "+49/89/0123");
  fields.SetPhone("+49/00/123");
  EXPECT_EQ(fields.GetPhone(), "");
  fields.SetPhone("+49/89/1234567-890");
  EXPECT_EQ(fields.GetPhone(), "+49/89/1234567-890");
  fields.Phone->edtPhoneAreaCode->selectAll();
  QTest::keyClicks(fields.Phone->edtPhoneAreaCode, "911");
  EXPECT_EQ(fields.GetPhone(), "+49/911/1234567-890");

  const TCountries one({{.Enabled = true,
                         .ZipLength = 5,
                         .Name = "Deutschland",
                         .ID = "DE",
                         .Code = "+49",
                         .AllowedDeliveries = {}}});
  Program.Settings().SetShowCustomerAreaCodeField(false);
  fields.Initialize(one, Program.Settings());
  fields.SetPhone("+49/089123");
  EXPECT_EQ(fields.GetPhone(), "+49/89123");
  fields.SetPhone("0911/123456");
  EXPECT_EQ(fields.GetPhone(), "0911/123456");
  QTest::keyClick(fields.Phone->edtPhoneExtension, Qt::Key_Backspace);
  EXPECT_EQ(fields.GetPhone(), "");
  QTest::keyClicks(fields.Phone->edtPhoneExtension, "08031 1234567");
  EXPECT_EQ(fields.GetPhone(), "+49/80311234567");
  fields.SetCountryId("XX");
  EXPECT_EQ(fields.GetCountryId(), "XX");
  EXPECT_TRUE(fields.cbbCountry->isVisible() && !fields.cbbCountry->HasChoice());
  fields.SetCountryId("DE");
  EXPECT_TRUE(fields.edtCountry->isVisible() && !fields.cbbCountry->isVisible());
}

TEST(CheckBoxLabel, ChecksTheBoxBesideItsLinksAlone) {
  QCheckBox box;
  TCheckBoxLabel label(box);
  label.SetHtml("<a href=\"TERMS\">Geschäftsbedingungen</a> akzeptiert");
  label.resize(400, 20);
  QStringList links;
  QObject::connect(&label, &THtmlLabel::LinkActivated, [&](const QString& link) { links << link; });
  const QPoint link(10, 8), beside(390, 8);
  QTest::mouseClick(&label, Qt::LeftButton, {}, link);
  QTest::mouseDClick(&label, Qt::LeftButton, {}, link);
  QTest::mouseRelease(&label, Qt::LeftButton, {}, link);
  EXPECT_EQ(links, QStringList("TERMS"));
  EXPECT_FALSE(box.isChecked());
  QTest::mouseClick(&label, Qt::LeftButton, {}, beside);
  EXPECT_TRUE(box.isChecked());
}

}  // namespace
