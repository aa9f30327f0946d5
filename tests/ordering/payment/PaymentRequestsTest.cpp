#include "foundation/config/Payments.h"
#include "ordering/generation/Invoice.h"
#include "ordering/payment/KlarnaManager.h"
#include "ordering/payment/PayPalRequestBuilder.h"
#include "support/BasketProgram.h"

#include <gtest/gtest.h>

#include <QRegularExpression>

namespace {

class PaymentRequests : public testing::Test, protected TBasketProgram {
 protected:
  PaymentRequests() {
    SetCustomer();
    Basket().SetDelivery(doHome);
    AddDesigned("a", "ALB000020", 3, {{"BOX000002", 2}});
  }

  static void AddVoucher() {
    TVoucherInfo voucher;
    voucher.Active = true;
    voucher.Foreignid = "GS-5";
    voucher.Description = "Ein\r\"Gutschein\"";
    Basket().SetVoucher(voucher);
    Price();
    Basket().SetVoucherValue({"VoucherCodeValid", "", -5, 700});
  }
  static QString KlarnaRequest() {
    const TKlarnaRequestBuilder builder({"7", "secret", "url", "host", "done", "push", "check"});
    return QString(builder.GetCheckoutRequest(Basket()))
        .replace(QRegularExpression("[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}"), "GUID");
  }
  static std::vector<TPurchaseItem> Items() { return PurchaseItemsOf(Basket()); }
};

TEST_F(PaymentRequests, KlarnaIsToldTheBasketAndTheCustomerInItsOrder) {
  AddPrints("p", {{"PHO000002", 2}, {"PHO000003", 1}}, 4);
  AddVoucher();
  EXPECT_EQ(
      KlarnaRequest().toStdString(),
      R"({"merchant_reference":{"orderid1":"GUID"},"purchase_country":"DE","purchase_currency":"EUR",)"
      R"("locale":"de-de","cart":{"items":[)"
      R"({"reference":"FB-A4-24-MAT","name":"Fotobuch | A4 hoch | Umfang 24 Seiten | Papier matt",)"
      R"("quantity":3,"unit_price":3495,"tax_rate":1900},)"
      R"({"reference":"BX-LE","name":"Geschenkbox Leinen in Petrol",)"
      R"("quantity":2,"unit_price":1295,"tax_rate":1900},)"
      R"({"reference":"FA-10-M","name":"Fotoabzüge | matt | 2x 10 x 15 cm, 1x 13 x 18 cm",)"
      R"("quantity":1,"unit_price":77,"tax_rate":1900},)"
      R"({"reference":"999998","name":"Versandkosten","quantity":1,"unit_price":495,"tax_rate":1900},)"
      R"({"reference":"GS-5","name":"Ein \"Gutschein\"","quantity":1,"unit_price":-5,"tax_rate":700}]},)"
      R"("shipping_address":{"title":"Frau","given_name":"Anna","family_name":"Müller",)"
      R"("street_name":"Hauptstraße","street_number":"1","postal_code":"80331","city":"München",)"
      R"("country":"DE","email":"anna@example.org"},)"
      R"("merchant":{"id":"7","back_to_store_uri":"http://back-to-store.invalid/",)"
      R"("terms_uri":"http://terms.invalid/","checkout_uri":"https://checkout.invalid/",)"
      R"("confirmation_uri":"done","push_uri":"push","validation_uri":"check"},)"
      R"("options":{"allow_separate_shipping_address":false}})");

  TAddress& address = Basket().GetCustomer().GetBillingAddress();
  address.SetCountryID("AT");
  Basket().GetCustomer().SetMobile("0171");
  for (const char* piece : {R"("purchase_country":"AT","purchase_currency":"EUR","locale":"de-at")",
                            R"({"title":"Frau")", R"("email":"anna@example.org","phone":"0171"})"})
    EXPECT_TRUE(KlarnaRequest().contains(piece)) << piece;
  address.SetCountryID("de");
  EXPECT_TRUE(KlarnaRequest().contains(R"("purchase_country":"DE")") && !KlarnaRequest().contains("title"));
  address.SetCountryID("DE");
  address.SetTitle("Firma");
  EXPECT_FALSE(KlarnaRequest().contains("title"));
  address.SetCountryID("CH");
  EXPECT_THROW(KlarnaRequest(), EKlarnaRequestBuilderError);
}

TEST_F(PaymentRequests, PayPalIsToldTheSameItemsInTexts) {
  AddVoucher();
  TPayPalConfig config{"id", "secret", "back", "away", ppmSandbox, "XP", {}};
  EXPECT_EQ(GetPayPalPaymentRequest(config, Items()).toStdString(),
            R"({"intent":"authorize","experience_profile_id":"XP","payer":{"payment_method":"paypal"},)"
            R"("transactions":[{"amount":{"total":"135.65","currency":"EUR",)"
            R"("details":{"subtotal":"135.65","tax":"0.00"}},"item_list":{"items":[)"
            R"({"name":"Fotobuch | A4 hoch | Umfang 24 Seiten | Papier matt",)"
            R"("price":"34.95","currency":"EUR","quantity":"3"},)"
            R"({"name":"Geschenkbox\rLeinen in Petrol","price":"12.95","currency":"EUR","quantity":"2"},)"
            R"({"name":"Versandkosten","price":"4.95","currency":"EUR","quantity":"1"},)"
            R"({"name":"Ein\r\"Gutschein\"","price":"-0.05","currency":"EUR","quantity":"1"}]}}],)"
            R"("redirect_urls":{"return_url":"back","cancel_url":"away"}})");

  config.WebProfileId.clear();
  const QString start(126, 'x');
  const QString request =
      GetPayPalPaymentRequest(config, {{"", start + "yz", 1, 100}, {"", start + "😀", 1, 100}});
  EXPECT_FALSE(request.contains("experience_profile_id"));
  EXPECT_TRUE(request.contains('"' + start + "y\"") && request.contains('"' + start + '"'));
}

TEST_F(PaymentRequests, WhatIsPaidIsWhatAllOrdersChargeTogether) {
  AddDesigned("c", "LIN000001", 2);
  AddPrints("p", {{"PHO000002", 120}, {"PHO000003", 1}, {"PHO000002", 3}}, 4);
  for (const TDeliveryOption delivery : {doHome, doShop}) {
    Basket().SetDelivery(delivery);
    Price();
    ASSERT_EQ(Basket().GetSplitGroupsCount(), 3);
    int paid = 0, charged = 0;
    for (const TPurchaseItem& item : Items()) paid += item.Quantity * item.UnitPrice;
    for (int index = 0; index < 3; ++index) charged += InvoiceOf(Basket(), index, {}).Total;
    EXPECT_EQ(paid, charged);
    ASSERT_EQ(Items().size(), 5u);
    EXPECT_EQ(Items()[4].Name, delivery == doHome ? "Versandkosten" : "Versandgebühr");
    EXPECT_TRUE(Items()[3].Name.contains(" | 123x ")) << qPrintable(Items()[3].Name);
  }
  EXPECT_THROW(KlarnaRequest(), EKlarnaRequestBuilderError);
}

TEST_F(PaymentRequests, WhatIsPaidIsTheTotalWhateverThePortalNames) {
  ReplaceInResource("Specifications.xml", R"(<price currency="EUR" value="0"/>)",
                    R"(<price currency="EUR" value="100"/>)");
  Restart();
  SetCustomer();
  Basket().SetDelivery(doHome);
  AddDesigned("a", "ALB000020");
  Price();
  for (const char* flag : {"0", "1"}) {
    for (TXmlNode delivery : Variables::xmlPortal->Root().Child("deliveries"))
      for (const char* name : {"delivery", "handling"}) delivery.SetAttribute(name, flag);
    int paid = 0;
    for (const TPurchaseItem& item : Items()) paid += item.Quantity * item.UnitPrice;
    EXPECT_EQ(paid, Basket().GetTotalGross()) << flag;
  }
}

TEST(PaymentSettings, AModeThatIsNotKnownIsLive) {
  std::map<QString, QString> items{{"callbackuri", ""}, {"canceluri", ""}};
  for (const QString mode : {"live", "testdrive", "sandbox"})
    for (const char* key : {"merchantid", "sharedsecret", "host", "confirmationuri", "pushuri",
                            "validationuri", "clientid", "profileid"})
      items[mode + key] = mode;
  const auto entry = [&](const char* mode) {
    items["mode"] = mode;
    return TPayment(poKlarna, {}, items);
  };
  EXPECT_EQ(GetPayPalConfig(entry("sandbox")).Url, "https://api-m.sandbox.paypal.com");
  EXPECT_EQ(GetPayPalConfig(entry("Sandbox")).Url, "https://api-m.paypal.com");
  EXPECT_THROW(GetKlarnaConfig(entry("Testdrive")), EKeyNotFoundException);
  items["liveurl"] = "here";
  EXPECT_EQ(GetPayPalConfig(entry("Sandbox")).Url, "here");
  EXPECT_EQ(GetKlarnaConfig(entry("Testdrive")).SharedSecret, "live");
}

TEST(KlarnaSignature, IsTheDigestOfBodyAndSecret) {
  EXPECT_EQ(CreateAuthenticationHeaderValue("ab", "c"),
            "Klarna ungWv48Bz+pBQUDeXa4iI7ADYaOWF3qctBD/YfIAFa0=");
}

}  // namespace
