#pragma once

#include "document/graphics/dtpHandles.h"

#include <QRect>
#include <QSize>

/// The part of a photo that its box shows, in pixels of the photo as the box loads it. The right and bottom
/// edges lie outside.
struct TCropRect {
  int Left = 0, Top = 0, Right = 0, Bottom = 0;

  int Width() const { return Right - Left; }
  int Height() const { return Bottom - Top; }
  bool IsSet() const { return Right != 0; }
  QRect ToRect() const { return {Left, Top, Width(), Height()}; }
  bool operator==(const TCropRect&) const = default;
};

/// The largest part in the middle that has the proportions of the box.
TCropRect DefaultCropRect(QSize photo, float boxWidth, float boxHeight);

/// Moves it by whole pixels, no further than to the photo's edges.
TCropRect MovedCropRect(TCropRect crop, QSize photo, int dx, int dy);

/// Every step above 0 shows a tenth more of the photo, every one below 0 a tenth less, but never less than
/// `least`. What goes beyond the limits leaves it as it is.
TCropRect ZoomedCropRect(const TCropRect& crop, QSize photo, int steps, TFloatPoint least);

/// The mouse pulls a side of the box, which had `start` when it began and now has the new size: more or less
/// of the photo is shown there, in the same scale as long as the photo is large enough. A photo that is away
/// has no size, and shows what fits of `start`.
TCropRect PulledCropRect(const TCropRect& start, QSize photo, THitTestInfo side, float boxWidth,
                         float boxHeight);

/// The cut in a box with other proportions, width by height. It shows all that it has shown as far as the
/// photo reaches, and moves away from its edge for that; for a few millimetres, as a spine brings them, it
/// rather shows less. A photo that is away has no size, but is as large as its cut.
TCropRect ReshapedCut(const TCropRect& cut, QSize photo, float proportions);
