/*
 * Averages numbers with a sliding window: one sum is kept, the entering value added and the
 * leaving one subtracted. The second function does this for all columns at once, with one sum for
 * each, and so reads memory row by row. Leaving values are read after the target at their place
 * was written, so source and target must not share memory.
 */
#include "platform/graphics/Blur.h"

#include <algorithm>

namespace {

/// Dividing would be the slow part. A half more keeps the product clear of whole numbers, whatever it loses.
struct TDivider {
  explicit TDivider(int width) : Reciprocal(1.0 / width) {}
  quint32 operator()(qint32 sum) const {
    // With width 49, 49 * (1.0 / 49) falls just below 1 and would be cut to 0; 49.5 gives 1, while
    // 48.5 still gives 0.
    return static_cast<quint32>(static_cast<qint32>((sum + 0.5) * Reciprocal));
  }
  double Reciprocal;
};

}  // namespace

void RunningAverage(std::span<const quint32> source, std::span<quint32> target, int width, int ahead) {
  Q_ASSERT(source.size() == target.size() && width > 0 && ahead >= 0 && ahead < width);
  const TDivider divide(width);
  const ptrdiff_t count = std::ssize(source);
  const auto at = [&](ptrdiff_t i) {
    return i >= 0 && i < count ? static_cast<qint32>(source[static_cast<size_t>(i)]) : 0;
  };
  qint32 sum = 0;
  // For inputs 3, 6, 9 with width 3 and ahead 1, the sum starts at 3, then runs 9, 18, 15: the
  // output is 3, 6, 5.
  for (ptrdiff_t i = 0; i < ahead; ++i) sum += at(i);
  ptrdiff_t i = 0;
  const auto next = [&](qint32 entering, qint32 leaving) {
    target[static_cast<size_t>(i++)] = divide(sum += entering - leaving);
  };
  while (i < std::min<ptrdiff_t>(width - ahead, count)) next(at(i + ahead), 0);
  // From here until the inputs run out, both ends of the window lie inside, so no bounds are
  // checked.
  const quint32 *in = source.data() + ahead, *out = in - width;
  while (i < count - ahead) next(static_cast<qint32>(in[i]), static_cast<qint32>(out[i]));
  while (i < count) next(0, at(i + ahead - width));
}

void RunningAverageDown(const TBitmap32& source, TBitmap32& target, int width, int ahead) {
  Q_ASSERT(source.Bounds() == target.Bounds() && width > 0 && ahead >= 0 && ahead < width);
  const int columns = source.Width(), rows = source.Height();
  const TDivider divide(width);
  std::vector<qint32> sums(static_cast<size_t>(columns));
  // Below the last row the next column begins, above the first one the column before it ends.
  const auto add = [&](int row, int sign) {
    // With 10 rows, row 12 is row 2 one column to the right, and row -3 is row 7 one column to the
    // left.
    const int shift = row >= 0 ? row / rows : -((rows - 1 - row) / rows);
    const quint32* line = source.Line(row - shift * rows);
    for (int x = std::max(-shift, 0); x < std::min(columns - shift, columns); ++x)
      sums[static_cast<size_t>(x)] += sign * static_cast<qint32>(line[x + shift]);
  };
  for (int row = ahead - width; row < ahead; ++row) add(row, 1);
  for (int y = 0; y < rows; ++y) {
    add(y + ahead, 1);
    add(y + ahead - width, -1);
    std::ranges::transform(sums, target.Line(y), divide);
  }
}
