#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/graphics/Stretch.h"

#include <random>

/// A picture with the detail of a real photo: shapes of every size, and the grain of a camera's sensor. JPEGs
/// of it are about as large as those of a camera.
inline TBitmap32 MakePhoto(int width, int height, unsigned seed) {
  std::mt19937 random(seed);
  TBitmap32 photo(width, height, TColor32::FromArgb(255, 120, 110, 100));
  for (const int cell : {1024, 256, 64, 16, 4}) {
    TBitmap32 noise(width / cell + 2, height / cell + 2);
    for (quint32& pixel : noise.Pixels()) pixel = 0x50000000 | (random() & 0x00FFFFFF);
    StretchBitmap(photo, photo.Bounds(), noise, noise.Bounds(), TStretchFilter::Linear, TDrawMode::Blend);
  }
  for (quint32& pixel : photo.Pixels()) {
    const int grain = static_cast<int>(random() % 9) - 4;
    const auto grained = [grain](int channel) { return std::clamp(channel + grain, 0, 255); };
    const TColor32 color{pixel};
    pixel =
        TColor32::FromArgb(255, grained(color.Red()), grained(color.Green()), grained(color.Blue())).Value;
  }
  return photo;
}
