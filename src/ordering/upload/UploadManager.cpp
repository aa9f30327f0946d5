#include "ordering/upload/UploadManager.h"

#include "basket/model/Basket.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/upload/RestFileUpload.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"

#include <climits>
#include <cmath>

namespace {
int RoundedToInt(double value) { return static_cast<int>(std::min<double>(std::nearbyint(value), INT_MAX)); }
}  // namespace

TUploadManager::TUploadManager(TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
                               const QString& paymentId, std::shared_ptr<IWaitingTools> waitingTools)
    : FBasket(basket),
      FSettings(settings),
      FAbortRequest(abortRequest),
      FPaymentId(paymentId),
      FKavOrder(basket, settings, abortRequest, std::move(waitingTools)) {}

TFileTransferResult TUploadManager::ExecuteTransfer(
    const std::vector<TOrderSplitGroupInfo>& splitGroupInfos) {
  if (splitGroupInfos.empty())
    Raise(EInvalidParamException("Split-group-infos are empty", TParamName("SplitGroupInfos")));
  for (const TOrderSplitGroupInfo& subOrder : splitGroupInfos)
    FProgress.TotalBytes += FolderSize(SubOrderFolder(FSettings, subOrder.Identifier));
  FKavOrder.OnRetry = OnRetry;
  FTime.start();
  DoOnTransfer(0);

  const bool splitOrders = splitGroupInfos.size() > 1;
  TTransferResult code = trSuccess;
  for (const TOrderSplitGroupInfo& subOrder : splitGroupInfos)
    if (code == trSuccess) code = UploadSplitGroup(subOrder, splitOrders);
  if (code == trSuccess && splitOrders) code = ReleaseCreatedOrders();
  if (code == trSuccess) return {code, FormatOrderIds()};
  CancelCreatedOrders();
  return {code};
}

TTransferResult TUploadManager::UploadSplitGroup(const TOrderSplitGroupInfo& subOrder, bool splitOrders) {
  if (FAbortRequest.GetAborted()) return trAbort;
  TRestFileUpload upload(FKavOrder, FAbortRequest, SubOrderFolder(FSettings, subOrder.Identifier));
  upload.OnTransfer = [this](qint64 size) { DoOnTransfer(size); };
  upload.OnGetUploadTime = [this](qint64 size) { return DoOnGetUploadTime(size); };
  const TFileUploadResult result = upload.Transfer(subOrder.SplitGroupIndex, splitOrders, FPaymentId);
  if (!upload.GetOrderInfo().IsEmpty()) FCreatedOrders.push_back(upload.GetOrderInfo());
  if (result != fuSuccess)
    GetLogger()->Error(
        QualifiedName("UploadSplitGroup", this),
        Format("Error \"%s\" on transferring orders", {TUploadResultAnalyzer::GetErrorMessage(result)}));
  return TUploadResultAnalyzer::GetTransferResultCode(result);
}

TTransferResult TUploadManager::ReleaseCreatedOrders() try {
  FKavOrder.ReleaseOrders(FCreatedOrders);
  return trSuccess;
} catch (const std::exception& error) {
  LogExceptAction("ReleaseCreatedOrders", error, eaRemoved);
  return dynamic_cast<const EAbort*>(&error) ? trAbort : trError;
}

void TUploadManager::CancelCreatedOrders() {
  if (std::exchange(FIsCancelled, true)) return;
  try {
    // First, so that not even a kill in between leaves the basket with a payment that is void.
    FBasket.SetPaymentId({});
  } catch (const std::exception& error) {
    LogExceptAction("CancelCreatedOrders", error, eaRemoved, {}, llWarn);
  }
  FKavOrder.CancelPayment(FBasket.GetPayment(), FPaymentId);
  for (const TKavOrderInfo& order : FCreatedOrders) FKavOrder.Cancel(order);
}

QString TUploadManager::FormatOrderIds() const {
  constexpr int servicesOwnLetters = 4;
  QStringList ids;
  for (const TKavOrderInfo& order : FCreatedOrders) ids << order.OrderId.mid(servicesOwnLetters);
  return ids.join(", ");
}

void TUploadManager::DoOnTransfer(qint64 transferredFileSize) {
  const qint64 seconds = FTime.elapsed() / 1000;
  auto& [sent, total, speed, remaining] = FProgress;
  sent += transferredFileSize;
  speed = seconds == 0 ? 0 : static_cast<double>(sent) / 1024 / static_cast<double>(seconds);
  remaining = speed == 0 ? 0 : RoundedToInt(static_cast<double>(total - sent) / 1024 / speed);
  if (OnTransfer) OnTransfer(FProgress);
}

int TUploadManager::DoOnGetUploadTime(qint64 fileSize) const {
  const double speed = FProgress.SpeedInKb;
  return speed == 0 ? 0 : RoundedToInt(static_cast<double>(fileSize) / (speed * 1024) * 1000);
}
