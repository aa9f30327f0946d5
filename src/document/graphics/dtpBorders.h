#pragma once

#include "document/graphics/HandledShape.h"
#include "platform/graphics/Canvas.h"

/// The dotted frame, 1 mm outside, around a text that is being edited.
class TdtpBorderPainter {
 public:
  explicit TdtpBorderPainter(const IHandledShape& shape) : FShape(shape) {}
  void PaintBorder(TCanvas& canvas) const;

 private:
  const IHandledShape& FShape;
};
