/*
 * Resizes bitmaps row by row: a row maker chosen by the filter computes each target row, which is
 * then stored or mixed with the ground. StretchBitmap clips, passes equal sizes on to DrawBitmap
 * and spreads the rows over threads. StretchedWhileRead works in one thread, because its source
 * rows arrive in sequence.
 */
#include "platform/graphics/Stretch.h"

#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/StretchRows.h"

#include <algorithm>

namespace {

TRowMaker RowMaker(const TStretchJob& job, TStretchFilter filter) {
  switch (filter) {
    case TStretchFilter::Nearest:
      return NearestRows(job);
    case TStretchFilter::Draft:
      return DraftRows(job);
    default:
      return FilteredRows(job, filter);
  }
}

}  // namespace

void StretchBitmap(TBitmap32& target, const QRect& targetPart, const TBitmap32& source,
                   const QRect& sourcePart, TStretchFilter filter, TDrawMode mode) {
  const QRect from = sourcePart & source.Bounds(), visible = targetPart & target.Bounds();
  if (from.isEmpty() || visible.isEmpty()) return;
  if (from.size() == targetPart.size()) {
    DrawBitmap(target, targetPart.topLeft(), source, from, mode);
    return;
  }
  const TRowMaker maker =
      RowMaker({source, from, targetPart.size(), visible.translated(-targetPart.topLeft())}, filter);
  // A reduced row is worth as many source pixels as it looks at.
  const int width = visible.width();
  // For 4000 × 3000 pixels reduced to 300 rows, this is 40,000 for each row.
  const qint64 work = std::max<qint64>(width, qint64{from.width()} * from.height() / targetPart.height());
  ParallelRows(visible.height(), work, [&](int first, int end) {
    // A maker may keep rows between calls, as the filtered one does, so each band works with its
    // own copy.
    const TRowMaker makeRow = maker;
    std::vector<quint32> made(mode == TDrawMode::Opaque ? 0 : static_cast<size_t>(width));
    for (int row = first; row < end; ++row) {
      quint32* ground = target.Line(visible.top() + row) + visible.left();
      makeRow(row, mode == TDrawMode::Opaque ? ground : made.data());
      if (mode == TDrawMode::Blend) BlendLine(made.data(), ground, width, source.MasterAlpha());
      if (mode == TDrawMode::Merge) MergeLine(made.data(), ground, width, source.MasterAlpha());
    }
  });
}

TBitmap32 Stretched(const TBitmap32& source, QSize size, TStretchFilter filter) {
  TBitmap32 result;
  result.SetSize(size.width(), size.height());
  // StretchBitmap returns without writing anything when the source is empty.
  if (source.IsEmpty()) result.Clear();
  StretchBitmap(result, result.Bounds(), source, source.Bounds(), filter);
  return result;
}

TBitmap32 StretchedWhileRead(const TRowReader& nextRow, QSize sourceSize, QSize size, TStretchFilter filter) {
  const quint32* line = nullptr;
  int count = 0;
  const auto readRow = [&](int row) {
    // Reading goes forward only, so rows must be asked for in rising order. The filtered maker
    // does so while target rows are made from top to bottom, since it keeps the source rows it
    // needs again.
    for (; count <= row; ++count) line = nextRow();
    return line;
  };
  TBitmap32 result;
  result.SetSize(size.width(), size.height());
  // Stands in for the source, whose pixels come from readRow. It would be read only for rows with
  // alpha, and these are opaque.
  const TBitmap32 none;
  const TRowMaker makeRow = FilteredRows({none, {{}, sourceSize}, size, result.Bounds(), readRow}, filter);
  for (int row = 0; row < size.height(); ++row) makeRow(row, result.Line(row));
  return result;
}
