/*
 * Copies one byte of each pixel into a map and back. The channel's number counts bytes from the
 * lowest, so Red, number 2, is shifted by 16 bits.
 */
#include "platform/graphics/ByteMap.h"

#include <algorithm>

TByteMap ReadChannel(const TBitmap32& bitmap, TChannel channel) {
  TByteMap map(bitmap.Width(), bitmap.Height());
  const int shift = 8 * static_cast<int>(channel);
  std::ranges::transform(bitmap.Pixels(), map.Bytes.begin(),
                         [shift](quint32 pixel) { return static_cast<uchar>(pixel >> shift); });
  return map;
}

void WriteChannel(TBitmap32& bitmap, TChannel channel, const TByteMap& map) {
  Q_ASSERT(map.Width == bitmap.Width() && map.Height == bitmap.Height());
  const int shift = 8 * static_cast<int>(channel);
  std::ranges::transform(bitmap.Pixels(), map.Bytes, bitmap.Pixels().begin(),
                         [shift](quint32 pixel, uchar value) {
                           // The old byte is cleared first: 0x80 written to the green of
                           // 0x11223344 gives 0x11228044.
                           return (pixel & ~(255u << shift)) | static_cast<quint32>(value) << shift;
                         });
}
