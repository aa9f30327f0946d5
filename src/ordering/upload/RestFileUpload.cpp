/*
 * Uploads the files of one folder as one order and reports the outcome as a result code. Transfer
 * lists the files, announces them all with NewOrder, sends them one by one and finally asks
 * whether the shop holds them. FOrderInfo carries the order from NewOrder to the later calls, so
 * nothing can be sent before it is set. Failures travel up as exceptions to Transfer, which turns
 * them into codes but lets an EUserException pass to the caller.
 */
#include "ordering/upload/RestFileUpload.h"

#include "basket/account/ExceptionKinds.h"
#include "ordering/generation/OrderErrors.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <QDir>

#include <algorithm>

TRestFileUpload::TRestFileUpload(TKavOrder& kavOrder, const IAbortable& abortRequest, const QString& folder)
    : FKavOrder(kavOrder), FAbortRequest(abortRequest), FFolder(WithTrailingSlash(ResolvePath(folder))) {}

// The try block spans the whole body, so an exception from OnOrderCreated, OnLastFile or
// OnAllFilesSent reaches the handlers below as well.
TFileUploadResult TRestFileUpload::Transfer(int splitGroupIndex, bool splitOrders,
                                            const QString& paymentId) try {
  const OnlineTransfer::TOrderFiles files = FindFiles();
  if (files.empty()) return fuNoFiles;
  FOrderInfo = FKavOrder.NewOrder(splitGroupIndex, splitOrders, files, paymentId);
  OnOrderCreated(FOrderInfo);
  for (const OnlineTransfer::TOrderFile& file : files) {
    // Addresses are compared, not contents, so this holds for the last element alone; a single
    // file is first and last at once.
    if (&file == &files.back()) OnLastFile();
    UploadFile(file);
  }
  OnAllFilesSent();
  return IsSatisfied(splitOrders) ? fuSuccess : fuFilesMissing;
} catch (const EUserException&) {
  throw;
} catch (const std::exception& error) {
  LogExceptAction("Transfer", error, eaRemoved);
  if (IsOneOf<ENetworkConnectionFailed>(error)) return fuNetworkConnectionError;
  if (IsOneOf<ENetworkTransferException>(error)) return fuNetworkTransferError;
  if (IsOneOf<EKavOrderCreationFailed, EGetOrderStatusFailed>(error)) return fuErrServer;
  if (IsOneOf<EAbort>(error)) return fuAbort;
  GetLogger()->Error(QualifiedName("Transfer", this), ExceptionMessage(error));
  return fuErrUnknown;
}

/// An order that awaits no release is printed as soon as the shop has its files. To call it failed because
/// nobody answers the last question would make the customer order it twice.
bool TRestFileUpload::IsSatisfied(bool awaitsRelease) try {
  return FKavOrder.GetOrderStatus(FOrderInfo).Satisfied;
} catch (const std::exception& error) {
  // An abort and the shop's refusal to say are passed on in either case, for neither is a mere
  // lack of an answer.
  if (awaitsRelease || IsOneOf<EAbort, EGetOrderStatusFailed>(error)) throw;
  LogExceptAction("IsSatisfied", error, eaRemoved, "The shop has acknowledged every file", llWarn);
  return true;
}

OnlineTransfer::TOrderFiles TRestFileUpload::FindFiles() const {
  OnlineTransfer::TOrderFiles files;
  for (const QString& file : ListFilesDeep(FFolder)) {
    // UploadFile puts FFolder in front of this relative name again, which needs the trailing slash
    // from the constructor. A negative size counts as 0.
    files.push_back({QDir(FFolder).relativeFilePath(file), std::max<qint64>(FileSize(file), 0)});
    GetLogger()->Info(
        QualifiedName("FindFiles", this),
        Format("CompleteFilename: \"%s\"|RelativeFilename: \"%s\"", {file, files.back().RelativeFilename}));
  }
  return files;
}

void TRestFileUpload::UploadFile(const OnlineTransfer::TOrderFile& file) {
  CheckNotAborted(FAbortRequest);
  const TUploadFileInfo info{FFolder + file.RelativeFilename, file.RelativeFilename,
                             ExpectedUploadTime(file.Size)};
  try {
    FKavOrder.SendFile(info, FOrderInfo);
  } catch (const EChecksumMismatchError&) {
    GetLogger()->Warn(
        QualifiedName("UploadFile", this),
        Format("Send file \"%s\" failed due to invalid checksum. Trying again", {info.CompleteFilename}));
    // A file gets one second sending; another mismatch is not caught here and ends the transfer.
    CheckNotAborted(FAbortRequest);
    FKavOrder.SendFile(info, FOrderInfo);
  }
  try {
    // The file has been sent by now, so a failing event is only logged and the next file follows.
    if (OnTransfer) OnTransfer(file.Size);
  } catch (const std::exception& error) {
    LogExceptAction("UploadFile", error, eaRemoved,
                    Format("Error while preparing/executing OnTransfer-event after uploading file \"%s\"",
                           {info.CompleteFilename}));
  }
}

int TRestFileUpload::ExpectedUploadTime(qint64 fileSize) const {
  constexpr int shortest = 30'000, unknown = 120'000, longest = 900'000;
  if (!OnGetUploadTime) return shortest;
  const int time = OnGetUploadTime(fileSize);
  // An estimate of 0 gives two minutes. Others are kept between 30 seconds and 15 minutes: 5'000
  // becomes 30'000, and 1'000'000 becomes 900'000.
  return time == 0 ? unknown : std::clamp(time, shortest, longest);
}
