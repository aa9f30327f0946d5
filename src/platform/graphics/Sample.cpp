/*
 * Computes a line of pixels, each the average of bilinear lookups around its own place. SampleLine
 * turns every place into 1/256 pixel with Fixed and lets TReader mix the four neighbours there,
 * colours multiplied by alpha and all channels packed into one 64-bit number. The results go into
 * wider sums, and dividing by the alpha sum at the end brings plain colours back.
 */
#include "platform/graphics/Sample.h"

#include "platform/graphics/Nearest.h"

#include <algorithm>

namespace {

/// The four channels of a pixel in 16 bits each: all are multiplied and added at once.
using TChannels = quint64;
constexpr TChannels Bytes = 0x00FF00FF00FF00FF, Halves = 0x0080008000800080, EverySecond = 0x0000FFFF0000FFFF;

// 0xAARRGGBB becomes 0x00AA00RR00GG00BB, so 0x80402010 gives 0x0080004000200010. The empty byte
// above each channel is room for products.
TChannels Spread(quint32 pixel) {
  const TChannels channels = (pixel | static_cast<TChannels>(pixel) << 16) & EverySecond;
  return (channels | channels << 8) & Bytes;
}

/// Colours multiplied by their alpha.
TChannels SpreadByAlpha(quint32 pixel) {
  constexpr TChannels Colors = 0x000000FF00FF00FF;
  const quint32 alpha = pixel >> 24;
  const TChannels product = (Spread(pixel) & Colors) * alpha + Halves;
  // Divides by 255 with rounding: 255 at alpha 128 gives 32640 + 128 = 32768, then (32768 + 128)
  // >> 8 = 128. No channel exceeds 16 bits on the way, so none spills into its neighbour.
  return ((product + (product >> 8 & Bytes)) >> 8 & Colors) | static_cast<TChannels>(alpha) << 48;
}

class TReader {
 public:
  explicit TReader(const TBitmap32& bitmap)
      : FBitmap(bitmap), FOuter(SpreadByAlpha(bitmap.OuterColor().Value) * 256) {}

  /// The place in 1/256 pixel; the result in 1/256 step.
  TChannels At(int x, int y) const {
    const int left = x >> 8, top = y >> 8, toRight = x & 255, toBottom = y & 255;
    if (left >= 0 && top >= 0 && left + 1 < FBitmap.Width() && top + 1 < FBitmap.Height()) {
      const quint32* upper = FBitmap.Line(top) + left;
      const quint32* lower = upper + FBitmap.Width();
      return Mixed(upper[0], upper[1], lower[0], lower[1], toRight, toBottom);
    }
    // A place less than one pixel outside still mixes with the border: x = -64 gives left = -1 and
    // toRight = 192.
    if (left < -1 || top < -1 || left >= FBitmap.Width() || top >= FBitmap.Height()) return FOuter;
    return Mixed(FBitmap.PixelSafe(left, top).Value, FBitmap.PixelSafe(left + 1, top).Value,
                 FBitmap.PixelSafe(left, top + 1).Value, FBitmap.PixelSafe(left + 1, top + 1).Value, toRight,
                 toBottom);
  }

 private:
  static TChannels Mixed(quint32 a, quint32 b, quint32 c, quint32 d, int toRight, int toBottom) {
    // The other shares are derived from this rounded one, so all four add up to 256: 128 and 128
    // give 64 each. A channel thus reaches at most 255 × 256 = 65280 and fits its 16 bits.
    const int both = toRight * toBottom >> 8;
    const quint64 shares[] = {static_cast<quint64>(256 - toRight - toBottom + both),
                              static_cast<quint64>(toRight - both), static_cast<quint64>(toBottom - both),
                              static_cast<quint64>(both)};
    if ((a & b & c & d) >= 0xFF000000)
      return Spread(a) * shares[0] + Spread(b) * shares[1] + Spread(c) * shares[2] + Spread(d) * shares[3];
    return SpreadByAlpha(a) * shares[0] + SpreadByAlpha(b) * shares[1] + SpreadByAlpha(c) * shares[2] +
           SpreadByAlpha(d) * shares[3];
  }

  const TBitmap32& FBitmap;
  const TChannels FOuter;
};

/// In 1/256 pixel; far outside, or no number at all, is as good as just outside.
int Fixed(double place, int length) {
  const double shifted = place - 0.5;
  // The comparison also fails for NaN, which then lands two pixels outside, where At returns the
  // outer colour.
  return shifted > -2 ? Nearest(std::min(shifted, length + 1.0) * 256) : -512;
}

}  // namespace

void SampleLine(const TBitmap32& bitmap, QPointF start, QPointF step, std::span<const QPointF> offsets,
                std::span<quint32> result) {
  const TReader reader(bitmap);
  // There must be at least one offset, as the sums are divided by their number.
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
    // Cannot divide by zero: an alpha sum of 0 has left the loop above.
    const float scale = 255 / alpha;
    const auto color = [&](quint64 sum) {
      return std::min(static_cast<int>(static_cast<float>(sum & 0xFFFFFFFF) * scale + 0.5f), 255);
    };
    result[i] = TColor32::FromArgb(rounded, color(blueRed >> 32), color(greenAlpha), color(blueRed)).Value;
  }
}
