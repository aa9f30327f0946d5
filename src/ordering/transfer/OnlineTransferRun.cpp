#include "ordering/transfer/OnlineTransferRun.h"

#include "basket/context/ShoppingBasketModel.h"
#include "basket/model/Basket.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/core/ILogger.h"
#include "foundation/tools/StringServices.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/transfer/OrderSteps.h"
#include "ordering/transfer/TransferMessages.h"
#include "ordering/upload/UploadManager.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

namespace {
constexpr int OnlineSteps = 8, OnlineDamagedError = 36;

void ShowUploadProgress(ITransferView& view, const TTransferProgress& progress) {
  constexpr int barSteps = 1000;
  // Until the first file has arrived nobody knows how long it takes: a zero would promise the end.
  const bool isKnown = progress.SpeedInKb > 0;
  view.SetSubActionText(isKnown ? Format("%.2f  KB/s", {progress.SpeedInKb}, TNumberStyle::User) : QString());
  view.SetRemainingTimeText(
      isKnown ? Format(_("Verbleibende Zeit: %s"), {TStringTools().FormatTime(progress.RemainingSeconds)})
              : QString());
  view.GetCurrentProgress().SetMax(barSteps);
  view.GetCurrentProgress().SetPosition(
      progress.TotalBytes == 0
          ? 0
          : static_cast<int>(barSteps * progress.TransferredBytes / progress.TotalBytes));
}

/// In place of speed and remaining time, which are no longer true. The next file that arrives brings them
/// back.
void ShowRetry(ITransferView& view, int nextTry, int mostTries) {
  view.SetSubActionText(
      Format(_("Die Übertragung stockt. Neuer Versuch (%d von %d) …"), {nextTry, mostTries}));
  view.SetRemainingTimeText({});
}

TFileTransferResult GenerateAndUpload(IShoppingBasketModel& model, TUploadManager& upload,
                                      ITransferView& view, IAbortable& abortRequest) {
  TOrderSteps steps(view, OnlineSteps, OnlineDamagedError);
  const auto subOrders = steps.GenerateOrderFiles(model.GetBasket(), abortRequest, model.GetSettings());
  CheckNotAborted(abortRequest);
  if (subOrders.empty())
    Raise(EInternalError("SplitGroupInfos are empty"), TRaisedIn("OnlineTransfer.ExecuteTransfer"));
  steps.BeginStep(_("Auftragsübertragung"));
  // Nothing is sent there, but a portal that lacks the address takes no orders.
  TConnectionsXmlHelper().GetUploadUrl();
  upload.OnTransfer = [&](const TTransferProgress& progress) {
    if (!abortRequest.GetAborted()) ShowUploadProgress(view, progress);
  };
  upload.OnRetry = [&](int nextTry, int mostTries) {
    if (!abortRequest.GetAborted()) ShowRetry(view, nextTry, mostTries);
  };
  return upload.ExecuteTransfer(subOrders);
}
}  // namespace

void RunTransferProcess(IOnlineTransferParams& params, ITransferView& view, IAbortable& abortRequest,
                        IUIServices& user, const TOrderPace& pace) {
  IShoppingBasketModel& model = *params.GetModel();
  TBasket& basket = model.GetBasket();
  TUploadManager upload(basket, model.GetSettings(), abortRequest, params.GetPurchaseId(), pace);
  const auto tellFailure = [&](const auto& tell) {
    // First, for a full disk has no room for the notes on what is cancelled.
    TOrderSteps::ClearTempDirectory(model.GetSettings());
    const TOrderCancellation& cancellation = upload.CancelCreatedOrders();
    params.SetPurchaseId({});
    tell(TTransferMessages(user, model.GetSettings(), cancellation));
    ForgetRefused(basket, cancellation);
  };
  TFileTransferResult result;
  try {
    result = GenerateAndUpload(model, upload, view, abortRequest);
  } catch (const std::exception& error) {
    return tellFailure([&](const auto& messages) { messages.HandleExceptionByTransferProcess(error); });
  }
  if (result.Code != trSuccess)
    return tellFailure([&](const auto& messages) {
      messages.EvaluateTransferResultError(abortRequest.GetAborted() ? trAbort : result.Code);
    });
  TOrderSteps::ClearTempDirectory(model.GetSettings());
  params.SetOrdersList(result.OrderIDs);
  TDefaultLogger::GetInstance()->Info(
      "OnlineTransfer.ExecuteTransfer",
      "Order transfered successfully with the following order-ids: " + result.OrderIDs);
}
