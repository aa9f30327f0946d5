#include "platform/graphics/Bitmap32.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

TBitmap32::TBitmap32(int width, int height, TColor32 fill) {
  SetSize(width, height);
  Clear(fill);
}

TBitmap32::TBitmap32(const TBitmap32& other)
    : FMasterAlpha(other.FMasterAlpha), FOuterColor(other.FOuterColor) {
  SetSize(other.FWidth, other.FHeight);
  std::ranges::copy(other.Pixels(), FPixels.get());
}

TBitmap32::TBitmap32(TBitmap32&& other) noexcept
    : FWidth(std::exchange(other.FWidth, 0)),
      FHeight(std::exchange(other.FHeight, 0)),
      FMasterAlpha(other.FMasterAlpha),
      FOuterColor(other.FOuterColor),
      FPixels(std::move(other.FPixels)) {}

TBitmap32& TBitmap32::operator=(TBitmap32 other) noexcept {
  std::swap(FWidth, other.FWidth);
  std::swap(FHeight, other.FHeight);
  FMasterAlpha = other.FMasterAlpha;
  FOuterColor = other.FOuterColor;
  std::swap(FPixels, other.FPixels);
  return *this;
}

TBitmap32 TBitmap32::FromImage(const QImage& image) {
  const QImage source = image.convertToFormat(QImage::Format_ARGB32);
  TBitmap32 result;
  result.SetSize(source.width(), source.height());
  for (int y = 0; y < source.height(); ++y)
    std::memcpy(result.Line(y), source.constScanLine(y),
                static_cast<size_t>(source.width()) * sizeof(quint32));
  return result;
}

void TBitmap32::SetSize(int width, int height) {
  width = std::max(width, 0), height = std::max(height, 0);
  if (width == FWidth && height == FHeight) return;
  FPixels.reset();  // first, so that two large pictures never stand side by side
  FWidth = FHeight = 0;
  FPixels =
      std::make_unique_for_overwrite<quint32[]>(static_cast<size_t>(width) * static_cast<size_t>(height));
  FWidth = width, FHeight = height;
}

void TBitmap32::Clear(TColor32 color) { std::ranges::fill(Pixels(), color.Value); }

TColor32 TBitmap32::PixelSafe(int x, int y) const {
  return x >= 0 && y >= 0 && x < FWidth && y < FHeight ? Pixel(x, y) : FOuterColor;
}

TColor32 TBitmap32::PixelBilinear(double x, double y) const {
  // Far outside, also where the numbers would not fit.
  if (!(x > -1 && y > -1 && x < FWidth + 1.0 && y < FHeight + 1.0)) return FOuterColor;
  const int fixedX = static_cast<int>(std::lrint((x - 0.5) * 256)),
            fixedY = static_cast<int>(std::lrint((y - 0.5) * 256));
  const int left = fixedX >> 8, top = fixedY >> 8, toRight = fixedX & 255, toBottom = fixedY & 255;
  const TColor32 corners[] = {PixelSafe(left, top), PixelSafe(left + 1, top), PixelSafe(left, top + 1),
                              PixelSafe(left + 1, top + 1)};
  const qint64 shares[] = {(256 - toRight) * (256 - toBottom), toRight * (256 - toBottom),
                           (256 - toRight) * toBottom, toRight * toBottom};
  qint64 alpha = 0;
  for (int i = 0; i < 4; ++i) alpha += shares[i] * corners[i].Alpha();
  qint64 red = 0, green = 0, blue = 0, whole = 0;
  for (int i = 0; i < 4; ++i) {
    // Where all is transparent, the colour below it is still kept.
    const qint64 weight = alpha == 0 ? shares[i] : shares[i] * corners[i].Alpha();
    whole += weight;
    red += weight * corners[i].Red();
    green += weight * corners[i].Green();
    blue += weight * corners[i].Blue();
  }
  const auto rounded = [](qint64 sum, qint64 count) { return static_cast<int>((sum + count / 2) / count); };
  return TColor32::FromArgb(rounded(alpha, 65536), rounded(red, whole), rounded(green, whole),
                            rounded(blue, whole));
}

QImage TBitmap32::AsImage() {
  return {reinterpret_cast<uchar*>(FPixels.get()), FWidth, FHeight, static_cast<qsizetype>(FWidth) * 4,
          QImage::Format_ARGB32};
}

const QImage TBitmap32::AsImage() const {
  return {reinterpret_cast<const uchar*>(FPixels.get()), FWidth, FHeight, static_cast<qsizetype>(FWidth) * 4,
          QImage::Format_ARGB32};
}
