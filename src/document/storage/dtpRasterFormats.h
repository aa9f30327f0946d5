#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QFlags>
#include <QSize>
#include <QString>

#include <functional>
#include <memory>
#include <stdexcept>

class ERasterError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

enum TdtpRasterOption {
  ofLoadStream = 1 << 0,
  ofLoadFile = 1 << 1,
  ofSaveStream = 1 << 2,
  ofSaveFile = 1 << 3,
  ofHasThumb = 1 << 4,
  ofMultiPage = 1 << 5,
  ofHasAlpha = 1 << 6,
  ofToMetafile = 1 << 7,
  ofFlexSize = 1 << 8,
  ofLossy = 1 << 9,
  ofExif = 1 << 10,
  ofIptc = 1 << 11,
  ofComment = 1 << 12,
  ofNoListing = 1 << 13,
};
using TdtpRasterOptions = QFlags<TdtpRasterOption>;
Q_DECLARE_OPERATORS_FOR_FLAGS(TdtpRasterOptions)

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
  QString ClassName, FormatName;
  QString Extensions;  ///< such as ".jpg;.jp;.jpeg;"
  TdtpRasterOptions Options;
  std::shared_ptr<const TdtpRaster> Raster;
};

/// Windows bitmaps, JPEG and PNG are there from the start. A class name that is there already is replaced.
void RegisterRasterClass(const TRasterClassHolder& holder);
/// By the extension of the file name; null when none fits.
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
  static void SaveDib(const TBitmap32& bitmap, const QString& file);
  static QByteArray SaveImageToStream(const TBitmap32& bitmap, const QString& extension);
};
