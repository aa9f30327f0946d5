#include "foundation/imaging/PhotoFile.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Png.h"
#include "platform/text/Text.h"

#include <QFileInfo>

TJpegOptions KeptFrom(const TImageFileInfo& photo, int quality) {
  // Grey and ink pictures are colour pictures now, which their profile does not describe.
  const bool hasColors =
      photo.ColorSpace == TJpegColorSpace::Rgb || photo.ColorSpace == TJpegColorSpace::YCbCr;
  return {.Quality = quality,
          .Dpi = photo.DpiX,
          .Exif = photo.Exif,
          .IccProfile = hasColors ? photo.IccProfile : QByteArray()};
}

void SavePhoto(const TBitmap32& bitmap, const QString& file, const TJpegOptions& options) {
  const bool isPng = SameText(ExtensionOf(file), u".PNG");
  WriteFileSafely(file, isPng ? EncodePng(bitmap, options.Dpi, TPngCompression::Small, options.Exif)
                              : EncodeJpeg(bitmap, options));
}

void CopyFileTime(const QString& from, const QString& to) {
  QFile target(ResolvePath(to));
  if (target.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
    target.setFileTime(QFileInfo(ResolvePath(from)).lastModified(), QFileDevice::FileModificationTime);
}
