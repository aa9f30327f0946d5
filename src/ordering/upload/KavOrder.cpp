#include "ordering/upload/KavOrder.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/account/KavConnection.h"
#include "foundation/config/Settings.h"
#include "foundation/config/XmlFileChecks.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/tools/Checksums.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/upload/OrderAnswers.h"
#include "ordering/upload/RestOrderFileBuilder.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"

#include <QElapsedTimer>
#include <QScopeGuard>

#include <cmath>

namespace {
constexpr int MostTries = 5, PauseMs = 5000, PauseSliceMs = 100, LongestBriefCallMs = 10'000;

TRestCallParams OrderRequest(TRestCallMethod method, const QString& resource,
                             std::initializer_list<std::pair<const char*, QString>> parameters = {}) {
  TRestCallParams params;
  params.SetMethod(method);
  params.SetResource('/' + resource);
  for (const auto& [name, value] : parameters) params.AddParameter(name, value, rpkUrlSegment);
  return params;
}

QString RefusalText(const QString& what, const TKavResponse& answer) {
  return what + Format(" StatusCode: \"%d\" Code: \"%s\" Error: \"%s\"",
                       {answer.StatusCode, answer.Code, answer.Msg});
}

TShopAnswer AnswerOfStatus(int status) {
  return status == 200 ? saDone : IsServiceAway(status) ? saNone : saRefused;
}

TRestCallParams StatusRequest(const TKavOrderInfo& order) {
  return OrderRequest(rcmGET, OrderCalls::Status, {{"orderids", order.OrderId + '_' + order.Transmitted}});
}

TRestCallParams ReleaseRequest(const QString& ids) {
  return OrderRequest(rcmPUT, OrderCalls::Release, {{"orderIds", ids}});
}

/// What an answer means that is not the service's XML, while the shop can be reached.
TKavResponse AnswerWithoutWords(const TRestCallResponse& answer) {
  TKavResponse meant;
  if (answer.GetStatusCode() == 200 && XmlFileChecks::IsWebPage(answer.GetRawBytes())) {
    meant.Msg = "A web page";
    return meant;
  }
  meant.StatusCode = answer.GetStatusCode();
  meant.Msg = answer.GetErrorMessage();
  return meant;
}

QString JoinedIds(const std::vector<TKavOrderInfo>& orders) {
  QStringList ids;
  for (const TKavOrderInfo& order : orders) ids << order.OrderId;
  return ids.join(',');
}
}  // namespace

TKavOrder::TKavOrder(const TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
                     TOrderPace pace)
    : FBasket(basket),
      FSettings(settings),
      FAbortRequest(abortRequest),
      FPace(std::move(pace)),
      FKavResponseReader(CreateOrderResponseReader()) {}

TKavOrderInfo TKavOrder::NewOrder(int splitGroupIndex, bool isSplitOrder,
                                  const OnlineTransfer::TOrderFiles& orderFiles, const QString& paymentId) {
  TKavOrderInfo order;
  WithRetries({"NewOrder", "New order could not be created", "Unexpected error on new order"}, [&] {
    TRestCallParams params = OrderRequest(rcmPOST, "order");
    if (isSplitOrder) params.AddParameter("splitOrder", "true", rpkUrlSegment);
    params.AddToBody(
        TRestOrderFileBuilder(FSettings).Generate(orderFiles, FBasket, splitGroupIndex, paymentId), rctXml);
    const TKavResponse answer = Ask(OrderCalls::NewOrder, params);
    if (!answer.IsHttpOk() && answer.GetKavError() == kaeInvalidOrderData)
      Raise(EInvalidOrderDataError("New order failed as order data is invalid"));
    if (!answer.IsHttpOk())
      Raise(EKavOrderCreationFailed(RefusalText("Order could not be created.", answer)));
    if (!answer.DataAs<TKavOrderInfo>())
      Raise(EInternalError("Expected interface IKavOrderInfo not supported from data"));
    order = *answer.DataAs<TKavOrderInfo>();
  });
  GetLogger()->Info(QualifiedName("NewOrder", this),
                    Format("Order successfully created. OrderId: \"%s\". Transmitted: \"%s\".",
                           {order.OrderId, order.Transmitted}));
  return order;
}

void TKavOrder::SendFile(const TUploadFileInfo& file, const TKavOrderInfo& order) {
  const QString name = file.RelativeFilename, place = QualifiedName("SendFileInternal", this);
  const auto restoreTimeout =
      qScopeGuard([this, usual = Connection().GetTimeout()] { FConnection->SetTimeout(usual); });
  FConnection->SetTimeout(Paced(1.3 * file.ExpectedUploadTime));
  const TBusyFlag sending(FIsSendingFile);
  const QString failure =
      Format("File \"%s\" for order with id \"%s\" and transmitted \"%s\" could not be sent.",
             {name, order.OrderId, order.Transmitted});
  WithRetries({"SendFile", failure, "Unexpected error on sending file"}, [&] {
    GetLogger()->Info(place, Format("Start uploading file \"%s\" with id \"%s\" and transmitted \"%s\".",
                                    {name, order.OrderId, order.Transmitted}));
    GetLogger()->Debug(place, Format("Connection-Timeout: %d", {FConnection->GetTimeout()}));
    QString folder = FolderOf(name).replace('\\', '/');
    folder.chop(1);
    TRestCallParams params = OrderRequest(
        rcmPOST, Format(OrderCalls::SendFile, {order.OrderId, order.Transmitted}),
        {{"filePath", folder}, {"hash", TMD5Calculator().CalculateFromFile(file.CompleteFilename)}});
    params.AddFile(file.CompleteFilename, rctFile);
    const TKavResponse answer = Ask(OrderCalls::SendFile, params);
    if (answer.IsHttpOk()) return;
    if (answer.GetKavError() == kaeChecksumMismatch)
      Raise(EChecksumMismatchError(Format("Send file \"%s\" failed as checksum is wrong", {name}),
                                   TSource(name)));
    Raise(EKavOrderCreationFailed(RefusalText(Format("Send file \"%s\" failed.", {name}), answer)));
  });
}

TKavOrderStatus TKavOrder::GetOrderStatus(const TKavOrderInfo& order) {
  TKavOrderStatus status;
  const QString failure = Format("Status of order with id \"%s\" could not be fetched", {order.OrderId});
  WithRetries({"GetOrderStatus", failure, "Unexpected error on fetching order-status"}, [&] {
    const TKavResponse answer = Ask(OrderCalls::Status, StatusRequest(order));
    const QString refusal =
        RefusalText(Format("Getting status of order with id \"%s\" failed.", {order.OrderId}), answer);
    if (AnswerOfStatus(answer.StatusCode) == saRefused)
      Raise(EGetOrderStatusFailed(refusal, TSource(order.OrderId)));
    if (!answer.IsHttpOk()) Raise(EKavOrderCreationFailed(refusal));
    if (!answer.DataAs<TKavOrderStatus>()) Raise(EInternalError("The answer names no status"));
    status = *answer.DataAs<TKavOrderStatus>();
  });
  return status;
}

TShopAnswer TKavOrder::AreWhole(const std::vector<TKavOrderInfo>& orders) try {
  for (const TKavOrderInfo& order : orders) {
    const TKavResponse answer = AskTheShop(OrderCalls::Status, StatusRequest(order));
    if (!answer.IsHttpOk()) return AnswerOfStatus(answer.StatusCode);
    const auto* status = answer.DataAs<TKavOrderStatus>();
    if (!status || !status->Satisfied) return saRefused;
  }
  return saDone;
} catch (const std::exception& error) {
  LogExceptAction("AreWhole", error, eaRemoved, {}, llError);
  return saNone;
}

void TKavOrder::ReleaseOrders(const std::vector<TKavOrderInfo>& orders) {
  const QString ids = JoinedIds(orders);
  const QString failure = Format("Orders with ids \"%s\" could not be released", {ids});
  WithRetries({"ReleaseOrders", failure, "Unexpected error on releasing orders"}, [&] {
    const TKavResponse answer = Ask(OrderCalls::Release, ReleaseRequest(ids));
    if (!answer.IsHttpOk())
      Raise(EReleaseOrdersFailed(RefusalText(Format("Releasing orders \"%s\" failed.", {ids}), answer),
                                 TSource(ids)));
  });
}

TShopAnswer TKavOrder::ReleaseAgain(const std::vector<TKavOrderInfo>& orders) try {
  const TKavResponse answer = AskTheShop(OrderCalls::Release, ReleaseRequest(JoinedIds(orders)));
  // Only its own word makes orders count as placed.
  return answer.IsHttpOk() && answer.Code.isEmpty() ? saRefused : AnswerOfStatus(answer.StatusCode);
} catch (const std::exception& error) {
  LogExceptAction("ReleaseAgain", error, eaRemoved, {}, llError);
  return saNone;
}

TShopAnswer TKavOrder::Cancel(const TKavOrderInfo& order) {
  const QString place = QualifiedName("Cancel", this);
  const QString which = Format("with id \"%s\" and transmitted \"%s\"", {order.OrderId, order.Transmitted});
  try {
    const TKavResponse answer =
        AskTheShop(OrderCalls::Cancel,
                   OrderRequest(rcmPUT, Format(OrderCalls::Cancel, {order.OrderId, order.Transmitted})));
    if (answer.IsHttpOk())
      GetLogger()->Info(place, "Order " + which + " successfully cancelled");
    else
      GetLogger()->Warn(place, Format("Order %s could not be cancelled. StatusCode: %d. ErrorMessage: \"%s\"",
                                      {which, answer.StatusCode, answer.Msg}));
    return answer.StatusCode == 404 ? saDone : AnswerOfStatus(answer.StatusCode);
  } catch (const std::exception& error) {
    GetLogger()->Error(
        place,
        Format(
            "Exception while trying to cancel order %s is ignored. Exceptiontype: %s. ErrorMessage: \"%s\"",
            {which, ExceptionClassName(error), ExceptionMessage(error)}));
    return saNone;
  }
}

TShopAnswer TKavOrder::CancelPayment(TPaymentOption paymentOption, const QString& purchaseId) {
  if (!TPaymentOptionHelper::IsPaidOnline(paymentOption)) return saDone;
  const QString place = QualifiedName("CancelPayment", this),
                code = TPaymentOptionHelper::ToLaborString(paymentOption);
  try {
    const TKavResponse answer =
        AskTheShop(OrderCalls::CancelPayment,
                   OrderRequest(rcmPUT, Format(OrderCalls::CancelPayment, {FSettings.GetPortalId()}),
                                {{"paymentCode", code}, {"paymentInfo", purchaseId}}));
    if (answer.IsHttpOk())
      GetLogger()->Info(
          place, Format("payment of type \"%s\" with id=\"%s\" successfully cancelled", {code, purchaseId}));
    else
      GetLogger()->Warn(place, Format("Cancelling payment of type \"%s\" with id=\"%s\" failed. StatusCode: "
                                      "%d. ErrorMessage: \"%s\"",
                                      {code, purchaseId, answer.StatusCode, answer.Msg}));
    return AnswerOfStatus(answer.StatusCode);
  } catch (const std::exception& error) {
    GetLogger()->Error(place,
                       Format("Exception (%s) with message \"%s\" raised while trying to cancel payment of "
                              "type \"%s\" with id \"%s\"",
                              {ExceptionClassName(error), ExceptionMessage(error), code, purchaseId}));
    return saNone;
  }
}

TRestConnection& TKavOrder::Connection() {
  if (!FConnection) {
    FConnection = CreateKavConnection("KAVORDER", FSettings.GetProxySettings());
    FConnection->SetTimeout(Paced(FConnection->GetTimeout()));
    BreatheDuringCalls();
  }
  return *FConnection;
}

void TKavOrder::BreatheDuringCalls() {
  FConnection->SetOnProgress([this](const TNetProgress&) {
    TVclTools().ProcessMessages();
    // Only a file is ever broken off: another call that is left half done might have made an order that
    // nobody can name, or released one.
    return !(FIsSendingFile && FAbortRequest.GetAborted());
  });
}

TKavResponse TKavOrder::AskTheShop(const QString& call, const TRestCallParams& params) {
  const TRestCallResponse first = ExecuteInBrief(params);
  if (const auto own = OwnWord(call, first.GetContent())) return *own;
  const TKavResponse meant = AnswerWithoutWords(first);
  const TKavOrderInfo unknown{"0", "0"};
  const TRestCallResponse other = ExecuteInBrief(StatusRequest(unknown));
  if (!OwnWord(OrderCalls::Status, other.GetContent())) {
    // Who stands in its place says yes to everything, or to nothing.
    if (meant.IsHttpOk() && other.GetStatusCode() != 200) return meant;
    Raise(EUnexpectedResponseContent("Somebody else answers in the shop's place", TSource(call)));
  }
  // It may have come back only after that answer.
  const bool isCancellation = call == OrderCalls::Cancel || call == OrderCalls::CancelPayment;
  if (isCancellation && meant.IsHttpOk()) {
    // If that yes was its own, it may well refuse to cancel again what it has cancelled.
    try {
      ExecuteInBrief(params);
    } catch (const std::exception& error) {
      LogExceptAction("AskTheShop", error, eaRemoved, "The first answer was a yes", llWarn);
    }
    return meant;
  }
  const TRestCallResponse second = ExecuteInBrief(params);
  if (const auto own = OwnWord(call, second.GetContent())) return *own;
  return meant.IsHttpOk() ? meant : AnswerWithoutWords(second);
}

std::optional<TKavResponse> TKavOrder::OwnWord(const QString& call, const QString& content) const try {
  return FKavResponseReader.Parse(call, content);
} catch (const EUnexpectedResponseContent&) {
  return std::nullopt;
} catch (const std::exception& error) {
  LogExceptAction("OwnWord", error, eaRemoved, "It counts as a refusal", llWarn);
  return TKavResponse();
}

TRestCallResponse TKavOrder::ExecuteInBrief(const TRestCallParams& params) {
  QElapsedTimer time;
  time.start();
  const int usual = Connection().GetTimeout(), longest = Paced(LongestBriefCallMs);
  const auto restore = qScopeGuard([&] {
    FConnection->SetTimeout(usual);
    BreatheDuringCalls();
  });
  FConnection->SetTimeout(longest);
  FConnection->SetOnProgress([time, longest](const TNetProgress&) {
    ProcessMessagesWithoutInput();
    return time.elapsed() < longest;
  });
  return Execute(params);
}

int TKavOrder::Paced(double milliseconds) const {
  return static_cast<int>(std::nearbyint(FPace.Factor * milliseconds));
}

TRestCallResponse TKavOrder::Execute(const TRestCallParams& params) {
  Connection().SetRequestContentType(params.GetFiles().empty() ? "text/xml" : "multipart/form-data");
  return FConnection->ExecuteCall(params);
}

TKavResponse TKavOrder::Ask(const QString& call, const TRestCallParams& params) {
  FResponse = Execute(params);
  return FKavResponseReader.Parse(call, *FResponse);
}

void TKavOrder::WithRetries(const TCallTexts& texts, const std::function<void()>& call) {
  const QString method = QualifiedName(texts.Method, this);
  for (int tries = 1;; ++tries) {
    try {
      return TryOnce(texts, call);
    } catch (const std::exception& error) {
      if (FAbortRequest.GetAborted()) {
        LogExceptAction(texts.Method, error, eaRemoved, "The customer has asked to stop");
        throw EAbort();
      }
      if (tries >= MostTries) {
        const QString text = Format(
            "Maximum retry-count of %d reached for method \"%s\" but exception of type (%s) with message "
            "\"%s\" occured",
            {MostTries, method, ExceptionClassName(error), ExceptionMessage(error)});
        if (!IsOneOf<EKavOrderCreationFailed, ENetworkConnectionFailed, ENetworkTransferException,
                     EInvalidOrderDataError, EChecksumMismatchError, EReleaseOrdersFailed,
                     EGetOrderStatusFailed>(error))
          Raise(EKavOrderCreationFailed(text));
        LogExceptAction(texts.Method, error, eaReRaised, text, llError);
        throw;
      }
      LogExceptAction(texts.Method, error, eaRemoved,
                      Format("Call from method \"%s\" failed after %d tries. Trying again.", {method, tries}),
                      llWarn);
    }
    if (OnRetry) OnRetry(tries + 1, MostTries);
    WaitForNextTry();
  }
}

void TKavOrder::TryOnce(const TCallTexts& texts, const std::function<void()>& call) try {
  FResponse.reset();
  call();
} catch (const std::exception& error) {
  const QString method = texts.Method + "Internal";
  GetLogger()->Error(QualifiedName(method, this), texts.Failure);
  LogResponse(method);
  if (!IsOneOf<ENetworkConnectionFailed, ENetworkTransferException, EInvalidOrderDataError,
               EChecksumMismatchError, EReleaseOrdersFailed, EGetOrderStatusFailed, EKavOrderCreationFailed,
               EUnexpectedResponseContent>(error))
    Raise(EKavOrderCreationFailed(texts.Unexpected));
  LogExceptAction(method, error, eaReRaised);
  throw;
}

void TKavOrder::WaitForNextTry() {
  for (int waited = 0; waited < Paced(PauseMs) && !FAbortRequest.GetAborted(); waited += PauseSliceMs)
    FPace.WaitingTools->Wait(PauseSliceMs, PauseSliceMs);
  CheckNotAborted(FAbortRequest);
}

/// The content may repeat the customer's data, so only its length is logged.
void TKavOrder::LogResponse(const QString& method) const {
  if (FResponse)
    GetLogger()->Info(
        QualifiedName(method, this),
        Format("Response-statuscode: \"%d\". Response-errormessage: \"%s\". Response-content: \"(%d bytes)\"",
               {FResponse->GetStatusCode(), FResponse->GetErrorMessage(),
                qint64{FResponse->GetRawBytes().size()}}));
}
