#pragma once

#include "ordering/upload/KavOrder.h"
#include "ordering/upload/UploadResult.h"

#include <QElapsedTimer>

struct TTransferProgress {
  qint64 TransferredBytes = 0, TotalBytes = 0;
  double SpeedInKb = 0;  ///< 0 during the first second
  int RemainingSeconds = 0;
};

/// Sends the sub-orders that lie in the workspace, all or none, and sees to it that an order which fails is
/// not charged. One object serves one run, from before the order is generated.
class TUploadManager : public TLoggedInterfacedObject {
  LOGGED_CLASS(TUploadManager)
 public:
  /// `paymentId` is that of a payment made online. Basket, settings and request must outlive it.
  TUploadManager(TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
                 const QString& paymentId,
                 std::shared_ptr<IWaitingTools> waitingTools = std::make_shared<TWaitingTools>());

  /// At the start, and after each file.
  std::function<void(const TTransferProgress&)> OnTransfer;
  /// A call has failed and will be tried again after a pause.
  std::function<void(int nextTry, int mostTries)> OnRetry;

  /// Has cancelled everything when it gives anything but trSuccess. A request to stop is seen before the next
  /// file or sub-order. Raises EInvalidParamException without sub-orders.
  TFileTransferResult ExecuteTransfer(const std::vector<TOrderSplitGroupInfo>& splitGroupInfos);

  /// Cancels the payment, which the basket then forgets, and every order that was created. For whoever ends
  /// the run by a failure; a second call does nothing. Never raises.
  void CancelCreatedOrders();

 private:
  TTransferResult UploadSplitGroup(const TOrderSplitGroupInfo& subOrder, bool splitOrders);
  TTransferResult ReleaseCreatedOrders();
  QString FormatOrderIds() const;
  void DoOnTransfer(qint64 transferredFileSize);
  int DoOnGetUploadTime(qint64 fileSize) const;

  TBasket& FBasket;
  const TSettings& FSettings;
  const IAbortable& FAbortRequest;
  const QString FPaymentId;
  TKavOrder FKavOrder;
  std::vector<TKavOrderInfo> FCreatedOrders;
  bool FIsCancelled = false;
  TTransferProgress FProgress;
  QElapsedTimer FTime;
};
