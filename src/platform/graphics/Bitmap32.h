#pragma once

#include "platform/graphics/Color.h"

#include <QImage>
#include <QRect>

#include <vector>

/// How a picture is brought to another size. The numbers are stored in documents.
enum class TStretchFilter { Nearest, Draft, Linear, Cosine, Spline, Lanczos, Mitchell };

/// How a picture meets what is there: replace it, blend by alpha, or blend and merge both alphas so that
/// the ground may be transparent itself.
enum class TDrawMode { Opaque, Blend, Merge };

/// 32-bit pixels with straight alpha, rows one behind the other. Straight, because masks and effects still
/// need the colour under a transparent pixel. Coordinates are pixels; rectangles leave out their right and
/// bottom edge.
class TBitmap32 {
 public:
  TBitmap32() = default;
  TBitmap32(int width, int height, TColor32 fill = {});
  /// Takes over the pixels of any image, opaque where it has no alpha.
  static TBitmap32 FromImage(const QImage& image);

  bool IsEmpty() const { return FWidth == 0 || FHeight == 0; }
  int Width() const { return FWidth; }
  int Height() const { return FHeight; }
  QRect Bounds() const { return {0, 0, FWidth, FHeight}; }
  /// The content is undefined after a change of size.
  void SetSize(int width, int height);
  void Clear(TColor32 color = {});

  quint32* Line(int y) { return FPixels.data() + static_cast<size_t>(y) * static_cast<size_t>(FWidth); }
  const quint32* Line(int y) const {
    return FPixels.data() + static_cast<size_t>(y) * static_cast<size_t>(FWidth);
  }
  TColor32 Pixel(int x, int y) const { return {Line(y)[x]}; }
  void SetPixel(int x, int y, TColor32 color) { Line(y)[x] = color.Value; }
  /// Beyond the edge the outer colour.
  TColor32 PixelSafe(int x, int y) const;
  /// Between pixels, to 1/256; beyond the edge the outer colour.
  TColor32 PixelBilinear(double x, double y) const;

  /// What reads beyond the edge give.
  TColor32 OuterColor() const { return FOuterColor; }
  void SetOuterColor(TColor32 color) { FOuterColor = color; }
  /// Multiplies the alpha of all pixels while this bitmap is drawn onto another; 255 changes nothing.
  int MasterAlpha() const { return FMasterAlpha; }
  void SetMasterAlpha(int alpha) { FMasterAlpha = alpha; }

  /// The same pixels as an image, without a copy; valid as long as this bitmap is and keeps its size.
  /// For showing and for drawing on opaque ground: painters premultiply what has alpha.
  QImage AsImage();
  const QImage AsImage() const;

 private:
  int FWidth = 0, FHeight = 0, FMasterAlpha = 255;
  TColor32 FOuterColor;
  std::vector<quint32> FPixels;
};
