#include "ordering/payment/KlarnaManager.h"

#include "basket/account/ExceptionKinds.h"
#include "foundation/config/Settings.h"
#include "platform/text/Format.h"

#include <QCryptographicHash>
#include <QJsonDocument>

namespace {
constexpr char KlarnaMediaType[] = "application/vnd.klarna.checkout.aggregated-order-v2+json";

QString KlarnaRefusal(const QString& what, const TRestCallResponse& answer) {
  return what + Format(" StatusCode: \"%d\" Error-message: \"%s\"",
                       {answer.GetStatusCode(), answer.GetErrorMessage()});
}

[[noreturn]] void RaiseNotExtracted(const char* what, const QByteArray& order) {
  Raise(EKlarnaUnexpectedRestResponse(
      Format("Could not extract %s from response-content: \"%s\"", {what, LengthForLog(order)})));
}

QString PageOfKlarnaOrder(const QByteArray& order) {
  const QJsonValue snippet = QJsonDocument::fromJson(order)["gui"]["snippet"];
  if (!snippet.isString()) RaiseNotExtracted("checkout-snippet", order);
  return "<html><body>" + snippet.toString() + "</body></html>";
}

QString IdOfKlarnaOrder(const QByteArray& order) { return QJsonDocument::fromJson(order)["id"].toString(); }
}  // namespace

QString CreateAuthenticationHeaderValue(const QByteArray& requestPayload, const QString& sharedSecret) {
  return "Klarna " +
         QCryptographicHash::hash(requestPayload + sharedSecret.toUtf8(), QCryptographicHash::Sha256)
             .toBase64();
}

TKlarnaManager::TKlarnaManager(const TSettings& settings, const TKlarnaConfig& config,
                               TNetProgressHandler onProgress)
    : FKlarnaConfig(config),
      FRequestBuilder(config),
      FConnection(settings.GetProxySettings(), std::move(onProgress)) {
  FConnection.SetAccept(KlarnaMediaType);
  FConnection.SetAcceptCharset("UTF-8");
  FConnection.SetResponseContentType(KlarnaMediaType);
}

QString TKlarnaManager::GetCheckoutSnippet(const TBasket& basket, bool newOrder) try {
  if (newOrder) FLocationUrl = ExtractCheckoutLocationUrl(FRequestBuilder.GetCheckoutRequest(basket));
  CheckOrderCreated();
  return PageOfKlarnaOrder(ExtractResponseContent());
} catch (const std::exception& error) {
  HandleException("GetCheckoutSnippet", error);
}

TKlarnaPurchaseInfo TKlarnaManager::GetPurchaseInfo() {
  CheckOrderCreated();
  try {
    const QByteArray order = ExtractResponseContent();
    const TKlarnaPurchaseInfo purchase{PageOfKlarnaOrder(order), IdOfKlarnaOrder(order)};
    if (purchase.Id.isEmpty()) RaiseNotExtracted("reservation-id", order);
    return purchase;
  } catch (const std::exception& error) {
    HandleException("GetPurchaseInfo", error);
  }
}

void TKlarnaManager::RemoveMerchantReference() {
  CheckOrderCreated();
  try {
    const TRestCallResponse answer =
        Call(FLocationUrl, {}, FRequestBuilder.GetRemoveMerchantReferenceRequest());
    if (answer.GetStatusCode() != 200)
      Raise(EKlarnaUnexpectedRestResponse(
          KlarnaRefusal("Error on removing merchant-reference from Klarna-order.", answer)));
    GetLogger()->Info(QualifiedName("RemoveMerchantReference", this),
                      "Merchant-reference successfully removed from Klarna-order");
  } catch (const std::exception& error) {
    HandleException("RemoveMerchantReference", error);
  }
}

bool TKlarnaManager::IsBought(const QString& orderId) try {
  const TRestCallResponse answer = Call(FKlarnaConfig.Url, Orders + ('/' + orderId), {});
  const QJsonValue status = QJsonDocument::fromJson(answer.GetRawBytes())["status"];
  return answer.GetStatusCode() != 404 && status != "checkout_incomplete";
} catch (const std::exception& error) {
  HandleException("IsBought", error);
}

QString TKlarnaManager::ExtractCheckoutLocationUrl(const QByteArray& request) {
  const TRestCallResponse answer = Call(FKlarnaConfig.Url, Orders, request);
  if (answer.GetStatusCode() != 201)
    Raise(EKlarnaOrderCreationFailed(KlarnaRefusal("Klarna order could not be created.", answer)));
  if (answer.GetHeaders().contains("location")) return answer.GetHeaders().at("location");

  QStringList names;
  for (const auto& [name, value] : answer.GetHeaders())
    names << Format("\"%s\" (Length: %d)", {name, qint64{name.size()}});
  const QString place = QualifiedName("ExtractCheckoutLocationUrl", this);
  GetLogger()->Error(place, "location-header is missing in response by Klarna");
  GetLogger()->Info(place, Format("Available response-headers are: \"%s\"", {names.join(", ")}));
  GetLogger()->Info(place, Format("response-content: \"%s\"", {LengthForLog(answer.GetRawBytes())}));
  Raise(EKlarnaUnexpectedRestResponse("Header with name \"location\" not found in response"));
}

QByteArray TKlarnaManager::ExtractResponseContent() {
  const TRestCallResponse answer = Call(FLocationUrl, {}, {});
  if (answer.GetStatusCode() != 200)
    Raise(
        EKlarnaObtainingCheckoutSnippetFailed(KlarnaRefusal("Error on obtaining checkout-snippet.", answer)));
  const QByteArray order = answer.GetContent().toUtf8();
  if (FOrderId.isEmpty()) FOrderId = IdOfKlarnaOrder(order);
  return order;
}

TRestCallResponse TKlarnaManager::Call(const QString& address, const QString& resource,
                                       const QByteArray& body) {
  FConnection.SetBaseUrl(address);
  FConnection.SetRequestContentType(body.isEmpty() ? "" : KlarnaMediaType);
  TRestCallParams params;
  params.SetResource(resource);
  params.SetMethod(body.isEmpty() ? rcmGET : rcmPOST);
  params.AddParameter("Host", FKlarnaConfig.Host, rpkHttpHeader);
  params.AddParameter("Authorization", CreateAuthenticationHeaderValue(body, FKlarnaConfig.SharedSecret),
                      rpkHttpHeader, rpoDoNotEncode);
  if (!body.isEmpty()) params.AddToBody(QString::fromUtf8(body), rctJson);
  return FConnection.ExecuteCall(params);
}

void TKlarnaManager::CheckOrderCreated() const {
  if (FLocationUrl.isEmpty())
    Raise(EKlarnaOrderNotYetCreated("Order should have already been created but has not"));
}

void TKlarnaManager::HandleException(const QString& method, const std::exception& error) const {
  const bool passes = IsOneOf<ENetworkConnectionFailed, ENetworkTransferException, EKlarnaException>(error);
  LogExceptAction(method, error, passes ? eaReRaised : eaWrapped);
  if (passes) throw;
  Raise(EKlarnaException(Format("Error (%s) occured with message: \"%s\"",
                                {ExceptionClassName(error), ExceptionMessage(error)})),
        TRaisedIn(QualifiedName(method, this)));
}
