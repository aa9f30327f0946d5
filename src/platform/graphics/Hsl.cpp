/*
 * Converts pixels to hue, saturation and lightness and back; alpha is not kept in THsl, so FromHsl
 * takes it separately.
 */
#include "platform/graphics/Hsl.h"

#include <algorithm>
#include <cmath>

THsl ToHsl(TColor32 color) {
  const float red = static_cast<float>(color.Red()) / 255, green = static_cast<float>(color.Green()) / 255,
              blue = static_cast<float>(color.Blue()) / 255;
  const auto [least, most] = std::minmax({red, green, blue});
  const float range = most - least, lightness = (least + most) / 2;
  // Greys have no hue, and the divisions by range below would fail.
  if (range == 0) return {0, 0, lightness};
  float sixths;
  if (most == red)
    sixths = (green - blue) / range;
  else if (most == green)
    sixths = 2 + (blue - red) / range;
  else
    sixths = 4 + (red - green) / range;
  // Magenta (255, 0, 255) gives -1 sixths, which becomes 5 and a hue of 5/6.
  return {(sixths < 0 ? sixths + 6 : sixths) / 6, range / (1 - std::abs(2 * lightness - 1)), lightness};
}

TColor32 FromHsl(THsl hsl, int alpha) {
  const float range = hsl.Saturation * std::min(hsl.Lightness, 1 - hsl.Lightness);
  const auto channel = [&](float twelfth) {
    float place = twelfth + hsl.Hue * 12;
    if (place >= 12) place -= 12;
    // Pure red (0, 1, 0.5) has range 0.5: channel(0) gets 0.5 + 0.5, the other two 0.5 - 0.5.
    const float value = hsl.Lightness - range * std::max(-1.0f, std::min({place - 3, 9 - place, 1.0f}));
    return std::clamp(static_cast<int>(value * 255 + 0.5f), 0, 255);
  };
  return TColor32::FromArgb(alpha, channel(0), channel(8), channel(4));
}
