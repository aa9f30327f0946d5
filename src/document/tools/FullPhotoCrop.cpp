/*
 * Finds the full photo behind a photo box and scales the box's crop from working copy to full
 * photo, where LiesInside can check it.
 */
#include "document/tools/FullPhotoCrop.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/storage/dtpRasterFormats.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <algorithm>
#include <cmath>

// A box showing ".../B/Images/a.jpg" in project A gets A's own "Images/a.jpg" if that has content,
// else B's. `imagesFolder` must end with a slash.
QString PrintedPhotoOf(TdtpCropBitmap& box, const QString& imagesFolder) {
  const QStringList shown = NativePath(box.Image().GetFileName()).split('/');
  const QString photo = shown.last(), own = imagesFolder + photo, other = shown.value(shown.size() - 3);
  if (HasContent(own) || !IsPlainName(photo) || !IsPlainName(other)) return own;
  const QString projects = FolderOf(FolderOf(imagesFolder.chopped(1)).chopped(1)),
                late = projects + other + "/Images/" + photo;
  return HasContent(late) ? late : own;
}

QSize WorkingCopySize(const QString& file) { return TdtpImageFiler::SizeOfImage(ReadFile(file)); }

// Rounds inwards: at 1000 to 2500 pixels, Left 3 becomes 8 (7.5) and Right 101 becomes 252
// (252.5). `working` must not be empty, being the divisor.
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
