#pragma once

#include "platform/graphics/Bitmap32.h"

#include <vector>

/// One byte for each pixel: a mask, or one channel of a bitmap.
struct TByteMap {
  TByteMap() = default;
  TByteMap(int width, int height, uchar fill = 0)
      : Width(width), Height(height), Bytes(static_cast<size_t>(width) * static_cast<size_t>(height), fill) {}
  uchar* Line(int y) { return Bytes.data() + static_cast<ptrdiff_t>(y) * Width; }
  const uchar* Line(int y) const { return Bytes.data() + static_cast<ptrdiff_t>(y) * Width; }

  int Width = 0, Height = 0;
  std::vector<uchar> Bytes;
};

enum class TChannel { Blue, Green, Red, Alpha };

TByteMap ReadChannel(const TBitmap32& bitmap, TChannel channel);
/// Writes one channel; the others stay. Map and bitmap must be of one size.
void WriteChannel(TBitmap32& bitmap, TChannel channel, const TByteMap& map);
