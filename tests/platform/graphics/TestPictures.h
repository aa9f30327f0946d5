/*
 * Makes repeatable test pictures and compares bitmaps exactly. Noise serves to compare two ways of
 * drawing, soft waves serve where a filter should lose little.
 */
#pragma once

#include "platform/graphics/Bitmap32.h"

#include <cmath>
#include <random>

/// Noise with runs that are wholly opaque or transparent, where the fast loops take short cuts.
inline std::vector<quint32> NoisePixels(size_t count, unsigned seed) {
  std::mt19937 random(seed);
  std::vector<quint32> pixels(count);
  for (size_t i = 0; i < count; ++i) {
    // The pattern repeats every 32 pixels: 8 opaque, 8 transparent, then 16 of random alpha.
    const quint32 alpha = i / 8 % 4 == 0 ? 255u : i / 8 % 4 == 1 ? 0u : random() & 255;
    pixels[i] = (random() & 0xFFFFFF) | alpha << 24;
  }
  return pixels;
}

inline TBitmap32 NoiseBitmap(int width, int height, unsigned seed) {
  TBitmap32 bitmap(width, height);
  std::ranges::copy(NoisePixels(bitmap.Pixels().size(), seed), bitmap.Pixels().begin());
  return bitmap;
}

/// Soft waves of colour, opaque, as photos are.
inline TBitmap32 WaveBitmap(int width, int height) {
  TBitmap32 bitmap(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const auto wave = [](double place) {
        // Stays within 8 to 248, which leaves filters some room to overshoot without being
        // clipped.
        return static_cast<int>(std::lrint(127.5 + 120 * std::sin(place)));
      };
      bitmap.SetPixel(x, y, TColor32::FromArgb(255, wave(x / 7.0), wave(y / 5.0), wave((x + y) / 9.0)));
    }
  return bitmap;
}

inline bool SamePixels(const TBitmap32& a, const TBitmap32& b) {
  // Sizes come first, as a 2 by 3 and a 3 by 2 picture could hold the same sequence.
  return a.Width() == b.Width() && a.Height() == b.Height() && std::ranges::equal(a.Pixels(), b.Pixels());
}
