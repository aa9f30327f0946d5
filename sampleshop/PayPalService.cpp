#include "sampleshop/PayPalService.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>
#include <QUrlQuery>

namespace {
constexpr auto ApprovalChoices = R"(<form method="post"><button class="button">Jetzt bezahlen</button></form>
<p><a href="%1">Abbrechen und zurück zum Warenkorb</a></p>
<form method="post" style="margin-top: 16px; padding-top: 10px; border-top: 1px solid #dcd7cd">
<p class="quiet">Sie möchten sehen, was geschieht, wenn eine Zahlung scheitert?</p>
<button name="ablehnen" class="button" style="margin: 10px 0 0; background: #e9f2f0; color: #17625d">Zahlung ablehnen lassen</button>
</form>)";

void AnswerInJson(TCall& call, const QJsonObject& content, int status = 200) {
  call.Answer(QJsonDocument(content).toJson(), "application/json", status);
}

/// What concerns the token is said in the words of OAuth.
void RefuseAsPayPal(TCall& call, const TRefusal& refusal) {
  if (!refusal.Code.isEmpty() && refusal.Code.isLower())
    return AnswerInJson(call, {{"error", refusal.Code}, {"error_description", refusal.Message}},
                        refusal.Status);
  AnswerInJson(call,
               {{"name", refusal.Code.isEmpty() ? "INTERNAL_SERVICE_ERROR" : refusal.Code},
                {"message", refusal.Message},
                {"details", QJsonArray{QJsonObject{{"issue", refusal.Message}}}}},
               refusal.Status);
}

void Validate(bool holds, const char* otherwise) {
  if (!holds) throw TRefusal{400, otherwise, "VALIDATION_ERROR"};
}

qint64 HundredthsOf(const QJsonValue& amount) {
  Validate(amount.toString().contains(QRegularExpression(R"(\A-?\d{1,7}\.\d\d\z)")),
           "An amount is malformed");
  return amount.toString().remove('.').toLongLong();
}

TBill BillOfTransaction(const QJsonValue& transaction) {
  constexpr int longestName = 127;
  const QJsonValue amount = transaction["amount"];
  TBill bill;
  for (const QJsonValue item : transaction["item_list"]["items"].toArray()) {
    bill.push_back(
        {item["name"].toString(), item["quantity"].toString().toInt(), HundredthsOf(item["price"])});
    Validate(bill.back().Quantity > 0 && bill.back().Name.size() <= longestName, "An item is malformed");
    Validate(item["currency"] == "EUR" && amount["currency"] == "EUR", "The currency is not served");
  }
  const qint64 subtotal = HundredthsOf(amount["details"]["subtotal"]);
  Validate(subtotal > 0 && SumOf(bill) == subtotal &&
               subtotal + HundredthsOf(amount["details"]["tax"]) == HundredthsOf(amount["total"]),
           "The items do not add up to the total");
  return bill;
}

QJsonValue JsonBodyOf(const TCall& call) {
  const QJsonDocument body = QJsonDocument::fromJson(call.Body());
  if (!body.isObject() || call.Header("Content-Type") != "application/json")
    throw TRefusal{400, "JSON is expected", "MALFORMED_REQUEST"};
  return body.object();
}

QUrl WithQueryItems(QUrl address, std::initializer_list<std::pair<const char*, QString>> items) {
  QUrlQuery query(address);
  for (const auto& [name, value] : items) query.addQueryItem(name, value);
  address.setQuery(query);
  return address;
}
}  // namespace

TPayPalService::TPayPalService(const TShop& shop, TRoutes& routes, TPurchases& purchases)
    : TShopService(shop), FPurchases(purchases) {
  const auto locked = [this](auto handler) {
    return [this, handler](TCall& call) {
      const std::lock_guard lock(FLock);
      (this->*handler)(call);
    };
  };
  routes.Add(TRoutes::Post, "/paypal/v1/oauth2/token", locked(&TPayPalService::GiveToken), RefuseAsPayPal);
  routes.Add(TRoutes::Post, "/paypal/v1/payments/payment", locked(&TPayPalService::Create), RefuseAsPayPal);
  routes.Add(TRoutes::Post, "/paypal/v1/payments/payment/([^/]+)/execute", locked(&TPayPalService::Execute),
             RefuseAsPayPal);
  routes.Add(TRoutes::Get, "/paypal/freigabe/([^/]+)", locked(&TPayPalService::ShowApproval));
  routes.Add(TRoutes::Post, "/paypal/freigabe/([^/]+)", locked(&TPayPalService::Approve));
}

void TPayPalService::CheckToken(const TCall& call) const {
  if (call.Header("Authorization") != "Bearer " + FToken)
    throw TRefusal{401, "Unknown token", "invalid_token"};
}

TPayPalService::TPendingPayment& TPayPalService::PaymentOf(const TCall& call) {
  const auto found = FPayments.find(call.PathPart(1));
  if (found == FPayments.end()) throw TRefusal{404, "Unknown payment", "INVALID_RESOURCE_ID"};
  return found->second;
}

void TPayPalService::GiveToken(TCall& call) {
  const QString client = FShop.Portal.PaymentItem("PAYPAL", "sandboxclientid"),
                secret = FShop.Portal.PaymentItem("PAYPAL", "sandboxsharedsecret");
  if (client.isEmpty() ||
      call.Header("Authorization") != "Basic " + (client + ':' + secret).toUtf8().toBase64())
    throw TRefusal{401, "Client Authentication failed", "invalid_client"};
  if (call.Parameter("grant_type") != "client_credentials")
    throw TRefusal{400, "The grant type is not served", "unsupported_grant_type"};
  AnswerInJson(call, {{"access_token", FToken}, {"token_type", "Bearer"}});
}

void TPayPalService::Create(TCall& call) {
  CheckToken(call);
  const QJsonValue request = JsonBodyOf(call);
  Validate(request["intent"] == "authorize" && request["payer"]["payment_method"] == "paypal",
           "Only the authorization of a payer is served");
  Validate(request["transactions"].toArray().size() == 1, "One transaction is expected");
  if (const QJsonValue profile = request["experience_profile_id"];
      !profile.isUndefined() && profile != FShop.Portal.PaymentItem("PAYPAL", "sandboxprofileid"))
    throw TRefusal{400, "Unknown profile", "INVALID_EXPERIENCE_PROFILE_ID"};
  const TPendingPayment payment{BillOfTransaction(request["transactions"][0]),
                                request["redirect_urls"]["return_url"].toString(),
                                request["redirect_urls"]["cancel_url"].toString()};
  Validate(!payment.ReturnAddress.host().isEmpty() && !payment.CancelAddress.host().isEmpty(),
           "An address to return to is missing");

  const QString id = NewPaymentId("PAY-");
  FPayments.emplace(id, payment);
  const auto link = [this](const char* relation, const QString& path) {
    return QJsonObject{{"rel", relation}, {"href", FShop.Address + "/paypal/" + path}};
  };
  const QJsonArray links{link("execute", "v1/payments/payment/" + id + "/execute"),
                         link("approval_url", "freigabe/" + id)};
  AnswerInJson(call, {{"id", id}, {"state", "created"}, {"links", links}}, 201);
}

void TPayPalService::Execute(TCall& call) {
  CheckToken(call);
  TPendingPayment& payment = PaymentOf(call);
  if (payment.PayerId.isEmpty())
    throw TRefusal{400, "The payer has not approved it", "PAYMENT_NOT_APPROVED_FOR_EXECUTION"};
  if (JsonBodyOf(call)["payer_id"] != payment.PayerId)
    throw TRefusal{400, "Another payer", "INVALID_PAYER_ID"};
  if (payment.IsToBeDeclined) throw TRefusal{400, "The means of payment was declined", "INSTRUMENT_DECLINED"};
  if (std::exchange(payment.IsExecuted, true))
    throw TRefusal{400, "It is executed already", "PAYMENT_ALREADY_DONE"};

  const QString id = NewPaymentId("AUTH");
  FPurchases.Confirm("PP", id, SumOf(payment.Bill));
  const QJsonObject resource{{"authorization", QJsonObject{{"id", id}, {"state", "authorized"}}}};
  const QJsonObject transaction{{"related_resources", QJsonArray{resource}}};
  AnswerInJson(call,
               {{"id", call.PathPart(1)}, {"state", "approved"}, {"transactions", QJsonArray{transaction}}});
}

void TPayPalService::ShowApproval(TCall& call) {
  const TPendingPayment& payment = PaymentOf(call);
  const QUrl cancel = WithQueryItems(payment.CancelAddress, {{"token", call.PathPart(1)}});
  AnswerPage(call, FShop,
             PaymentPage("Zahlung freigeben", payment.Bill,
                         QString(ApprovalChoices).arg(cancel.toString(QUrl::FullyEncoded).toHtmlEscaped())));
}

void TPayPalService::Approve(TCall& call) {
  TPendingPayment& payment = PaymentOf(call);
  if (payment.PayerId.isEmpty()) payment.PayerId = NewPaymentId("PAYER");
  payment.IsToBeDeclined = call.HasParameter("ablehnen");
  call.Redirect(
      WithQueryItems(payment.ReturnAddress, {{"paymentId", call.PathPart(1)}, {"PayerID", payment.PayerId}}));
}
