#pragma once

#include "ordering/upload/OrderCancellation.h"
#include "ordering/upload/UploadResult.h"

#include <QElapsedTimer>

struct TTransferProgress {
  qint64 TransferredBytes = 0, TotalBytes = 0;
  double SpeedInKb = 0;  ///< 0 during the first second
  int RemainingSeconds = 0;
};

/// Sends the sub-orders that lie in the workspace, all or none, and sees to it that an order which fails is
/// not charged. What the shop holds meanwhile stands in the basket's notes, and stays there after a success:
/// whoever empties the basket deletes them. One object serves one run, from before the order is generated.
class TUploadManager : public TLoggedInterfacedObject {
  LOGGED_CLASS(TUploadManager)
 public:
  /// `paymentId` is that of a payment made online. Basket, settings and request must outlive it.
  TUploadManager(TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
                 const QString& paymentId, TOrderPace pace = {});

  /// At the start, and after each file.
  std::function<void(const TTransferProgress&)> OnTransfer;
  /// A call has failed and will be tried again after a pause.
  std::function<void(int nextTry, int mostTries)> OnRetry;

  /// Has cancelled what it could when it gives anything but trSuccess. A request to stop breaks a file off.
  /// Raises EInvalidParamException without sub-orders, and EUserException when the basket's file has no room
  /// for the notes: a program that ended then would forget an order that the shop prints.
  TFileTransferResult ExecuteTransfer(const std::vector<TOrderSplitGroupInfo>& splitGroupInfos);

  /// Cancels every order that was created, and the payment. For whoever ends the run by a failure; a second
  /// call only gives the outcome again. Never raises.
  const TOrderCancellation& CancelCreatedOrders();

 private:
  TTransferResult UploadSplitGroup(const TOrderSplitGroupInfo& subOrder, bool splitOrders, bool isLast);
  TTransferResult ReleaseCreatedOrders();
  void Note(const std::function<void(TOrderNotes&)>& change);
  void DoOnTransfer(qint64 transferredFileSize);
  int DoOnGetUploadTime(qint64 fileSize) const;

  TBasket& FBasket;
  const TSettings& FSettings;
  const IAbortable& FAbortRequest;
  const QString FPaymentId;
  TKavOrder FKavOrder;
  std::optional<TOrderCancellation> FCancellation;
  TTransferProgress FProgress;
  QElapsedTimer FTime;
};
