#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// The decoder can leave out detail while it reads: sides of 1/2, 1/4 or 1/8, rounded up.
enum class TJpegScale { Full = 1, Half = 2, Quarter = 4, Eighth = 8 };

/// Any JPEG, opaque, pixels as they are stored (never turned by EXIF). CMYK pictures become sRGB by their own
/// profile, or by that of ordinary prints; the profile of others is not applied. Raises EImageError, also
/// for a file that ends before its picture does.
TBitmap32 LoadJpeg(const QByteArray& bytes, TJpegScale scale = TJpegScale::Full);

/// A photo that only misses its last lines, which are grey: old documents hold such photos, and printed them.
/// Raises EImageError when more than a tenth is missing, for that is nothing to print unasked.
TBitmap32 LoadJpegWithoutEnd(const QByteArray& bytes, TJpegScale scale = TJpegScale::Full);

struct TJpegOptions {
  int Quality = 80;  ///< 1 to 100
  bool Progressive = false;
  double Dpi = 0;  ///< 0 says nothing about it
  /// The EXIF block of the original (TImageFileInfo::Exif). It is kept byte for byte; only its thumbnail is
  /// made anew, at most 160 pixels on each side. One that is too large for a JPEG is left out.
  QByteArray Exif = {};
  QByteArray IccProfile = {};
};

/// Alpha is dropped.
QByteArray EncodeJpeg(const TBitmap32& bitmap, const TJpegOptions& options = {});
