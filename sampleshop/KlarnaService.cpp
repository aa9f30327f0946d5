#include "sampleshop/KlarnaService.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>

namespace {
constexpr char CheckoutMediaType[] = "application/vnd.klarna.checkout.aggregated-order-v2+json";

constexpr auto CheckoutScript = R"({
  const frame = document.createElement('iframe');
  frame.src = document.currentScript.dataset.page;
  frame.title = 'Kasse';
  frame.style = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0';
  document.getElementById('checkout').append(frame);
})";

constexpr auto CheckoutChoices =
    R"(<p class="quiet">Die Rechnung geht an</p><p style="margin: 0 0 16px">%1</p>
<form method="post" action="%2/kaufen" target="_top"><button class="button">Jetzt kaufen</button></form>
<p><a href="%3" target="_blank">AGB lesen</a></p>
<p><a href="%4">Kasse neu laden</a></p>
<p><a href="%5" target="_top">Zurück zum Laden</a></p>)";

constexpr auto PurchaseConfirmation = R"(<style>
header { display: none; }
main { display: flex; flex-direction: column; justify-content: center; text-align: center; }
</style>
<p class="lead">Ihre Probezahlung über <b>%1</b> ist bestätigt.</p>
<p class="quiet">Bitte lassen Sie das Programm geöffnet, bis Sie Ihre Auftragsnummer sehen.</p>)";

void RefuseAsKlarna(TCall& call, const TRefusal& refusal) {
  const QJsonObject error{{"http_status_code", refusal.Status}, {"internal_message", refusal.Message}};
  call.Answer(QJsonDocument(error).toJson(), "application/vnd.klarna.error-v1+json", refusal.Status);
}

void CheckTexts(const QJsonValue& object, std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (!object[name].isString()) throw TRefusal{400, QString("The text %1 is missing").arg(name)};
}

qint64 WholeNumber(const QJsonValue& item, const char* name) {
  if (item[name].toInt(0) != item[name].toInt(1))
    throw TRefusal{400, QString("%1 is no whole number").arg(name)};
  return item[name].toInt();
}

TBill BillOfCart(const QJsonValue& cart) {
  TBill bill;
  for (const QJsonValue item : cart["items"].toArray()) {
    CheckTexts(item, {"reference", "name"});
    bill.push_back({item["name"].toString(), WholeNumber(item, "quantity"), WholeNumber(item, "unit_price")});
    if (WholeNumber(item, "tax_rate") < 0 || bill.back().Quantity < 1)
      throw TRefusal{400, "An item is impossible"};
  }
  if (SumOf(bill) <= 0) throw TRefusal{400, "There is nothing to pay"};
  return bill;
}

void CheckCheckoutOrder(const QJsonValue& order) {
  CheckTexts(order["merchant_reference"], {"orderid1"});
  CheckTexts(order["shipping_address"], {"given_name", "family_name", "street_name", "street_number",
                                         "postal_code", "city", "country", "email"});
  CheckTexts(order["merchant"], {"id", "back_to_store_uri", "terms_uri", "checkout_uri", "confirmation_uri",
                                 "push_uri", "validation_uri"});
  const QString market = order["purchase_country"].toString() + ' ' + order["purchase_currency"].toString() +
                         ' ' + order["locale"].toString();
  if (market != "DE EUR de-de" && market != "AT EUR de-at") throw TRefusal{400, "The country is not served"};
  if (!order["options"]["allow_separate_shipping_address"].isBool())
    throw TRefusal{400, "The options are missing"};
}
}  // namespace

TKlarnaService::TKlarnaService(const TShop& shop, TRoutes& routes, TPurchases& purchases)
    : TShopService(shop), FPurchases(purchases) {
  const auto locked = [this](auto handler) {
    return [this, handler](TCall& call) {
      const std::lock_guard lock(FLock);
      (this->*handler)(call);
    };
  };
  routes.Add(TRoutes::Post, "/klarna/checkout/orders", locked(&TKlarnaService::Create), RefuseAsKlarna);
  routes.Add(TRoutes::Get, "/klarna/checkout/orders/(\\w+)", locked(&TKlarnaService::Fetch), RefuseAsKlarna);
  routes.Add(TRoutes::Post, "/klarna/checkout/orders/(\\w+)", locked(&TKlarnaService::Update),
             RefuseAsKlarna);
  routes.Add(TRoutes::Get, "/klarna/kasse/(\\w+)", locked(&TKlarnaService::ShowCheckout));
  routes.Add(TRoutes::Post, "/klarna/kasse/(\\w+)/kaufen", locked(&TKlarnaService::Buy));
  routes.Add(TRoutes::Get, "/klarna/kasse\\.js",
             [](TCall& call) { call.Answer(CheckoutScript, "text/javascript"); });
  routes.Add(TRoutes::Get, "/klarna/bestaetigung", [this](TCall& call) {
    AnswerPage(call, FShop,
               {"Einen Augenblick", R"(<p class="lead">Ihr Kauf wird abgeschlossen.</p>)", false});
  });
}

void TKlarnaService::CheckCall(const TCall& call) const {
  const QByteArray secret = FShop.Portal.PaymentItem("KLARNA", "testdrivesharedsecret").toUtf8();
  const QByteArray digest = QCryptographicHash::hash(call.Body() + secret, QCryptographicHash::Sha256);
  if (secret.isEmpty() || call.Header("Authorization") != "Klarna " + digest.toBase64())
    throw TRefusal{401, "The signature is wrong"};
  if (call.Header("Host") != FShop.Portal.PaymentItem("KLARNA", "testdrivehost"))
    throw TRefusal{400, "Unknown host"};
  if (call.Header("Accept") != CheckoutMediaType) throw TRefusal{406, "The media type is not accepted"};
  if (!call.Body().isEmpty() && call.Header("Content-Type") != CheckoutMediaType)
    throw TRefusal{415, "Unknown media type"};
}

TKlarnaService::TOrder& TKlarnaService::OrderOf(const TCall& call) {
  const auto found = FOrders.find(call.PathPart(1));
  if (found == FOrders.end()) throw TRefusal{404, "Unknown order"};
  return found->second;
}

void TKlarnaService::Create(TCall& call) {
  CheckCall(call);
  const QJsonObject document = QJsonDocument::fromJson(call.Body()).object();
  CheckCheckoutOrder(document);
  if (document["merchant"]["id"] != FShop.Portal.PaymentItem("KLARNA", "testdrivemerchantid"))
    throw TRefusal{403, "Unknown merchant"};
  const QString id = NewPaymentId("KL");
  FOrders.emplace(id, TOrder{document, BillOfCart(document["cart"])});
  call.SetHeader("Location", FShop.Address + "/klarna/checkout/orders/" + id);
  call.Answer({}, CheckoutMediaType, 201);
}

void TKlarnaService::Fetch(TCall& call) {
  CheckCall(call);
  const TOrder& order = OrderOf(call);
  const QString id = call.PathPart(1);
  const QString snippet =
      QString(
          R"(<div id="checkout"></div><script src="%1/klarna/kasse.js" data-page="%1/klarna/kasse/%2"></script>)")
          .arg(FShop.Address, id);
  QJsonObject answer = order.Document;
  answer["id"] = id;
  answer["status"] = order.IsBought ? "checkout_complete" : "checkout_incomplete";
  answer["gui"] = QJsonObject{{"snippet", snippet}};
  call.Answer(QJsonDocument(answer).toJson(), CheckoutMediaType);
}

void TKlarnaService::Update(TCall& call) {
  CheckCall(call);
  const QJsonValue reference = QJsonDocument::fromJson(call.Body())["merchant_reference"];
  if (!reference.isObject()) throw TRefusal{400, "Only the merchant's reference can be changed"};
  OrderOf(call).Document["merchant_reference"] = reference;
  Fetch(call);
}

void TKlarnaService::ShowCheckout(TCall& call) {
  const TOrder& order = OrderOf(call);
  if (order.IsBought)
    return AnswerPage(call, FShop,
                      {"Ihre Bestellung ist unterwegs",
                       QString(PurchaseConfirmation).arg(Euros(SumOf(order.Bill))), false});
  const auto of = [&](const char* object, const char* name) {
    return order.Document[object][name].toString().toHtmlEscaped();
  };
  const auto address = [&](const char* first, const char* second) {
    return of("shipping_address", first) + ' ' + of("shipping_address", second);
  };
  const QString customer = address("given_name", "family_name") + "<br>" +
                           address("street_name", "street_number") + "<br>" + address("postal_code", "city");
  const QString choices = QString(CheckoutChoices)
                              .arg(customer, call.Path(), of("merchant", "terms_uri"),
                                   of("merchant", "checkout_uri"), of("merchant", "back_to_store_uri"));
  AnswerPage(call, FShop, PaymentPage("Kasse", order.Bill, choices));
}

void TKlarnaService::Buy(TCall& call) {
  TOrder& order = OrderOf(call);
  if (!std::exchange(order.IsBought, true)) FPurchases.Confirm("KL", call.PathPart(1), SumOf(order.Bill));
  call.Redirect(QUrl(std::as_const(order.Document)["merchant"]["confirmation_uri"].toString()));
}
