#pragma once

#include "basket/model/OrderNotes.h"

#include <vector>

struct TKavOrderStatus {
  bool Satisfied = false;  ///< the service holds all files
};

namespace OnlineTransfer {
/// A file of a sub-order as it is announced; the name counts from the sub-order's folder.
struct TOrderFile {
  QString RelativeFilename;
  qint64 Size = 0;
};
using TOrderFiles = std::vector<TOrderFile>;
}  // namespace OnlineTransfer

struct TUploadFileInfo {
  QString CompleteFilename, RelativeFilename;
  int ExpectedUploadTime = 0;  ///< in milliseconds
};

EXCEPTION_CLASS(EInvalidOrderDataError, ESystemException);
EXCEPTION_CLASS(EChecksumMismatchError, ESourceException);
EXCEPTION_CLASS(EReleaseOrdersFailed, ESourceException);
EXCEPTION_CLASS(EGetOrderStatusFailed, ESourceException);
/// Every other failure of an order call.
EXCEPTION_CLASS(EKavOrderCreationFailed, ESystemException);
