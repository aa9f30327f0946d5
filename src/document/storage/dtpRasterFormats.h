#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QSize>
#include <QString>

#include <memory>
#include <stdexcept>

class ERasterError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// One form of picture file.
class TdtpRaster {
 public:
  virtual ~TdtpRaster() = default;
  virtual bool CanLoad(const QByteArray& bytes) const = 0;
  /// Where the form allows it, pictures at least twice `maxSize` both ways are decoded smaller.
  virtual TBitmap32 LoadImage(const QByteArray& bytes, QSize maxSize) const = 0;
  virtual QByteArray SaveImage(const TBitmap32& bitmap) const = 0;
};

struct TRasterClassHolder {
  QString ClassName;
  QString Extensions;  ///< such as ".jpg;.jp;.jpeg;"
  std::shared_ptr<const TdtpRaster> Raster;
};

/// Windows bitmaps, JPEG or PNG by the extension of the file name; null when none fits.
const TRasterClassHolder* RasterClassFromExt(const QString& fileName);

/// Loads and saves pictures in the form that their content or, for saving, their extension says.
class TdtpImageFiler {
 public:
  static constexpr QSize DefaultMaxSize{4000, 4000};

  static TBitmap32 LoadDib(const QString& file, QSize maxSize = DefaultMaxSize);
  static TBitmap32 LoadImageFromStream(const QByteArray& bytes, const QString& extension,
                                       QSize maxSize = DefaultMaxSize);
  /// That of the bitmap that the above would give, without decoding it; empty when it would raise.
  static QSize SizeOfImage(const QByteArray& bytes, QSize maxSize = DefaultMaxSize);
  static QByteArray SaveImageToStream(const TBitmap32& bitmap, const QString& extension);
  /// `extension` counts for a file whose name has none. Returns the size of the file.
  static qint64 SaveDib(const TBitmap32& bitmap, const QString& file, const QString& extension = {});
};
