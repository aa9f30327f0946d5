#pragma once

#include <QRect>

#include <utility>

/// Where the tiles of a thumbnail list lie, in the coordinates of its whole content: rows of equal cells, or
/// one row that goes on sideways.
struct TThumbnailGrid {
  QSize Cell{1, 1};
  int Columns = 1;  ///< 0 for the one row
  int Count = 0;

  int CellsInRow() const { return Columns > 0 ? Columns : Count; }
  QSize ContentSize() const;
  QRect CellRect(int position) const;
  int PositionAt(QPoint point) const;  ///< -1 beside all cells
  /// The first and the one behind the last of those that may touch the area.
  std::pair<int, int> PositionsIn(const QRect& area) const;
};
