#pragma once

#include "platform/text/DateTime.h"

#include <QByteArray>
#include <QString>

#include <optional>

/// What a file holds, whatever its extension says. `Other` is all that Qt's readers know besides (TIFF, WebP,
/// ...).
enum class TImageFormat { Unknown, Jpeg, Png, Bmp, Other };

enum class TJpegColorSpace { Unknown, Grey, Rgb, YCbCr, Cmyk, Ycck };

struct TGpsPosition {
  double Latitude = 0;   ///< degrees, north is positive
  double Longitude = 0;  ///< degrees, east is positive
};

/// What the file says about its picture, read without decoding it.
struct TImageFileInfo {
  TImageFormat Format = TImageFormat::Unknown;
  int Width = 0, Height = 0;  ///< as the pixels are stored, never turned
  int BitsPerPixel = 0;
  TJpegColorSpace ColorSpace = TJpegColorSpace::Unknown;  ///< JPEG only
  bool IsProgressive = false;                             ///< JPEG only
  bool HasBestQuality = false;  ///< JPEG only: encoded with quality 100, as hardly any camera does
  double DpiX = 0, DpiY = 0;    ///< 0 where the file gives no measure
  int Orientation = 1;  ///< EXIF: 1 upright, 3 to be turned by 180 degrees, 6 by 90 clockwise, 8 by 270

  QByteArray IccProfile;  ///< empty without one
  QByteArray Exif;        ///< the whole block without its "Exif" mark; empty without one
  TDateTime DateTime = 0, DateTimeOriginal = 0, DateTimeDigitized = 0;  ///< 0 where missing
  QString Software;
  std::optional<TGpsPosition> Gps;
  QByteArray Thumbnail;  ///< the small JPEG inside the EXIF block; empty without one
  /// JPEG and PNG: where the head ends, into which programs write dates, ratings and the like.
  qint64 HeadSize = 0;
};

/// By the first eight bytes; Unknown also for what only Qt's readers know.
TImageFormat DetectImageFormat(const QByteArray& start);

/// Costs microseconds, for only the head of the file is read. Raises EFileError, and EImageError when it is
/// no picture or its head is damaged; damaged EXIF data count as missing.
TImageFileInfo ReadImageInfo(const QString& file);
TImageFileInfo ReadImageInfo(const QByteArray& bytes);
