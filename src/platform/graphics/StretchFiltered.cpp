/*
 * Stretches with a weighted kernel, first across and then down. SharesOf works out beforehand
 * which source pixels each target column and row takes, and in what shares. For a target row,
 * TFilteredRows fetches the source rows it needs, already brought to the target's width, from a
 * small ring, weighs them together and turns the sums back into colours. Copies of a maker have
 * the shares in common but fill rings of their own, and a ring pays off when rows are asked for in
 * order.
 */
#include "platform/graphics/PixelKernels.h"
#include "platform/graphics/StretchRows.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

double Sinc(double x) {
  // The formula below would give 0 / 0 here.
  if (x == 0) return 1;
  return std::sin(std::numbers::pi * x) / (std::numbers::pi * x);
}

/// A cubic piece for the inner and one for the outer pixel.
double Cubic(double x, double b, double c) {
  const double square = x * x, cube = square * x;
  // With b = 0 and c = 0.5 the weight is 1 at distance 0 and 0 at distance 1, so a place right on
  // a source pixel keeps its value. With both at 1/3 it is 8/9 and 1/18, which softens a little.
  if (x < 1) return ((12 - 9 * b - 6 * c) * cube + (-18 + 12 * b + 6 * c) * square + 6 - 2 * b) / 6;
  return ((-b - 6 * c) * cube + (6 * b + 30 * c) * square + (-12 * b - 48 * c) * x + 8 * b + 24 * c) / 6;
}

/// How much a source pixel counts by its distance, from 0 up to the reach.
struct TFilter {
  double Reach;
  double (*Weight)(double distance);
};

TFilter FilterOf(TStretchFilter filter) {
  switch (filter) {
    case TStretchFilter::Cosine:
      return {1, [](double x) { return (1 + std::cos(std::numbers::pi * x)) / 2; }};
    case TStretchFilter::Spline:
      return {2, [](double x) { return Cubic(x, 0, 0.5); }};
    case TStretchFilter::Lanczos:
      return {3, [](double x) { return Sinc(x) * Sinc(x / 3); }};
    case TStretchFilter::Mitchell:
      return {2, [](double x) { return Cubic(x, 1.0 / 3, 1.0 / 3); }};
    // Nearest and Draft also end here when StretchedWhileRead passes them on.
    default:
      return {1, [](double x) { return 1 - x; }};
  }
}

/// The shares of one direction. Reduced pictures widen the filter, so that every source pixel counts.
TStretchShares SharesOf(const TFilter& filter, int length, int targetLength, int first, int count,
                        int alignment) {
  // Enlarging leaves the filter at its own reach; reducing 8 pixels to 4 doubles it.
  const double step = static_cast<double>(length) / targetLength, widened = std::max(step, 1.0);
  const double reach = filter.Reach * widened;
  struct TRange {
    double Middle;
    int First, End;
  };
  std::vector<TRange> ranges;
  TStretchShares result;
  for (int i = first; i < first + count; ++i) {
    // The centre of the target pixel, in source pixels counted from the centre of the first. From
    // 8 to 4 pixels, pixel 1 has its middle at 2.5; with a linear filter it reaches 2 to each side
    // and takes source pixels 1 to 4.
    const double middle = (i + 0.5) * step - 0.5;
    const int begin = std::max(static_cast<int>(std::floor(middle - reach)) + 1, 0);
    const int end = std::min(static_cast<int>(std::ceil(middle + reach)), length);
    ranges.push_back({middle, begin, end});
    // StretchRow reads pairs that begin at even pixels, so columns are aligned to 2. In the
    // example the first pixel moves from 1 to 0, and the added place keeps the share 0.
    result.First.push_back(begin / alignment * alignment);
    result.Each = std::max(result.Each, end - result.First.back());
  }
  // The kernels work through neighbours two by two. Places beyond a pixel's own range stay 0 from
  // the resize below.
  result.Each += result.Each % 2;
  result.Shares.resize(result.First.size() * static_cast<size_t>(result.Each));
  std::vector<double> weights;
  for (size_t i = 0; i < ranges.size(); ++i) {
    const auto [middle, begin, end] = ranges[i];
    weights.clear();
    double whole = 0;
    for (int source = begin; source < end; ++source)
      whole += weights.emplace_back(filter.Weight(std::abs(source - middle) / widened));
    // Rounding the running sum makes the shares add up to one exactly.
    qint16* share = result.Shares.data() + i * static_cast<size_t>(result.Each) + begin - result.First[i];
    double sum = 0;
    int given = 0;
    for (const double weight : weights) {
      sum += weight;
      // Three equal weights end at 5461, 10923 and 16384, which gives the shares 5461, 5462 and
      // 5461. Dividing by the whole also makes up for neighbours that are missing at the border.
      const int upToHere = static_cast<int>(std::lrint(sum / whole * 16384));
      *share++ = static_cast<qint16>(upToHere - given);
      given = upToHere;
    }
  }
  return result;
}

class TFilteredRows {
 public:
  // The visible part needs at least one column, since the last one is looked up here. The source
  // is kept by reference and must outlive the maker and its copies.
  TFilteredRows(const TStretchJob& job, const TFilter& filter)
      : FSource(job.Source),
        FFrom(job.From),
        FTo(job.To),
        FVisible(job.Visible),
        FReadRow(job.ReadRow),
        FColumns(std::make_shared<TStretchShares>(
            SharesOf(filter, job.From.width(), job.To.width(), job.Visible.left(), job.Visible.width(), 2))),
        FRows(std::make_shared<TStretchShares>(SharesOf(filter, job.From.height(), job.To.height(),
                                                        job.Visible.top(), job.Visible.height(), 1))),
        FLastFirst(FColumns->First.back()) {}

  void operator()(int row, quint32* result) {
    const size_t each = static_cast<size_t>(FRows->Each), width = static_cast<size_t>(FVisible.width());
    const int first = FRows->First[static_cast<size_t>(row)];
    // Has an effect in the first call only, as the number of rows stays the same. Later calls find
    // the rows of earlier ones.
    FRing.resize(each);
    FUsed.resize(each);
    bool opaque = true;
    for (int i = 0; i < FRows->Each; ++i) {
      // Near the bottom the window may reach past the source. The last row is then repeated, with
      // a share of 0.
      const TStretched& line = StretchedLine(std::min(first + i, FFrom.height() - 1));
      FUsed[static_cast<size_t>(i)] = line.Pixels.data();
      opaque = opaque && line.IsOpaque;
    }
    // One pixel more than the width, because the kernels may write an even number.
    FMixed.resize((width + 1) * 4);
    FastKernels.WeighRows(FUsed.data(), FRows->Shares.data() + static_cast<size_t>(row) * each, FRows->Each,
                          FMixed.data(), FVisible.width());
    if (opaque) {
      FastKernels.FinishOpaque(FMixed.data(), result, FVisible.width());
    } else {
      FastKernels.FinishAny(FMixed.data(), result, FVisible.width());
      KeepHiddenColors(row, result);
    }
  }

 private:
  /// A source row in the target's width.
  struct TStretched {
    int Row = -1;
    bool IsOpaque = false;
    std::vector<qint16> Pixels;
  };

  /// Neighbouring target rows look at many of the same source rows.
  const TStretched& StretchedLine(int row) {
    // The rows of one window follow each other and are no more than the ring has places, so none
    // drives out another that FUsed already points to.
    TStretched& line = FRing[static_cast<size_t>(row) % FRing.size()];
    if (line.Row == row) return line;
    // Only the source columns that visible pixels look at are converted. First never falls from
    // left to right, so its ends bound them all.
    const int begin = FColumns->First.front(), end = std::min(FLastFirst + FColumns->Each, FFrom.width());
    FPairs.resize(static_cast<size_t>(FLastFirst + FColumns->Each + 1) * 4);
    const quint32* source =
        (FReadRow ? FReadRow(row) : FSource.Line(FFrom.top() + row) + FFrom.left()) + begin;
    // Two pixels take eight numbers, so pixel begin stands at begin * 4; this holds because begin
    // is even.
    qint16* pairs = FPairs.data() + begin * 4;
    // Behind a row with alpha come more of them: the short cut is not tried again. It gives the same pixels.
    FMayBeOpaque = FMayBeOpaque && FastKernels.OpaqueToPairs(source, pairs, end - begin);
    if (!FMayBeOpaque) FastKernels.AnyToPairs(source, pairs, end - begin);
    line.IsOpaque = FMayBeOpaque;
    line.Pixels.resize((FColumns->First.size() + 1) * 4);
    FastKernels.StretchRow(FPairs.data(), *FColumns, line.Pixels.data());
    line.Row = row;
    return line;
  }

  /// Masks and effects may bring a transparent pixel back to sight.
  void KeepHiddenColors(int row, quint32* result) const {
    // The source pixel under the centre of target pixel i, rounded down: for 10 pixels reduced to
    // 4, pixel 1 gives 3 * 10 / 8 = 3. The result stays below length.
    const auto middle = [](int i, int length, int targetLength) {
      return static_cast<int>((2 * static_cast<qint64>(i) + 1) * length /
                              (2 * static_cast<qint64>(targetLength)));
    };
    const quint32* source =
        FSource.Line(FFrom.top() + middle(FVisible.top() + row, FFrom.height(), FTo.height())) + FFrom.left();
    // FinishAny has set wholly transparent pixels to 0. They get a colour back here, while their
    // alpha stays 0.
    for (int x = 0; x < FVisible.width(); ++x)
      if (result[x] == 0)
        result[x] = source[middle(FVisible.left() + x, FFrom.width(), FTo.width())] & 0xFFFFFF;
  }

  const TBitmap32& FSource;
  QRect FFrom;
  QSize FTo;
  QRect FVisible;
  std::function<const quint32*(int row)> FReadRow;
  // Never changed once made, so copies in several threads can read them together.
  std::shared_ptr<const TStretchShares> FColumns, FRows;
  int FLastFirst;
  // Once false, it stays so for this copy, and later rows take the path for alpha.
  bool FMayBeOpaque = true;
  std::vector<TStretched> FRing;
  std::vector<const qint16*> FUsed;
  std::vector<qint16> FPairs, FMixed;
};

}  // namespace

TRowMaker FilteredRows(const TStretchJob& job, TStretchFilter filter) {
  return TFilteredRows(job, FilterOf(filter));
}
