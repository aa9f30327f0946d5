/*
 * Feeds TPortalXmlHelper small pieces of portal XML and compares the objects it builds from them.
 * Portal wraps a piece in the root node and joins it with settings for language "de" and portal
 * "470", which supply the answers where the XML gives none. Absent sections lead to neutral
 * results, while faulty entries inside a section raise exceptions. FLog plays no part; messages
 * that are merely logged are counted in Log.
 */
#include "foundation/config/CryptingTools.h"
#include "foundation/config/PortalXmlHelper.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

class PortalXmlHelper : public testing::Test {
 protected:
  // Both values show up in results: "470" where a delivery names no portal, and "de" as the
  // language of the customer service.
  PortalXmlHelper() {
    Settings.SetLanguageId("de");
    Settings.SetPortalId("470");
  }
  TPortalXmlHelper Portal(const QByteArray& content) const {
    return {Settings, TXmlDocument::FromBytes("<portal>" + content + "</portal>")};
  }
  TRecordingLog Log;
  TSettings Settings;
};

TEST_F(PortalXmlHelper, AnswersNeutrallyWhereNothingStands) {
  const TPortalXmlHelper portal = Portal("");
  EXPECT_EQ(portal.GetBasketSplittingType(), bgsNone);
  EXPECT_TRUE(portal.GetEnabledPortalModules().empty());
  EXPECT_TRUE(portal.GetReplaceVariables("de").empty());
  EXPECT_TRUE(portal.GetCustomerServiceInfo().isEmpty());
  // Even without a delivery node there is an answer, which carries the portal's own id.
  EXPECT_EQ(portal.GetDispatch("HOME"), TDispatchInfo({"470", "", false, false}));
  EXPECT_FALSE(portal.GetPaymentMethods().HasPaymentWithId(poInvoice));
  EXPECT_FALSE(portal.GetCustomerAccountInfo());
}

TEST_F(PortalXmlHelper, ReadsModulesSplittingAndDelivery) {
  const TPortalXmlHelper portal = Portal(R"(
    <ordersplitting enabled="true" type="VAT"/>
    <modules><module id="SHOP" enabled="1"/><module id="home" enabled="false"/><module id="voucher"/></modules>
    <deliveries><delivery id="shop" portal="471" dealer="D1" handling="true"/><delivery id="HOME"/></deliveries>)");
  EXPECT_EQ(portal.GetBasketSplittingType(), bgsVat);
  // A module must be switched on expressly: "home" says false and "voucher" says nothing, so both
  // stay out.
  EXPECT_EQ(portal.GetEnabledPortalModules(), TPortalModules({pmShop}));
  // The id is stored as "shop" and still found.
  EXPECT_EQ(portal.GetDispatch("SHOP"), TDispatchInfo({"471", "D1", true, false}));
  EXPECT_EQ(portal.GetDispatch("HOME"), TDispatchInfo({"470", "", false, false}));

  // Unlike the ids, the type is compared with its case, and without "enabled" there is no
  // splitting.
  EXPECT_EQ(Portal(R"(<ordersplitting enabled="true" type="vat"/>)").GetBasketSplittingType(), bgsNone);
  EXPECT_EQ(Portal(R"(<ordersplitting type="VAT"/>)").GetBasketSplittingType(), bgsNone);
}

TEST_F(PortalXmlHelper, TellsTheCustomerService) {
  const TPortalXmlHelper portal = Portal(R"(<variables>
    <variable id="{CustomerServiceMail}" de=" hilfe@shop.invalid "/>
    <variable id="{CUSTOMERSERVICEPHONE}" at="01"/></variables>)");
  // The ids are found in any case and the blanks around the address are cut off. The phone number
  // has a text for "at" but none for "de", so it is logged and left out.
  EXPECT_EQ(portal.GetCustomerServiceInfo(), QStringList("E-Mail: hilfe@shop.invalid"));
  EXPECT_EQ(Log.Count("Customer service phone-number is missing in Portal.xml"), 1);
  EXPECT_EQ(portal.GetReplaceVariables("at").at("{CUSTOMERSERVICEPHONE}"), "01");
  // The names of the child nodes do not matter, but an id may appear just once.
  EXPECT_THROW(Portal(R"(<variables><v id="A"/><v id="A"/></variables>)").GetReplaceVariables("de"),
               EKeyDuplicatedException);
}

TEST_F(PortalXmlHelper, ReadsThePaymentMethods) {
  // Item values of payments are stored scrambled; the umlaut shows that the way there and back
  // keeps UTF-8 intact.
  const QByteArray secret = TCryptingTools().GetEncrypt("Händler 7").toUtf8();
  // GOLD lacks "showonemptybasket", which raises for KLARNA below. Being disabled, it is passed
  // over before that is noticed.
  const TPayments payments = Portal(R"(<payments>
      <payment enabled="false" id="GOLD"/>
      <payment id="paypal" showonemptybasket="1" minbasketvalue="500"><item key="merchant" value=")" +
                                    secret + R"("/></payment>
      <payment id="INVOICE" showonemptybasket="false" maxbasketvalue="15000"/></payments>)")
                                 .GetPaymentMethods();
  ASSERT_TRUE(payments.GetPayment(poPayPal) && payments.GetPayment(poInvoice));
  EXPECT_FALSE(payments.GetPayment(poKlarna));
  EXPECT_EQ(payments.GetPayment(poPayPal)->GetItem("merchant"), "Händler 7");
  EXPECT_EQ(payments.GetPayment(poPayPal)->GetMinBasketValue(), 500);
  // -1 means that no limit was given.
  EXPECT_EQ(payments.GetPayment(poPayPal)->GetMaxBasketValue(), -1);
  EXPECT_TRUE(payments.GetPayment(poPayPal)->GetShowOnEmptyBasket());
  EXPECT_EQ(payments.GetPayment(poInvoice)->GetMaxBasketValue(), 15000);

  // Returns nothing, as these cases are about the exception alone.
  const auto read = [this](const QByteArray& entries) {
    Portal("<payments>" + entries + "</payments>").GetPaymentMethods();
  };
  EXPECT_THROW(read("<payment/>"), EReadException);
  EXPECT_THROW(read(R"(<payment id="NONE" showonemptybasket="1"/>)"), EInvalidReferenceData);
  EXPECT_THROW(read(R"(<payment id="KLARNA"/>)"), EXmlAttributeNotFound);
  EXPECT_THROW(read(R"(<payment id="KLARNA" showonemptybasket="1"><item key="a"/></payment>)"),
               EReadException);
  // "KLARNA" and "Klarna" are the same method, so the second one is a duplicate.
  EXPECT_THROW(read(R"(<p id="KLARNA" showonemptybasket="1"/><p id="Klarna" showonemptybasket="1"/>)"),
               EKeyDuplicatedException);
}

TEST_F(PortalXmlHelper, ReadsTheCustomerAccount) {
  // The address is written in plain text here, unlike the items of the payments.
  const auto account =
      Portal(R"(<customeraccount><item key="url" value="https://konto.invalid"/></customeraccount>)")
          .GetCustomerAccountInfo();
  ASSERT_TRUE(account);
  EXPECT_EQ(account->GetItem("url"), "https://konto.invalid");
  // A disabled account yields nothing, and its broken item is not looked at. Without the
  // attribute, as below, the account counts as enabled and the same item raises.
  EXPECT_FALSE(
      Portal(R"(<customeraccount enabled="false"><item/></customeraccount>)").GetCustomerAccountInfo());
  EXPECT_THROW(Portal("<customeraccount><item/></customeraccount>").GetCustomerAccountInfo(), EReadException);
}
