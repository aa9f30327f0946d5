#include "platform/graphics/Sample.h"

#include <algorithm>
#include <cmath>

namespace {

/// The four channels of a pixel in 16 bits each: all are multiplied and added at once.
using TChannels = quint64;
constexpr TChannels Bytes = 0x00FF00FF00FF00FF, Halves = 0x0080008000800080, EverySecond = 0x0000FFFF0000FFFF;

/// Colours multiplied by their alpha.
TChannels Spread(quint32 pixel) {
  TChannels channels = pixel;
  channels = (channels | channels << 16) & EverySecond;
  channels = (channels | channels << 8) & Bytes;
  const quint32 alpha = pixel >> 24;
  if (alpha == 255) return channels;
  const TChannels product = (channels & 0x000000FF00FF00FF) * alpha + Halves;
  return ((product + (product >> 8 & Bytes)) >> 8 & 0x000000FF00FF00FF) | static_cast<TChannels>(alpha) << 48;
}

class TReader {
 public:
  explicit TReader(const TBitmap32& bitmap) : FBitmap(bitmap), FOuter(Spread(bitmap.OuterColor().Value)) {}

  /// The place in 1/256 pixel; the result in 1/256 step.
  TChannels At(int x, int y) const {
    const int left = x >> 8, top = y >> 8;
    const quint64 toRight = x & 255, toBottom = y & 255;
    const quint64 both = toRight * toBottom >> 8;
    TChannels corners[4];
    if (left >= 0 && top >= 0 && left + 1 < FBitmap.Width() && top + 1 < FBitmap.Height()) {
      const quint32* upper = FBitmap.Line(top) + left;
      const quint32* lower = upper + FBitmap.Width();
      corners[0] = Spread(upper[0]), corners[1] = Spread(upper[1]);
      corners[2] = Spread(lower[0]), corners[3] = Spread(lower[1]);
    } else if (left < -1 || top < -1 || left >= FBitmap.Width() || top >= FBitmap.Height()) {
      return FOuter * 256;
    } else {
      for (int i = 0; i < 4; ++i) corners[i] = Spread(FBitmap.PixelSafe(left + i % 2, top + i / 2).Value);
    }
    return corners[0] * (256 - toRight - toBottom + both) + corners[1] * (toRight - both) +
           corners[2] * (toBottom - both) + corners[3] * both;
  }

 private:
  const TBitmap32& FBitmap;
  const TChannels FOuter;
};

/// In 1/256 pixel; far outside, or no number at all, is as good as just outside.
int Fixed(double place, int length) {
  const double shifted = place - 0.5;
  return shifted > -2 ? static_cast<int>(std::lrint(std::min(shifted, length + 1.0) * 256)) : -512;
}

}  // namespace

void SampleLine(const TBitmap32& bitmap, QPointF start, QPointF step, std::span<const QPointF> offsets,
                std::span<quint32> result) {
  const TReader reader(bitmap);
  const float alphaScale = 1.0f / static_cast<float>(256 * offsets.size());
  for (size_t i = 0; i < result.size(); ++i) {
    const QPointF middle = start + step * static_cast<double>(i);
    quint64 blueRed = 0, greenAlpha = 0;
    for (const QPointF& offset : offsets) {
      const TChannels channels = reader.At(Fixed(middle.x() + offset.x(), bitmap.Width()),
                                           Fixed(middle.y() + offset.y(), bitmap.Height()));
      blueRed += channels & EverySecond;
      greenAlpha += channels >> 16 & EverySecond;
    }
    const float alpha = static_cast<float>(greenAlpha >> 32);
    const int rounded = static_cast<int>(alpha * alphaScale + 0.5f);
    if (rounded == 0) {  // masks and effects may still need the colour
      const int x = Fixed(middle.x(), bitmap.Width()) + 128, y = Fixed(middle.y(), bitmap.Height()) + 128;
      result[i] = bitmap.PixelSafe(x >> 8, y >> 8).Value & 0xFFFFFF;
      continue;
    }
    const float scale = 255 / alpha;
    const auto color = [&](quint64 sum) {
      return std::min(static_cast<int>(static_cast<float>(sum & 0xFFFFFFFF) * scale + 0.5f), 255);
    };
    result[i] = TColor32::FromArgb(rounded, color(blueRed >> 32), color(greenAlpha), color(blueRed)).Value;
  }
}
