#include "document/storage/dtpRasterFormats.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "platform/text/Format.h"

#include <algorithm>
#include <vector>

namespace {
/// How much smaller a JPEG is decoded.
int JpegScale(const TImageFileInfo& info, QSize maxSize) {
  int scale = 1;
  while (scale <= 4 && info.Width >= 2 * scale * maxSize.width() &&
         info.Height >= 2 * scale * maxSize.height())
    scale *= 2;
  return scale;
}

class TdtpBmpFormat : public TdtpRaster {
 public:
  bool CanLoad(const QByteArray& bytes) const override {
    return DetectImageFormat(bytes) == TImageFormat::Bmp;
  }
  TBitmap32 LoadImage(const QByteArray& bytes, QSize) const override { return LoadBmp(bytes); }
  QByteArray SaveImage(const TBitmap32& bitmap) const override {
    return EncodeBmp(bitmap, TBmpDepth::Bits32);
  }
};

class TdtpJpgFormat : public TdtpRaster {
 public:
  bool CanLoad(const QByteArray& bytes) const override {
    return DetectImageFormat(bytes) == TImageFormat::Jpeg;
  }
  TBitmap32 LoadImage(const QByteArray& bytes, QSize maxSize) const override {
    const auto scale = static_cast<TJpegScale>(JpegScale(ReadImageInfo(bytes), maxSize));
    try {
      return LoadJpeg(bytes, scale);
    } catch (const EImageError& error) {
      // A page that was made with a photo whose last lines are missing must not lose it.
      LogExceptAction("TdtpJpgFormat", "LoadImage", error, eaRemoved, {}, llWarn);
      return LoadJpegWithoutEnd(bytes, scale);
    }
  }
  QByteArray SaveImage(const TBitmap32& bitmap) const override { return EncodeJpeg(bitmap); }
};

class TdtpPngFormat : public TdtpRaster {
 public:
  bool CanLoad(const QByteArray& bytes) const override {
    return DetectImageFormat(bytes) == TImageFormat::Png;
  }
  TBitmap32 LoadImage(const QByteArray& bytes, QSize) const override { return LoadPng(bytes); }
  /// Pictures are put away while people work; saving quickly matters more than the last bytes.
  QByteArray SaveImage(const TBitmap32& bitmap) const override {
    return EncodePng(bitmap, 0, TPngCompression::Fast);
  }
};

const std::vector<TRasterClassHolder>& Holders() {
  static const std::vector<TRasterClassHolder> holders = {
      {"TdtpBmpFormat", ".bmp;.dib;", std::make_shared<TdtpBmpFormat>()},
      {"TdtpJpgFormat", ".jpg;.jp;.jpeg;", std::make_shared<TdtpJpgFormat>()},
      {"TdtpPngFormat", ".png;", std::make_shared<TdtpPngFormat>()},
  };
  return holders;
}

const TRasterClassHolder* Find(const QString& extension) {
  const QString wanted = extension.toLower() + ';';
  const auto found = std::ranges::find_if(
      Holders(), [&wanted](const TRasterClassHolder& holder) { return holder.Extensions.contains(wanted); });
  return extension.isEmpty() || found == Holders().end() ? nullptr : &*found;
}

const TRasterClassHolder* FindByContent(const QByteArray& bytes) {
  const auto found = std::ranges::find_if(
      Holders(), [&bytes](const TRasterClassHolder& holder) { return holder.Raster->CanLoad(bytes); });
  return found == Holders().end() ? nullptr : &*found;
}
}  // namespace

const TRasterClassHolder* RasterClassFromExt(const QString& fileName) { return Find(ExtensionOf(fileName)); }

TBitmap32 TdtpImageFiler::LoadDib(const QString& file, QSize maxSize) {
  return LoadImageFromStream(ReadFile(file), ExtensionOf(file), maxSize);
}

TBitmap32 TdtpImageFiler::LoadImageFromStream(const QByteArray& bytes, const QString& extension,
                                              QSize maxSize) {
  const TRasterClassHolder* found = FindByContent(bytes);
  if (!found) throw ERasterError(Format("Unknown raster format \"%s\"", {extension}).toStdString());
  return found->Raster->LoadImage(bytes, maxSize.isEmpty() ? DefaultMaxSize : maxSize);
}

QSize TdtpImageFiler::SizeOfImage(const QByteArray& bytes, QSize maxSize) {
  if (!FindByContent(bytes)) return {};
  try {
    const TImageFileInfo info = ReadImageInfo(bytes);
    const int scale = info.Format == TImageFormat::Jpeg ? JpegScale(info, maxSize) : 1;
    return {(info.Width + scale - 1) / scale, (info.Height + scale - 1) / scale};
  } catch (const EImageError&) {
    return {};
  }
}

QByteArray TdtpImageFiler::SaveImageToStream(const TBitmap32& bitmap, const QString& extension) {
  const TRasterClassHolder* holder = Find(extension);
  if (!holder) throw ERasterError(Format("Cannot save format \"%s\"", {extension}).toStdString());
  return holder->Raster->SaveImage(bitmap);
}

qint64 TdtpImageFiler::SaveDib(const TBitmap32& bitmap, const QString& file, const QString& extension) {
  const QString own = ExtensionOf(file);
  const QByteArray bytes = SaveImageToStream(bitmap, own.isEmpty() ? extension : own);
  WriteFileSafely(file, bytes);
  return bytes.size();
}
