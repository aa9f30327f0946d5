#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QFlags>
#include <QSize>
#include <QString>

#include <stdexcept>

class ERasterError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// What a form of picture file can do and hold.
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
  ofNoListing = 1 << 13
};
Q_DECLARE_FLAGS(TdtpRasterOptions, TdtpRasterOption)
Q_DECLARE_OPERATORS_FOR_FLAGS(TdtpRasterOptions)

/// Reads and writes one form of picture file. A form that works on bytes gets its files for nothing; what a
/// form cannot do raises ERasterError. Pages count from 0. Where the form allows it, pictures at least twice
/// `maxSize` both ways are decoded smaller.
class TdtpRaster {
 public:
  virtual ~TdtpRaster() = default;
  /// The name under which it is registered.
  virtual QString ClassName() const = 0;

  virtual bool CanLoad(const QByteArray& /*bytes*/) const { return true; }
  virtual int GetPageCount(const QByteArray& /*bytes*/) const { return 1; }
  /// The size of the first page as it would be loaded.
  virtual QSize SizeOfImage(const QByteArray& bytes, QSize maxSize) const;

  virtual TBitmap32 LoadImageFromStream(const QByteArray& bytes, int page, QSize maxSize) const;
  virtual TBitmap32 LoadImageFromFile(const QString& file, int page, QSize maxSize) const;
  virtual QByteArray SaveImageToStream(const TBitmap32& bitmap) const;
  virtual void SaveImageToFile(const QString& file, const TBitmap32& bitmap) const;
};

/// The forms that come with the program; they tell their size without being decoded.
class TdtpStandardRaster : public TdtpRaster {
 public:
  QSize SizeOfImage(const QByteArray& bytes, QSize maxSize) const override;
};

class TdtpBmpFormat final : public TdtpStandardRaster {
 public:
  QString ClassName() const override { return "TdtpBmpFormat"; }
  bool CanLoad(const QByteArray& bytes) const override;
  TBitmap32 LoadImageFromStream(const QByteArray& bytes, int page, QSize maxSize) const override;
  QByteArray SaveImageToStream(const TBitmap32& bitmap) const override;
};

class TdtpJpgFormat final : public TdtpStandardRaster {
 public:
  QString ClassName() const override { return "TdtpJpgFormat"; }
  bool CanLoad(const QByteArray& bytes) const override;
  TBitmap32 LoadImageFromStream(const QByteArray& bytes, int page, QSize maxSize) const override;
  QByteArray SaveImageToStream(const TBitmap32& bitmap) const override;  ///< without alpha

  int CompressionQuality = 80;  ///< 0 to 100
};

class TdtpPngFormat final : public TdtpStandardRaster {
 public:
  QString ClassName() const override { return "TdtpPngFormat"; }
  bool CanLoad(const QByteArray& bytes) const override;
  TBitmap32 LoadImageFromStream(const QByteArray& bytes, int page, QSize maxSize) const override;
  QByteArray SaveImageToStream(const TBitmap32& bitmap) const override;
};
