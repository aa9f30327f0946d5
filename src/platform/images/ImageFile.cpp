/*
 * Loads and saves whole picture files by choosing the codec: by the first bytes when loading, by
 * the extension when saving. Only JPEG makes use of the scale; other pictures come in full size.
 */
#include "platform/images/ImageFile.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "platform/images/QtReader.h"
#include "platform/text/Text.h"

TBitmap32 LoadImageBytes(const QByteArray& bytes, TJpegScale scale) {
  switch (DetectImageFormat(bytes)) {
    case TImageFormat::Jpeg:
      return LoadJpeg(bytes, scale);
    case TImageFormat::Png:
      return LoadPng(bytes);
    case TImageFormat::Bmp:
      return LoadBmp(bytes);
    default:
      return LoadByQt(bytes, 24);  // a TIFF alone takes 17
  }
}

TBitmap32 LoadImageFile(const QString& file, TJpegScale scale) {
  return LoadImageBytes(ReadFile(file), scale);
}

// The picture is encoded completely before WriteFileSafely is called, so an exception from the
// encoder leaves an existing file untouched.
void SaveImageFile(const TBitmap32& bitmap, const QString& file, const TJpegOptions& options) {
  const QString extension = ExtensionOf(file);
  if (SameText(extension, u".png"))
    WriteFileSafely(file, EncodePng(bitmap, options.Dpi));
  else if (SameText(extension, u".bmp"))
    WriteFileSafely(file, EncodeBmp(bitmap, TBmpDepth::Bits24));
  else
    WriteFileSafely(file, EncodeJpeg(bitmap, options));
}
