#include "foundation/imaging/ImageEnTools.h"

#include "foundation/core/BaseException.h"
#include "foundation/core/ILogger.h"
#include "foundation/imaging/PhotoFile.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Turn.h"
#include "platform/images/Exif.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Format.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

double ToRadians(double degrees) { return degrees * std::numbers::pi / 180; }

/// The part of the turned picture that lies around its centre; counter-clockwise.
TBitmap32 RotatedPart(const TBitmap32& source, double degrees, int width, int height) {
  const double cosine = std::cos(ToRadians(degrees)), sine = std::sin(ToRadians(degrees));
  const double centerX = source.Width() / 2.0, centerY = source.Height() / 2.0;
  TBitmap32 result;
  result.SetSize(width, height);
  ParallelRows(height, width, [&](int first, int end) {
    for (int y = first; y < end; ++y)
      for (int x = 0; x < width; ++x) {
        const double right = x + 0.5 - width / 2.0, down = y + 0.5 - height / 2.0;
        result.SetPixel(x, y,
                        source.PixelBilinear(centerX + right * cosine - down * sine,
                                             centerY + right * sine + down * cosine));
      }
  });
  return result;
}

/// Quarter turns keep every pixel; any other angle gets the box around the turned picture.
void TurnClockwise(TBitmap32& bitmap, double degrees) {
  const double turn = std::fmod(std::fmod(degrees, 360) + 360, 360);
  if (turn == 90) return TurnRight(bitmap);
  if (turn == 180) return TurnAround(bitmap);
  if (turn == 270) return TurnLeft(bitmap);
  if (turn == 0) return;
  const double cosine = std::abs(std::cos(ToRadians(turn))), sine = std::abs(std::sin(ToRadians(turn)));
  const double width = bitmap.Width() * cosine + bitmap.Height() * sine;
  const double height = bitmap.Width() * sine + bitmap.Height() * cosine;
  bitmap.SetOuterColor(TColor32::FromArgb(255, 255, 255, 255));
  bitmap =
      RotatedPart(bitmap, -turn, static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)));
}
}  // namespace

namespace ImageEnTools {

bool JpegRotate(const QString& source, const QString& target, float degrees) {
  int longestEdge = 0;
  try {
    const QByteArray photo = ReadFile(source);
    const TImageFileInfo info = ReadImageInfo(photo);
    longestEdge = std::max(info.Width, info.Height);
    TBitmap32 bitmap = LoadImageBytes(photo);
    TurnClockwise(bitmap, degrees);
    TJpegOptions options = KeptFrom(info, BestQuality);
    options.Exif = WithExifOrientation(options.Exif, 1);
    WriteFileSafely(target, EncodeJpeg(bitmap, options));
    return true;
  } catch (const std::exception& error) {
    const QString text =
        "Error (%s) with message \"%s\" occured and is ignored. False will be returned. Size of the longest "
        "image-edge: %d";
    TDefaultLogger::GetInstance()->Warn(
        "ImageEnTools.JpegRotate",
        Format(text, {ExceptionClassName(error), ExceptionMessage(error), qint64{longestEdge}}));
    return false;
  }
}

TBitmap32 RotateAndCrop(int degrees, const TBitmap32& bitmap) {
  const TRotatedSize part = ImageSizeAfterRotateAndCrop(degrees, bitmap.Width(), bitmap.Height());
  const auto length = [](double center, double size) {
    return std::max(1, static_cast<int>(std::floor(center + size / 2) - std::ceil(center - size / 2)));
  };
  if (degrees % 360 == 0) return bitmap;
  return RotatedPart(bitmap, degrees, length(part.CenterX, part.Width), length(part.CenterY, part.Height));
}

TRotatedSize ImageSizeAfterRotateAndCrop(int degrees, double width, double height) {
  const double cosine = std::abs(std::cos(ToRadians(degrees))), sine = std::abs(std::sin(ToRadians(degrees)));
  const double boxWidth = width * cosine + height * sine, boxHeight = width * sine + height * cosine;
  const double factor = std::min(width / boxWidth, height / boxHeight);
  return {width * factor, height * factor, boxWidth / 2, boxHeight / 2};
}

bool IsImageEdited(const QString& file, const QStringList& programs, const QStringList& ignoredPrograms) {
  const TImageFileInfo info = ReadImageInfo(file);
  const auto isNamed = [&info](const QStringList& names) {
    return std::ranges::any_of(
        names, [&info](const QString& name) { return info.Software.toUpper().contains(name.toUpper()); });
  };
  if (info.Exif.isEmpty() || isNamed(programs)) return true;
  return !isNamed(ignoredPrograms) && info.DateTime != info.DateTimeOriginal;
}

void CastColorRange(TBitmap32& image, TColor rangeBegin, TColor rangeEnd, TColor target) {
  const auto [lowest, highest] = std::minmax({ResolveColor(rangeBegin), ResolveColor(rangeEnd)});
  const TColor32 replacement = ToColor32(ResolveColor(target));
  for (quint32& pixel : image.Pixels()) {
    const TColor color = ToColor({pixel});
    if (color >= lowest && color <= highest) pixel = (pixel & 0xFF000000) | (replacement.Value & 0x00FFFFFF);
  }
}

}  // namespace ImageEnTools
