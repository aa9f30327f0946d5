#include "ordering/payment/PayPalExchange.h"

#include "foundation/net/OrderedJson.h"
#include "ordering/payment/PayPalRequestBuilder.h"
#include "platform/net/Address.h"
#include "platform/text/Format.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrlQuery>

#include <algorithm>

namespace {

/// As PayPal has always known this program.
constexpr char PayPalAgent[] = "Mozilla/5.001 (windows; U; NT4.0; en-US; rv:1.0) Gecko/25250101";
QString QueryValue(const QUrl& address, const QString& name) {
  return QUrlQuery(address).queryItemValue(name, QUrl::FullyDecoded);
}

/// PayPal adds query items of its own.
bool FitsSetting(const QUrl& address, const QString& setting) {
  const QUrl wanted(setting);
  const auto path = [](const QUrl& url) { return url.path().isEmpty() ? "/" : url.path(); };
  const auto given = QUrlQuery(address).queryItems(QUrl::FullyDecoded);
  return IsSameServer(address.toString(), setting) && path(address) == path(wanted) &&
         std::ranges::all_of(QUrlQuery(wanted).queryItems(QUrl::FullyDecoded),
                             [&](const auto& item) { return given.contains(item); });
}

[[noreturn]] void RaiseUnreadable(const QString& lacking) {
  Raise(EPayPalFailure({ppeUnknown, "The answer of PayPal names no " + lacking}));
}

QString RequiredText(const QJsonValue& value, const QString& what) {
  if (value.toString().isEmpty()) RaiseUnreadable(what);
  return value.toString();
}
}  // namespace

TPayPalExchange::TPayPalExchange(const TPayPalConfig& config, const TProxySettings& proxySettings,
                                 TNetProgressHandler onProgress)
    : FConfig(config), FConnection(proxySettings, std::move(onProgress)) {
  FConnection.SetBaseUrl(config.Url);
  FConnection.SetAccept(RestContentTypeToStr(rctJson));
}

QString TPayPalExchange::CreatePayment(const std::vector<TPurchaseItem>& items) {
  FetchToken();
  const QJsonObject payment = PostJson("/v1/payments/payment", GetPayPalPaymentRequest(FConfig, items));
  FPaymentId = RequiredText(payment["id"], "payment");
  for (const QJsonValue link : payment["links"].toArray()) {
    const QUrl page(link["href"].toString());
    if (link["rel"] == "approval_url" && !page.host().isEmpty() &&
        (page.scheme() == "https" || page.scheme() == "http"))
      return page.toEncoded();
  }
  RaiseUnreadable("web address for the approval");
}

TPayPalExchange::TAddressKind TPayPalExchange::KindOf(const QUrl& address) const {
  const bool fitsReturn = FitsSetting(address, FConfig.CallbackUri);
  if (fitsReturn && QueryValue(address, "paymentId") == FPaymentId &&
      !QueryValue(address, "PayerID").isEmpty())
    return TAddressKind::Return;
  if (FitsSetting(address, FConfig.CancelUri)) return TAddressKind::Cancel;
  return fitsReturn ? TAddressKind::ReturnOfAnother : TAddressKind::Other;
}

QString TPayPalExchange::ExecutePayment(const QUrl& returnAddress) {
  const QJsonObject payment =
      PostJson("/v1/payments/payment/" + EncodeForAddress(FPaymentId) + "/execute",
               TOrderedJson().Add("payer_id", QueryValue(returnAddress, "PayerID")).ToBytes());
  if (payment["state"] != "approved") RaiseUnreadable("approved payment");
  for (const QJsonValue resource : payment["transactions"][0]["related_resources"].toArray())
    if (const QString id = resource["authorization"]["id"].toString(); !id.isEmpty()) return id;
  RaiseUnreadable("authorization");
}

void TPayPalExchange::FetchToken() {
  TRestCallParams params;
  params.AddParameter("grant_type", "client_credentials", rpkGetOrPost);
  const QJsonObject answer =
      Post("/v1/oauth2/token", params,
           TRestHeaderCreator::CreateBasicAuthorizationHeaderValue(FConfig.ApiKey, FConfig.SharedSecret));
  FAccessToken = RequiredText(answer["access_token"], "access token");
}

QJsonObject TPayPalExchange::PostJson(const QString& resource, const QByteArray& body) {
  TRestCallParams params;
  params.AddToBody(QString::fromUtf8(body), rctJson);
  return Post(resource, params, "Bearer " + FAccessToken);
}

QJsonObject TPayPalExchange::Post(const QString& resource, TRestCallParams params,
                                  const QString& authorization) {
  params.SetMethod(rcmPOST);
  params.SetResource(resource);
  params.AddParameter("Authorization", authorization, rpkHttpHeader, rpoDoNotEncode);
  params.AddParameter("User-Agent", PayPalAgent, rpkHttpHeader, rpoDoNotEncode);
  const TRestCallResponse answer = FConnection.ExecuteCall(params);
  const QJsonObject content = QJsonDocument::fromJson(answer.GetRawBytes()).object();
  if (answer.GetStatusCode() / 100 == 2) return content;

  // A refusal may repeat the token that it has refused.
  const auto harmless = [this](QString text) {
    return FAccessToken.isEmpty() ? text : text.replace(FAccessToken, "(token)");
  };
  const QString name = content[content.contains("name") ? "name" : "error"].toString();
  const QJsonArray details = content["details"].toArray();
  const TPayPalErrorInfo info{
      TPayPalErrorHelper::Parse(name),
      harmless(content["message"].toString(
          Format("PayPal has answered with status %d", {answer.GetStatusCode()}))),
      harmless(content["error_description"].toString()),
      details.isEmpty() ? QString() : harmless(QJsonDocument(details).toJson(QJsonDocument::Compact))};
  GetLogger()->Warn(
      QualifiedName("Post", this),
      Format("PayPal-error occured. Error-name: \"%s\". Error-msg: \"%s\". Error-description: \"%s\". "
             "Error-details: \"%s\"",
             {name, info.Msg, info.Description, info.Details}));
  Raise(EPayPalFailure(info));
}
