#pragma once

#include "platform/graphics/Color.h"

/// Hue, saturation and lightness, each from 0 to 1.
struct THsl {
  float Hue = 0, Saturation = 0, Lightness = 0;
};

THsl ToHsl(TColor32 color);
TColor32 FromHsl(THsl hsl, int alpha = 255);
