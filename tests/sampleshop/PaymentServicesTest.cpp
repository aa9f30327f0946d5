#include "platform/files/Folders.h"
#include "platform/net/Http.h"
#include "support/ProgramFolderFixture.h"
#include "support/TestShop.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QUrlQuery>

namespace {

/// What the stand-ins refuse. That they take what is right, the tests of the payment's window show.
class PaymentServices : public TProgramFolderFixture {
 protected:
  PaymentServices() {
    for (const QString& name : ListFiles("portal", "*.xml"))
      CopyFileTo("portal/" + name, ResourcesFolder() + name);
    Shop.emplace();
  }

  THttpAnswer Post(const QString& path, const QByteArray& body, const THttpHeaders& headers) const {
    THttpRequest request;
    request.Method = THttpMethod::Post;
    request.Address = (*Shop)->Address(path);
    request.Body = body;
    request.Headers = headers;
    return SendHttp(request);
  }
  static QString Member(const THttpAnswer& answer, const char* name) {
    return QJsonDocument::fromJson(answer.Content)[name].toString();
  }

  std::optional<TTestShop> Shop;
};

TEST_F(PaymentServices, KlarnaChecksSignatureHeadersAndMembers) {
  const QByteArray order =
      R"({"merchant_reference":{"orderid1":"1"},"purchase_country":"DE","purchase_currency":"EUR","locale":"de-de",)"
      R"("cart":{"items":[{"reference":"1","name":"Buch","quantity":1,"unit_price":1000,"tax_rate":1900}]},)"
      R"("shipping_address":{"given_name":"","family_name":"","street_name":"","street_number":"","postal_code":"",)"
      R"("city":"","country":"DE","email":""},"merchant":{"id":"470","back_to_store_uri":"","terms_uri":"",)"
      R"("checkout_uri":"","confirmation_uri":"","push_uri":"","validation_uri":""},)"
      R"("options":{"allow_separate_shipping_address":false}})";
  const auto status = [this](const QByteArray& body, THttpHeaders headers = {}) {
    const QString type = "application/vnd.klarna.checkout.aggregated-order-v2+json";
    const QByteArray digest =
        QCryptographicHash::hash(body + "beispielgeheimnis", QCryptographicHash::Sha256);
    headers.merge(THttpHeaders{{"Authorization", "Klarna " + digest.toBase64()},
                               {"Host", "127.0.0.1"},
                               {"Accept", type},
                               {"Content-Type", type}});
    return Post("/klarna/checkout/orders", body, headers).Status;
  };
  EXPECT_EQ(status(order), 201);
  for (const auto& [header, refusal] :
       {std::pair{"Authorization", 401}, {"Host", 400}, {"Accept", 406}, {"Content-Type", 415}})
    EXPECT_EQ(status(order, {{header, "an/other"}}), refusal);
  EXPECT_EQ(status(QByteArray(order).replace("470", "471")), 403);
  for (const char* piece : {"orderid1", "de-de", "tax_rate", "1000", "postal_code", "push_uri", "allow_"})
    EXPECT_EQ(status(QByteArray(order).replace(piece, "9.5")), 400) << piece;
}

TEST_F(PaymentServices, PayPalExecutesOnlyAnApprovedPaymentThatAddsUpAndOnlyOnce) {
  const auto tokenFor = [this](const QByteArray& login) {
    return Post("/paypal/v1/oauth2/token", "grant_type=client_credentials",
                {{"Authorization", "Basic " + login.toBase64()},
                 {"Content-Type", "application/x-www-form-urlencoded"}});
  };
  EXPECT_EQ(Member(tokenFor("velmora:wrong"), "error"), "invalid_client");
  const THttpHeaders json{
      {"Authorization", "Bearer " + Member(tokenFor("velmora:beispielkennwort"), "access_token")},
      {"Content-Type", "application/json"}};
  const QByteArray payment =
      R"({"intent":"authorize","payer":{"payment_method":"paypal"},"transactions":[{"amount":{"total":"5.00",)"
      R"("currency":"EUR","details":{"subtotal":"5.00","tax":"0.00"}},"item_list":{"items":[{"name":"Buch",)"
      R"("price":"2.50","currency":"EUR","quantity":"2"}]}}],"redirect_urls":{"return_url":"ftp://in/","cancel_url":"ftp://out/"}})";
  const QString payments = "/paypal/v1/payments/payment";
  EXPECT_EQ(Member(Post(payments, payment, {{"Authorization", "Bearer other"}}), "error"), "invalid_token");
  EXPECT_EQ(Member(Post(payments, QByteArray(payment).replace("2.50", "2.49"), json), "name"),
            "VALIDATION_ERROR");

  const QString id = Member(Post(payments, payment, json), "id");
  const auto execute = [&](const QString& payer) {
    const THttpAnswer answer =
        Post(payments + '/' + id + "/execute", R"({"payer_id":")" + payer.toUtf8() + "\"}", json);
    return Member(answer, "name") + Member(answer, "state");
  };
  EXPECT_EQ(execute(""), "PAYMENT_NOT_APPROVED_FOR_EXECUTION");
  const QUrl back(Post("/paypal/freigabe/" + id, "x", {}).Header("Location"));
  const QString payer = QUrlQuery(back).queryItemValue("PayerID");
  EXPECT_EQ(execute("another"), "INVALID_PAYER_ID");
  EXPECT_EQ(execute(payer), "approved");
  EXPECT_EQ(execute(payer), "PAYMENT_ALREADY_DONE");
  EXPECT_EQ((*Shop)->Purchases().Confirmed().size(), 1);
}

}  // namespace
