#include "document/tools/FullPhotoCrop.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/storage/dtpRasterFormats.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <algorithm>
#include <cmath>

QString PrintedPhotoOf(TdtpCropBitmap& box, const QString& imagesFolder) {
  const QString own = imagesFolder + FileNameOf(box.Image().GetFileName()), shown = box.FullPhotoFile();
  return HasContent(own) || !HasContent(shown) ? own : shown;
}

QSize WorkingCopySize(const QString& file) { return TdtpImageFiler::SizeOfImage(ReadFile(file)); }

TCropRect CarriedOver(const TCropRect& crop, QSize working, QSize full) {
  const double x = double(full.width()) / working.width(), y = double(full.height()) / working.height();
  const auto edge = [](double value) { return static_cast<int>(std::clamp(value, -1e9, 1e9)); };
  return {edge(std::ceil(crop.Left * x)), edge(std::ceil(crop.Top * y)), edge(std::floor(crop.Right * x)),
          edge(std::floor(crop.Bottom * y))};
}

bool LiesInside(const TCropRect& crop, QSize photo) {
  return crop.Left >= 0 && crop.Top >= 0 && crop.Right <= photo.width() && crop.Bottom <= photo.height() &&
         crop.Width() > 0 && crop.Height() > 0;
}
