/*
 * Changes whole bitmaps for effects and masks, and holds some small calculations on pixels and
 * cells. AlphaShr16Intensity turns alphas into finer numbers, BlurRecursive or Feather softens
 * them, and AlphaShl16Color makes colours of them again. Between the first and last step the
 * pixels must not be drawn as colours.
 */
#include "document/graphics/dtpUtil.h"

#include "platform/graphics/Blur.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Turn.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

/// Stored documents may hold any number.
int WholeRadius(double radius) { return static_cast<int>(Round(std::clamp(radius, 0.0, 30000.0))); }

}  // namespace

void AlphaShr16Intensity(TBitmap32& bitmap, double factor) {
  // There are only 256 alphas, so the products are worked out once. Alpha 128 at factor 0.5
  // becomes 16384; a negative factor gives 0.
  quint32 intensities[256];
  for (int alpha = 0; alpha < 256; ++alpha)
    intensities[alpha] = static_cast<quint32>(std::max<qint64>(Round(alpha * 256 * factor), 0));
  for (quint32& pixel : bitmap.Pixels()) pixel = intensities[pixel >> 24];
}

void AlphaShl16Color(TBitmap32& bitmap, TColor32 color) {
  // The cap of 65280 is 255 × 256, so larger numbers end as full alpha instead of overflowing.
  // 16384 becomes alpha 64.
  const quint32 rgb = color.Value & 0xFFFFFF;
  for (quint32& pixel : bitmap.Pixels())
    if (pixel >= 256) pixel = std::min(pixel, 65280u) >> 8 << 24 | rgb;
}

void BlurRecursive(TBitmap32& intensities, double radius) {
  const int rounded = WholeRadius(radius), width = rounded == 2 ? 3 : rounded;
  if (width < 2 || intensities.IsEmpty()) return;
  // An even window has no middle: it lies half a pixel to one side and then to the other.
  const int ahead = width / 2, back = width % 2 != 0 ? ahead : std::max(ahead - 1, 1);
  TBitmap32 work;
  work.SetSize(intensities.Width(), intensities.Height());
  // Four averages in a row come close to a bell curve. Their even number brings the result back
  // into the intensities, and taking both sides in turn cancels the shift of an even window.
  for (int i = 0; i < 2; ++i) {
    RunningAverage(intensities.Pixels(), work.Pixels(), width, ahead);
    RunningAverage(work.Pixels(), intensities.Pixels(), width, back);
  }
  for (int i = 0; i < 2; ++i) {
    RunningAverageDown(intensities, work, width, back);
    RunningAverageDown(work, intensities, width, ahead);
  }
}

void Feather(TBitmap32& intensities, double radius) {
  // An even width grows by one, 4 to 5, so that the window reaches equally far to both sides.
  const int rounded = WholeRadius(radius), width = rounded % 2 == 0 ? rounded + 1 : rounded;
  if (rounded < 2 || intensities.IsEmpty()) return;
  TBitmap32 work;
  work.SetSize(intensities.Width(), intensities.Height());
  RunningAverage(intensities.Pixels(), work.Pixels(), width, width / 2);
  RunningAverageDown(work, intensities, width, width / 2);
}

void Roll(TBitmap32& bitmap, int dx, int dy) {
  // At a width of 100, 5 right and 2 down make 205 places; 64 bits keep the product from
  // overflowing.
  const qint64 shift = dx + static_cast<qint64>(dy) * bitmap.Width();
  const auto pixels = bitmap.Pixels();
  // With a longer shift the fills below would write outside the pixels.
  if (std::abs(shift) > std::ssize(pixels)) return;
  if (shift > 0) {
    std::shift_right(pixels.begin(), pixels.end(), shift);
    std::fill_n(pixels.begin(), shift, 0);
  } else {
    std::shift_left(pixels.begin(), pixels.end(), -shift);
    std::fill(pixels.end() + shift, pixels.end(), 0);
  }
}

void MergeLayers(TBitmap32& bitmap, const TBitmap32& under, int masterAlpha) {
  if (bitmap.Pixels().size() != under.Pixels().size()) return;
  ParallelRows(bitmap.Height(), bitmap.Width(), [&](int first, int end) {
    const ptrdiff_t start = static_cast<ptrdiff_t>(first) * bitmap.Width();
    const int count = (end - first) * bitmap.Width();
    // MergeLine writes into its second argument, so each band works on a copy and the lower bitmap
    // stays unchanged.
    std::vector<quint32> merged(under.Line(0) + start, under.Line(0) + start + count);
    MergeLine(bitmap.Line(first), merged.data(), count, masterAlpha);
    std::ranges::copy(merged, bitmap.Line(first));
  });
}

bool IsBitmapSingleColor(const TBitmap32& bitmap, TColor32 color) {
  return std::ranges::all_of(bitmap.Pixels(), [color](quint32 pixel) { return pixel == color.Value; });
}

double LineDistanceSquared(QPoint point, QPoint a, QPoint b) {
  const QPointF way = b - a, toPoint = point - a;
  const double length = QPointF::dotProduct(way, way);
  // Past an end the nearest end counts: from (13, 4) to the line (0, 0)–(10, 0) the result is 25.
  // When both ends coincide, the distance to a is taken.
  const double share = length > 0 ? std::clamp(QPointF::dotProduct(way, toPoint) / length, 0.0, 1.0) : 0;
  const QPointF apart = point - RoundPoint(a + way * share);
  return QPointF::dotProduct(apart, apart);
}

std::vector<int> CreateDivision(int total, int count) {
  std::vector<int> starts;
  // A total of 10 in 3 cells gives 0, 3, 6, 10; the remainder is spread by rounding down each
  // start.
  for (int i = 0; i <= count; ++i) starts.push_back(static_cast<int>(static_cast<qint64>(total) * i / count));
  return starts;
}
