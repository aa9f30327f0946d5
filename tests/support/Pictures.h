#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// A picture with smooth areas, edges and some texture, all opaque.
TBitmap32 PhotoLike(int width, int height);

/// The largest difference of any colour channel between two pictures of one size, and the mean one.
int LargestDifference(const TBitmap32& left, const TBitmap32& right);
double MeanDifference(const TBitmap32& left, const TBitmap32& right);

/// A JPEG of one colour as other programs write them: 1 grey, 3 YCbCr, 4 inks, of which `sample` gives a
/// pixel.
struct TForeignJpeg {
  QByteArray Sample = {};
  bool IsYcck = false, HasAdobeMark = false, IsProgressive = false;
  int Width = 40, Height = 24;
};
QByteArray MakeForeignJpeg(const TForeignJpeg& wanted);

/// An EXIF block with dates, software, orientation, position and a small thumbnail.
QByteArray MakeExif();
