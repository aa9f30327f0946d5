#pragma once

#include "platform/graphics/Color.h"

#include <QImage>
#include <QRect>

#include <memory>
#include <span>

/// How a picture is brought to another size. The numbers are stored in documents.
enum class TStretchFilter { Nearest, Draft, Linear, Cosine, Spline, Lanczos, Mitchell };

/// How a picture meets what is there: replace it, blend by alpha, or blend and merge both alphas so that
/// the ground may be transparent itself.
enum class TDrawMode { Opaque, Blend, Merge };

/// 32-bit pixels with straight alpha, rows one behind the other. Straight, because masks and effects still
/// need the colour under a transparent pixel, which premultiplied formats, QPainter and QImage::scaled lose.
/// Coordinates are pixels; rectangles leave out their right and bottom edge.
class TBitmap32 {
 public:
  TBitmap32() = default;
  TBitmap32(int width, int height, TColor32 fill = {});
  TBitmap32(const TBitmap32& other);
  TBitmap32(TBitmap32&& other) noexcept;
  TBitmap32& operator=(TBitmap32 other) noexcept;
  /// Takes over the pixels of any image, opaque where it has no alpha.
  static TBitmap32 FromImage(const QImage& image);

  bool IsEmpty() const { return FWidth == 0 || FHeight == 0; }
  int Width() const { return FWidth; }
  int Height() const { return FHeight; }
  QRect Bounds() const { return {0, 0, FWidth, FHeight}; }
  /// The content is undefined after a change of size.
  void SetSize(int width, int height);
  void Clear(TColor32 color = {});

  quint32* Line(int y) { return FPixels.get() + static_cast<ptrdiff_t>(y) * FWidth; }
  const quint32* Line(int y) const { return FPixels.get() + static_cast<ptrdiff_t>(y) * FWidth; }
  /// All rows as one sequence.
  std::span<quint32> Pixels() { return {FPixels.get(), PixelCount()}; }
  std::span<const quint32> Pixels() const { return {FPixels.get(), PixelCount()}; }
  TColor32 Pixel(int x, int y) const { return {Line(y)[x]}; }
  void SetPixel(int x, int y, TColor32 color) { Line(y)[x] = color.Value; }
  /// Beyond the edge the outer colour.
  TColor32 PixelSafe(int x, int y) const;
  /// Between pixels, to 1/256; beyond the edge the outer colour. The middle of the first pixel is (0.5, 0.5).
  /// Colours count by their alpha, so what is transparent leaves no fringe.
  TColor32 PixelBilinear(double x, double y) const;

  /// What reads beyond the edge give.
  TColor32 OuterColor() const { return FOuterColor; }
  void SetOuterColor(TColor32 color) { FOuterColor = color; }
  /// Multiplies the alpha of all pixels while this bitmap is drawn onto another; 255 changes nothing.
  int MasterAlpha() const { return FMasterAlpha; }
  void SetMasterAlpha(int alpha) { FMasterAlpha = alpha; }

  /// This bitmap's pixels as an image, without a copy; valid as long as this bitmap is and keeps its size.
  /// For showing and for drawing on opaque ground: painters premultiply what has alpha.
  QImage AsImage();
  const QImage AsImage() const;

 private:
  size_t PixelCount() const { return static_cast<size_t>(FWidth) * static_cast<size_t>(FHeight); }

  int FWidth = 0, FHeight = 0, FMasterAlpha = 255;
  TColor32 FOuterColor;
  /// Not a vector: that would fill every new bitmap with zeros before its first use.
  std::unique_ptr<quint32[]> FPixels;
};
