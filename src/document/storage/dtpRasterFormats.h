#pragma once

#include "document/storage/dtpRaster.h"

#include <memory>

struct TRasterClassHolder {
  std::shared_ptr<const TdtpRaster> Raster;
  QString FormatName;
  QString Extensions;  ///< such as ".jpg;.jp;.jpeg;"
  TdtpRasterOptions Options;
};

/// Windows bitmaps, JPEG and PNG are always there; others are added before any thread reads a picture. A
/// class that is registered again keeps its place in the order.
void RegisterRasterClass(std::shared_ptr<const TdtpRaster> raster, const QString& formatName,
                         const QString& extensions, TdtpRasterOptions options);
/// By the extension of the file name; null when none fits.
const TRasterClassHolder* RasterClassFromExt(const QString& fileName);
/// None for a class that is not registered.
TdtpRasterOptions GetRasterClassOptions(const QString& className);

/// Loads and saves pictures in the form that their content or, for saving, their extension says.
class TdtpImageFiler {
 public:
  static constexpr QSize DefaultMaxSize{4000, 4000};

  /// The class of the extension if it accepts the bytes, else the first that does; null when none does.
  static const TRasterClassHolder* DetermineFormat(const QByteArray& bytes, const QString& extension = {});

  static TBitmap32 LoadDib(const QString& file, QSize maxSize = DefaultMaxSize, int page = 0);
  static TBitmap32 LoadImageFromStream(const QByteArray& bytes, const QString& extension,
                                       QSize maxSize = DefaultMaxSize, int page = 0);
  /// The size of the bitmap that loading would give; empty when that would raise.
  static QSize SizeOfImage(const QByteArray& bytes, QSize maxSize = DefaultMaxSize);
  static int GetPageCount(const QByteArray& bytes, const QString& extension);

  static QByteArray SaveImageToStream(const TBitmap32& bitmap, const QString& extension);
  /// `extension` counts for a file whose name has none. Returns the size of the file.
  static qint64 SaveDib(const TBitmap32& bitmap, const QString& file, const QString& extension = {});
};
