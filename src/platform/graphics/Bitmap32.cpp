/*
 * Owns a block of 32-bit pixels and copies, moves, resizes and shares it with QImage. Each change
 * of size goes through SetSize, which keeps width, height and memory in step; the constructors and
 * FromImage fill the block afterwards.
 */
#include "platform/graphics/Bitmap32.h"

#include "platform/graphics/Sample.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstring>
#include <utility>

namespace {
/// Handing out the memory of a photo in pages of 4 kB takes the system longer than decoding the photo takes
/// us.
void AskForLargePages(std::span<quint32> pixels) {
  constexpr size_t largePage = 2 << 20;
  void* first = pixels.data();
  size_t length = pixels.size_bytes();
  // std::align moves to the next 2 MB boundary and shortens the length, or returns null where no
  // whole page fits. With 7,245,824 bytes left, three pages or 6,291,456 bytes are asked for.
  if (std::align(largePage, largePage, first, length))
    static_cast<void>(madvise(first, length - length % largePage, MADV_HUGEPAGE));  // a wish, no more
}
}  // namespace

TBitmap32::TBitmap32(int width, int height, TColor32 fill) {
  SetSize(width, height);
  Clear(fill);
}

TBitmap32::TBitmap32(const TBitmap32& other)
    : FMasterAlpha(other.FMasterAlpha), FOuterColor(other.FOuterColor) {
  SetSize(other.FWidth, other.FHeight);
  std::ranges::copy(other.Pixels(), FPixels.get());
}

// The source's size becomes 0 along with its pointer, so it is a valid empty bitmap afterwards.
TBitmap32::TBitmap32(TBitmap32&& other) noexcept
    : FWidth(std::exchange(other.FWidth, 0)),
      FHeight(std::exchange(other.FHeight, 0)),
      FMasterAlpha(other.FMasterAlpha),
      FOuterColor(other.FOuterColor),
      FPixels(std::move(other.FPixels)) {}

// Taking the argument by value serves copies and moves alike; the old pixels leave with it.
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
  // Row by row, because an image's rows may lie further apart than its width.
  for (int y = 0; y < source.height(); ++y)
    std::memcpy(result.Line(y), source.constScanLine(y),
                static_cast<size_t>(source.width()) * sizeof(quint32));
  return result;
}

void TBitmap32::SetSize(int width, int height) {
  width = std::max(width, 0), height = std::max(height, 0);
  if (width == FWidth && height == FHeight) return;
  FPixels.reset();  // first, so that two large pictures never stand side by side
  // If the allocation throws, the bitmap is left empty rather than with a size and no memory.
  FWidth = FHeight = 0;
  FPixels =
      std::make_unique_for_overwrite<quint32[]>(static_cast<size_t>(width) * static_cast<size_t>(height));
  FWidth = width, FHeight = height;
  AskForLargePages(Pixels());
}

void TBitmap32::Clear(TColor32 color) { std::ranges::fill(Pixels(), color.Value); }

TColor32 TBitmap32::PixelSafe(int x, int y) const {
  return x >= 0 && y >= 0 && x < FWidth && y < FHeight ? Pixel(x, y) : FOuterColor;
}

TColor32 TBitmap32::PixelBilinear(double x, double y) const {
  const QPointF here;
  TColor32 color;
  SampleLine(*this, {x, y}, {}, {&here, 1}, {&color.Value, 1});
  return color;
}

QImage TBitmap32::AsImage() {
  return {reinterpret_cast<uchar*>(FPixels.get()), FWidth, FHeight, static_cast<qsizetype>(FWidth) * 4,
          QImage::Format_ARGB32};
}

const QImage TBitmap32::AsImage() const {
  // From a const pointer QImage makes a read-only view, which copies itself before anyone paints
  // on it.
  return {reinterpret_cast<const uchar*>(FPixels.get()), FWidth, FHeight, static_cast<qsizetype>(FWidth) * 4,
          QImage::Format_ARGB32};
}
