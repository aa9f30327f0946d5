#pragma once

#include "platform/graphics/Bitmap32.h"

#include <functional>

/// One picture on its way to another size.
struct TStretchJob {
  const TBitmap32& Source;
  QRect From;     // part of the source
  QSize To;       // size that it gets
  QRect Visible;  // part of that size which is wanted
  /// Where there is no source yet: its rows, asked for once each and from top to bottom. Filtered rows only.
  std::function<const quint32*(int row)> ReadRow = {};
};

/// Makes one visible row, counted from the first visible one. It may remember what the next row needs too:
/// each thread works with a copy of its own.
using TRowMaker = std::function<void(int row, quint32* result)>;

/// Single pixels, for speed.
TRowMaker NearestRows(const TStretchJob& job);
/// Averages of whole blocks.
TRowMaker DraftRows(const TStretchJob& job);
/// All other filters.
TRowMaker FilteredRows(const TStretchJob& job, TStretchFilter filter);
