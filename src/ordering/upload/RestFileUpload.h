#pragma once

#include "ordering/upload/KavOrder.h"
#include "ordering/upload/UploadResult.h"

/// Sends one sub-order: creates its order, sends every file of its folder, and asks whether all has arrived.
/// It cancels nothing. Raises nothing but EUserExceptions.
class TRestFileUpload : public TLoggedInterfacedObject {
  LOGGED_CLASS(TRestFileUpload)
 public:
  TRestFileUpload(TKavOrder& kavOrder, const IAbortable& abortRequest, const QString& folder);

  std::function<void(const TKavOrderInfo&)> OnOrderCreated;
  std::function<void()> OnLastFile;                     ///< from now on the shop may have all files
  std::function<void()> OnAllFilesSent;                 ///< and has acknowledged them
  std::function<void(qint64 fileSize)> OnTransfer;      ///< a file has been sent
  std::function<int(qint64 fileSize)> OnGetUploadTime;  ///< milliseconds; 0 when nobody knows yet

  TFileUploadResult Transfer(int splitGroupIndex, bool splitOrders, const QString& paymentId);

 private:
  OnlineTransfer::TOrderFiles FindFiles() const;
  bool IsSatisfied(bool awaitsRelease);
  void UploadFile(const OnlineTransfer::TOrderFile& file);
  int ExpectedUploadTime(qint64 fileSize) const;

  TKavOrder& FKavOrder;
  const IAbortable& FAbortRequest;
  const QString FFolder;
  TKavOrderInfo FOrderInfo;
};
