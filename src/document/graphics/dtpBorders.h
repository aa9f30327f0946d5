#pragma once

#include "document/graphics/HandledShape.h"
#include "platform/graphics/Canvas.h"

#include <QPolygon>

/// The dotted frame, 1 mm outside, around a text that is being edited.
class TdtpBorderPainter {
 public:
  explicit TdtpBorderPainter(const IHandledShape& shape) : FShape(shape) {}
  void PaintBorder(TCanvas& canvas) const;
  QRect BoundsRect() const;  ///< the pixels of the view that it may touch

 private:
  QPolygon CreateCorners() const;

  const IHandledShape& FShape;
};
