#include "ordering/upload/KavOrder.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/account/KavConnection.h"
#include "foundation/config/Settings.h"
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
  const bool isOfGateway = status >= 502 && status <= 504;
  return status == 200 ? saDone : isOfGateway ? saNone : saRefused;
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
    const TKavResponse answer = AskForStatus(order);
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

TKavResponse TKavOrder::AskForStatus(const TKavOrderInfo& order) {
  return Ask(OrderCalls::Status, OrderRequest(rcmGET, OrderCalls::Status,
                                              {{"orderids", order.OrderId + '_' + order.Transmitted}}));
}

TShopAnswer TKavOrder::AreWhole(const std::vector<TKavOrderInfo>& orders) try {
  for (const TKavOrderInfo& order : orders) {
    const auto brief = InBrief();
    const TKavResponse answer = AskForStatus(order);
    if (!answer.IsHttpOk()) return AnswerOfStatus(answer.StatusCode);
    const auto* status = answer.DataAs<TKavOrderStatus>();
    if (!status) return saNone;
    if (!status->Satisfied) return saRefused;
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
    const TKavResponse answer = AskForRelease(ids);
    if (!answer.IsHttpOk())
      Raise(EReleaseOrdersFailed(RefusalText(Format("Releasing orders \"%s\" failed.", {ids}), answer),
                                 TSource(ids)));
  });
}

TShopAnswer TKavOrder::ReleaseAgain(const std::vector<TKavOrderInfo>& orders) try {
  const auto brief = InBrief();
  return AnswerOfStatus(AskForRelease(JoinedIds(orders)).StatusCode);
} catch (const std::exception& error) {
  LogExceptAction("ReleaseAgain", error, eaRemoved, {}, llError);
  return saNone;
}

TKavResponse TKavOrder::AskForRelease(const QString& ids) {
  return Ask(OrderCalls::Release, OrderRequest(rcmPUT, OrderCalls::Release, {{"orderIds", ids}}));
}

TShopAnswer TKavOrder::Cancel(const TKavOrderInfo& order) {
  const QString place = QualifiedName("Cancel", this);
  const QString which = Format("with id \"%s\" and transmitted \"%s\"", {order.OrderId, order.Transmitted});
  try {
    const auto brief = InBrief();
    const TRestCallResponse answer =
        Execute(OrderRequest(rcmPUT, Format("order/%s/%s/cancel", {order.OrderId, order.Transmitted})));
    if (answer.GetStatusCode() == 200)
      GetLogger()->Info(place, "Order " + which + " successfully cancelled");
    else
      GetLogger()->Warn(place, Format("Order %s could not be cancelled. StatusCode: %d. ErrorMessage: \"%s\"",
                                      {which, answer.GetStatusCode(), answer.GetErrorMessage()}));
    return answer.GetStatusCode() == 404 ? saDone : AnswerOfStatus(answer.GetStatusCode());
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
    const auto brief = InBrief();
    const TRestCallResponse answer =
        Execute(OrderRequest(rcmPUT, Format("order/%s/cancelPayment", {FSettings.GetPortalId()}),
                             {{"paymentCode", code}, {"paymentInfo", purchaseId}}));
    if (answer.GetStatusCode() == 200)
      GetLogger()->Info(
          place, Format("payment of type \"%s\" with id=\"%s\" successfully cancelled", {code, purchaseId}));
    else
      GetLogger()->Warn(place, Format("Cancelling payment of type \"%s\" with id=\"%s\" failed. StatusCode: "
                                      "%d. ErrorMessage: \"%s\"",
                                      {code, purchaseId, answer.GetStatusCode(), answer.GetErrorMessage()}));
    return AnswerOfStatus(answer.GetStatusCode());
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

QScopeGuard<std::function<void()>> TKavOrder::InBrief() {
  QElapsedTimer time;
  time.start();
  const int usual = Connection().GetTimeout(), longest = Paced(LongestBriefCallMs);
  FConnection->SetTimeout(longest);
  FConnection->SetOnProgress([time, longest](const TNetProgress&) {
    ProcessMessagesWithoutInput();
    return time.elapsed() < longest;
  });
  return QScopeGuard(std::function<void()>([this, usual] {
    FConnection->SetTimeout(usual);
    BreatheDuringCalls();
  }));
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
  return FKavResponseReader.Parse(call, FResponse->GetContent());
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
