/*
 * Decodes and encodes BMP, JPEG and PNG pictures on top of a base class that builds the file
 * functions from the byte functions. What a format does not override throws ERasterError.
 * JpegScale is used both for telling a JPEG's size and for decoding it, so the size told
 * beforehand is that of the bitmap loaded later.
 */
#include "document/storage/dtpRaster.h"

#include "document/storage/dtpRasterFormats.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"

#include <algorithm>

namespace {
constexpr char NotImplemented[] = "Method not implemented";

void CheckFirstPage(int page) {
  if (page > 0) throw ERasterError("Requested non-existing page");
}

/// How much smaller a JPEG is decoded.
int JpegScale(const TImageFileInfo& info, QSize maxSize) {
  int scale = 1;
  while (scale <= 4 && info.Width >= 2 * scale * maxSize.width() &&
         info.Height >= 2 * scale * maxSize.height())
    scale *= 2;
  return scale;
}
}  // namespace

// This fallback decodes the whole picture just to measure it; a format that can read its size from
// the head should override it.
QSize TdtpRaster::SizeOfImage(const QByteArray& bytes, QSize maxSize) const {
  return LoadImageFromStream(bytes, 0, maxSize).Bounds().size();
}

TBitmap32 TdtpRaster::LoadImageFromStream(const QByteArray&, int, QSize) const {
  throw ERasterError("Loading from stream is not implemented");
}

TBitmap32 TdtpRaster::LoadImageFromFile(const QString& file, int page, QSize maxSize) const {
  // The registered options are asked before the file is read. A format that works on files only
  // has to override this method.
  if (!GetRasterClassOptions(ClassName()).testFlag(ofLoadStream)) throw ERasterError(NotImplemented);
  return LoadImageFromStream(ReadFile(file), page, maxSize);
}

QByteArray TdtpRaster::SaveImageToStream(const TBitmap32&) const { throw ERasterError(NotImplemented); }

void TdtpRaster::SaveImageToFile(const QString& file, const TBitmap32& bitmap) const {
  if (!GetRasterClassOptions(ClassName()).testFlag(ofSaveStream)) throw ERasterError(NotImplemented);
  // The picture is encoded completely before WriteFileSafely is called, so an encoder that throws
  // leaves an existing file alone.
  WriteFileSafely(file, SaveImageToStream(bitmap));
}

QSize TdtpStandardRaster::SizeOfImage(const QByteArray& bytes, QSize maxSize) const {
  const TImageFileInfo info = ReadImageInfo(bytes);
  const int scale = info.Format == TImageFormat::Jpeg ? JpegScale(info, maxSize) : 1;
  // Rounds up, so a remainder still counts as a pixel: a width of 12001 at scale 2 gives 6001. BMP
  // and PNG ignore maxSize when loading, hence their scale of 1.
  return {(info.Width + scale - 1) / scale, (info.Height + scale - 1) / scale};
}

bool TdtpBmpFormat::CanLoad(const QByteArray& bytes) const {
  return DetectImageFormat(bytes) == TImageFormat::Bmp;
}

TBitmap32 TdtpBmpFormat::LoadImageFromStream(const QByteArray& bytes, int page, QSize) const {
  CheckFirstPage(page);
  return LoadBmp(bytes);
}

QByteArray TdtpBmpFormat::SaveImageToStream(const TBitmap32& bitmap) const {
  return EncodeBmp(bitmap, TBmpDepth::Bits32);
}

bool TdtpJpgFormat::CanLoad(const QByteArray& bytes) const {
  return DetectImageFormat(bytes) == TImageFormat::Jpeg;
}

TBitmap32 TdtpJpgFormat::LoadImageFromStream(const QByteArray& bytes, int page, QSize maxSize) const {
  CheckFirstPage(page);
  // The divisor itself is passed on as the enum value. An error from ReadImageInfo is not caught
  // below, since without the head there is nothing to rescue.
  const auto scale = static_cast<TJpegScale>(JpegScale(ReadImageInfo(bytes), maxSize));
  try {
    return LoadJpeg(bytes, scale);
  } catch (const EImageError& error) {
    // A page that was made with a photo whose last lines are missing must not lose it.
    LogExceptAction("TdtpJpgFormat", "LoadImageFromStream", error, eaRemoved, {}, llWarn);
    // The second try uses the same scale, so the bitmap still fits the size told by SizeOfImage.
    // If it throws too, the caller gets that exception.
    return LoadJpegWithoutEnd(bytes, scale);
  }
}

QByteArray TdtpJpgFormat::SaveImageToStream(const TBitmap32& bitmap) const {
  // CompressionQuality may be 0, but the encoder is given at least 1.
  return EncodeJpeg(bitmap, {.Quality = std::clamp(CompressionQuality, 1, 100)});
}

bool TdtpPngFormat::CanLoad(const QByteArray& bytes) const {
  return DetectImageFormat(bytes) == TImageFormat::Png;
}

TBitmap32 TdtpPngFormat::LoadImageFromStream(const QByteArray& bytes, int, QSize) const {
  return LoadPng(bytes);
}

/// Pictures are put away while people work; saving quickly matters more than the last bytes.
QByteArray TdtpPngFormat::SaveImageToStream(const TBitmap32& bitmap) const {
  return EncodePng(bitmap, 0, TPngCompression::Fast);
}
