#pragma once

#include "document/photos/dtpCropBitmap.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/ImagingTypes.h"

/// A photo box keeps its crop in pixels of the small copy that the editor shows. When the same part does not
/// lie inside the full photo, the box gets the largest part in the photo's middle.
class TDtpCropShapeRepairer : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDtpCropShapeRepairer)
 public:
  /// True when the box has a new crop. Raises EFileNotExists when a copy of the photo is missing, and
  /// EInvalidImageData for one that cannot be measured.
  bool RepairShape(const QString& datFilename, TdtpCropBitmap& cropBitmap);
};
