#pragma once

#include "document/drawn/dtpEffectShape.h"
#include "platform/graphics/Draw.h"

/// The plainest shape that takes effects.
class TWhiteSquare : public TdtpEffectShape {
 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext&) override {
    FillRectangle(target, CanvasRect(), {0xFFFFFFFF});
  }
};
