#pragma once

#include "platform/text/Numbers.h"

#include <cmath>

/// What the positions of the bars for brightness, contrast and saturation mean to a shape's effects.
namespace Adjustments {

constexpr int Limit = 1000;  ///< the bars go so far to either side

inline float BrightnessOf(int position) { return static_cast<float>(position) / Limit * 200; }
inline float ContrastOf(int position) {
  const float root = static_cast<float>(position) / Limit + 1;
  return root * root;
}
inline float SaturationOf(int position) { return static_cast<float>(position) / Limit; }

inline int BrightnessPosition(float brightness) { return static_cast<int>(Round(brightness / 200 * Limit)); }
inline int ContrastPosition(float contrast) {
  return static_cast<int>(Round((std::sqrt(std::fmax(contrast, 0)) - 1) * Limit));
}
inline int SaturationPosition(float saturation) { return static_cast<int>(Round(saturation * Limit)); }

}  // namespace Adjustments
