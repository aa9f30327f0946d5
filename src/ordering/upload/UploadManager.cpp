/*
 * Uploads the sub-orders of a basket one after another and cancels what was created when a step
 * gives anything but success. ExecuteTransfer drives it: UploadSplitGroup sends one folder,
 * ReleaseCreatedOrders follows if there were several, and CancelCreatedOrders is the way out
 * otherwise. The basket's notes link these steps: callbacks of the running upload write them, and
 * release, cancellation and the returned order numbers rely on them. FProgress and FTime feed both
 * the progress display and the estimate of upload times.
 */
#include "ordering/upload/UploadManager.h"

#include "basket/model/Basket.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/upload/RestFileUpload.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "shell/state/UserErrorCodes.h"

#include <climits>
#include <cmath>

namespace {
// The cap comes before the cast, since casting a double beyond the range of int is undefined. A
// very low speed can lead to such values.
int RoundedToInt(double value) { return static_cast<int>(std::min<double>(std::nearbyint(value), INT_MAX)); }
}  // namespace

TUploadManager::TUploadManager(TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
                               const QString& paymentId, TOrderPace pace)
    : FBasket(basket),
      FSettings(settings),
      FAbortRequest(abortRequest),
      FPaymentId(paymentId),
      FKavOrder(basket, settings, abortRequest, std::move(pace)) {
  // Noted before any order exists, because CancelNotedOrders gets the basket and not the payment
  // id.
  if (!paymentId.isEmpty()) OrderNotes::NotePayment(basket, {basket.GetPayment(), paymentId, true});
}

TFileTransferResult TUploadManager::ExecuteTransfer(
    const std::vector<TOrderSplitGroupInfo>& splitGroupInfos) {
  if (splitGroupInfos.empty())
    Raise(EInvalidParamException("Split-group-infos are empty", TParamName("SplitGroupInfos")));
  // All folders are measured before the first file goes out, so progress refers to the whole run
  // and not to one sub-order.
  for (const TOrderSplitGroupInfo& subOrder : splitGroupInfos)
    FProgress.TotalBytes += FolderSize(SubOrderFolder(FSettings, subOrder.Identifier));
  FKavOrder.OnRetry = OnRetry;
  FTime.start();
  DoOnTransfer(0);

  const bool splitOrders = splitGroupInfos.size() > 1;
  TTransferResult code = trSuccess;
  // After the first failure the remaining sub-orders are passed over. The last one is told by its
  // address, so the loop variable must stay a reference.
  for (const TOrderSplitGroupInfo& subOrder : splitGroupInfos)
    if (code == trSuccess)
      code = UploadSplitGroup(subOrder, splitOrders, &subOrder == &splitGroupInfos.back());
  // A single order needs no release. When the release of several fails, the code changes and they
  // are cancelled like after a failed upload.
  if (code == trSuccess && splitOrders) code = ReleaseCreatedOrders();
  if (code == trSuccess) return {code, OrderNotes::NumbersOf(FBasket.GetOrderNotes().Orders)};
  CancelCreatedOrders();
  return {code};
}

TTransferResult TUploadManager::UploadSplitGroup(const TOrderSplitGroupInfo& subOrder, bool splitOrders,
                                                 bool isLast) {
  if (FAbortRequest.GetAborted()) return trAbort;
  TRestFileUpload upload(FKavOrder, FAbortRequest, SubOrderFolder(FSettings, subOrder.Identifier));
  upload.OnOrderCreated = [this](const TKavOrderInfo& order) {
    Note([&](TOrderNotes& notes) { notes.Orders.push_back({order}); });
  };
  // Marks the newest note, so OnOrderCreated must have added the order of this sub-order before.
  upload.OnLastFile = [&] {
    Note([&](TOrderNotes& notes) {
      notes.Orders.back().MayBeWhole = true;
      if (isLast) notes.Complete = coPerhaps;
    });
  };
  upload.OnAllFilesSent = [&] {
    // The order is placed, whether or not that can be written.
    if (isLast) OrderNotes::Change(FBasket, [](TOrderNotes& notes) { notes.Complete = coYes; });
  };
  upload.OnTransfer = [this](qint64 size) { DoOnTransfer(size); };
  upload.OnGetUploadTime = [this](qint64 size) { return DoOnGetUploadTime(size); };
  const TFileUploadResult result = upload.Transfer(subOrder.SplitGroupIndex, splitOrders, FPaymentId);
  if (result != fuSuccess)
    GetLogger()->Error(
        QualifiedName("UploadSplitGroup", this),
        Format("Error \"%s\" on transferring orders", {TUploadResultAnalyzer::GetErrorMessage(result)}));
  return TUploadResultAnalyzer::GetTransferResultCode(result);
}

// Turns a refused change into an exception, so that an upload does not simply go on with an order
// that is not noted.
void TUploadManager::Note(const std::function<void(TOrderNotes&)>& change) {
  constexpr int orderNotPrepared = 34;
  if (!OrderNotes::Change(FBasket, change)) Raise(EUserException(UserError(orderNotPrepared)));
}

// Exceptions become codes here, so ExecuteTransfer still gets to CancelCreatedOrders when the
// release raises.
TTransferResult TUploadManager::ReleaseCreatedOrders() try {
  FKavOrder.ReleaseOrders(OrderNotes::InfosOf(FBasket.GetOrderNotes().Orders));
  return trSuccess;
} catch (const std::exception& error) {
  LogExceptAction("ReleaseCreatedOrders", error, eaRemoved);
  if (dynamic_cast<const ENetworkConnectionFailed*>(&error)) return trNetworkConnectionError;
  if (dynamic_cast<const ENetworkTransferException*>(&error)) return trNetworkTransferError;
  return dynamic_cast<const EAbort*>(&error) ? trAbort : trError;
}

const TOrderCancellation& TUploadManager::CancelCreatedOrders() {
  // The outcome is kept, so a later call does not contact the service again.
  if (!FCancellation) FCancellation = CancelNotedOrders(FBasket, FKavOrder);
  return *FCancellation;
}

void TUploadManager::DoOnTransfer(qint64 transferredFileSize) {
  // Whole seconds only: 10 MB of 30 MB sent after 5.9 s count as 5 s, which gives 2048 KB/s and 10
  // s remaining. Below one second, speed and remaining time stay 0, which also avoids a division
  // by zero.
  const qint64 seconds = FTime.elapsed() / 1000;
  auto& [sent, total, speed, remaining] = FProgress;
  sent += transferredFileSize;
  speed = seconds == 0 ? 0 : static_cast<double>(sent) / 1024 / static_cast<double>(seconds);
  remaining = speed == 0 ? 0 : RoundedToInt(static_cast<double>(total - sent) / 1024 / speed);
  if (OnTransfer) OnTransfer(FProgress);
}

int TUploadManager::DoOnGetUploadTime(qint64 fileSize) const {
  const double speed = FProgress.SpeedInKb;
  // In milliseconds: 1048576 bytes at 512 KB/s give 2000.
  return speed == 0 ? 0 : RoundedToInt(static_cast<double>(fileSize) / (speed * 1024) * 1000);
}
