/*
 * Makes the rows of a stretched picture in two simple ways: by picking one source pixel for each
 * target pixel, or by averaging a whole block of them. Both row makers work out their column and
 * row positions once, on creation and for the visible part only; a call then merely looks up the
 * source lines of its row. The positions are relative to the corner of From, which is added when a
 * line is read. The source bitmap is held by reference, so it must outlive the row makers.
 */
#include "platform/graphics/PixelKernels.h"
#include "platform/graphics/StretchRows.h"

#include <algorithm>

namespace {

/// Where each block begins when a length is shared evenly in whole pixels, and behind the last its end.
std::vector<int> BlockStarts(int length, int blocks, int first, int count) {
  // Ten pixels in 4 blocks give the starts 0, 2, 5, 7 and the end 10. Two pixels in 4 blocks give
  // 0, 0, 1, 1, 2, so some blocks are empty and the caller has to widen them.
  std::vector<int> starts;
  starts.reserve(static_cast<size_t>(count) + 1);
  for (int i = first; i <= first + count; ++i)
    starts.push_back(static_cast<int>(static_cast<qint64>(i) * length / blocks));
  return starts;
}

class TDraftRows {
 public:
  explicit TDraftRows(const TStretchJob& job)
      : FSource(job.Source),
        FLeft(job.From.left()),
        FTop(job.From.top()),
        FColumns(BlockStarts(job.From.width(), job.To.width(), job.Visible.left(), job.Visible.width())),
        FRows(BlockStarts(job.From.height(), job.To.height(), job.Visible.top(), job.Visible.height())) {}

  void operator()(int row, quint32* result) {
    // An enlarged picture has blocks without a pixel of their own.
    const int top = FRows[static_cast<size_t>(row)],
              bottom = std::max(FRows[static_cast<size_t>(row) + 1], top + 1);
    // Entry 0 of FSums belongs to column `left`. The last block must be at least one pixel wide
    // too, hence the start of that block plus 1.
    const int left = FColumns.front(), right = std::max(FColumns.back(), FColumns[FColumns.size() - 2] + 1);
    FSums.assign(static_cast<size_t>(right - left) * 4, 0);
    // The alpha byte stays 255 only if each pixel of the row's blocks has alpha 255. A single
    // translucent pixel sends the whole row through WeightedAverage.
    quint32 opaque = 0xFF000000;
    for (int y = top; y < bottom; ++y) {
      const quint32* line = FSource.Line(FTop + y) + FLeft + left;
      for (int x = 0; x < right - left; ++x) opaque &= line[x];
      FastKernels.AddToSums(line, FSums.data(), right - left);
    }
    for (size_t i = 0; i + 1 < FColumns.size(); ++i) {
      const int first = FColumns[i], end = std::max(FColumns[i + 1], first + 1);
      *result++ = opaque == 0xFF000000 ? Average(first - left, end - left, bottom - top)
                                       : WeightedAverage({first, top, end - first, bottom - top});
    }
  }

 private:
  // The rows are already added up in FSums, so only the columns of the block remain. The division
  // rounds down.
  quint32 Average(int first, int end, int rows) const {
    quint64 sums[4] = {};
    for (const quint32* sum = FSums.data() + first * 4; sum < FSums.data() + end * 4; sum += 4)
      for (int channel = 0; channel < 4; ++channel) sums[channel] += sum[channel];
    const quint64 count = static_cast<quint64>(end - first) * static_cast<quint64>(rows);
    quint32 color = 0;
    for (int channel = 0; channel < 4; ++channel)
      color |= static_cast<quint32>(sums[channel] / count) << 8 * channel;
    return color;
  }

  /// Colours count by their alpha; where all is transparent, they count alike.
  quint32 WeightedAverage(const QRect& block) const {
    // A pixel of value 200 with alpha 255 beside one of value 0 with alpha 0 gives 200 with alpha
    // 127; a plain average would darken it to 100.
    quint64 plain[3] = {}, weighted[3] = {}, alphas = 0;
    for (int y = block.top(); y <= block.bottom(); ++y) {
      const quint32* line = FSource.Line(FTop + y) + FLeft;
      for (int x = block.left(); x <= block.right(); ++x) {
        const quint32 alpha = line[x] >> 24;
        alphas += alpha;
        for (int channel = 0; channel < 3; ++channel) {
          const quint32 value = line[x] >> 8 * channel & 255;
          plain[channel] += value;
          weighted[channel] += value * alpha;
        }
      }
    }
    const quint64 count = static_cast<quint64>(block.width()) * static_cast<quint64>(block.height());
    quint32 color = static_cast<quint32>(alphas / count) << 24;
    for (int channel = 0; channel < 3; ++channel)
      color |= static_cast<quint32>(alphas > 0 ? weighted[channel] / alphas : plain[channel] / count)
               << 8 * channel;
    return color;
  }

  const TBitmap32& FSource;
  int FLeft, FTop;
  std::vector<int> FColumns, FRows;
  // Overwritten by each call and kept as a member to reuse its memory. Because of it, two threads
  // cannot share one object.
  std::vector<quint32> FSums;
};

/// The pixel under the middle of each target pixel.
std::vector<int> Middles(int length, int targetLength, int first, int count) {
  // Ten pixels shrunk to 4 give 1, 3, 6 and 8, as (2 * i + 1) * 10 / 8 rounds down. While i is
  // below targetLength the result stays below length.
  std::vector<int> middles;
  middles.reserve(static_cast<size_t>(count));
  for (int i = first; i < first + count; ++i)
    middles.push_back(static_cast<int>((2 * static_cast<qint64>(i) + 1) * length /
                                       (2 * static_cast<qint64>(targetLength))));
  return middles;
}

}  // namespace

TRowMaker DraftRows(const TStretchJob& job) { return TDraftRows(job); }

TRowMaker NearestRows(const TStretchJob& job) {
  return [&source = job.Source, left = job.From.left(), top = job.From.top(),
          columns = Middles(job.From.width(), job.To.width(), job.Visible.left(), job.Visible.width()),
          rows = Middles(job.From.height(), job.To.height(), job.Visible.top(), job.Visible.height())](
             int row, quint32* result) {
    const quint32* line = source.Line(top + rows[static_cast<size_t>(row)]) + left;
    for (const int x : columns) *result++ = line[x];
  };
}
