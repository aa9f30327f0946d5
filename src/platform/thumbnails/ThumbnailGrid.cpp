/*
 * Plain arithmetic between positions of cells and pixels of the content; a column count of 0 runs
 * through the same formulas as one row that holds all cells.
 */
#include "platform/thumbnails/ThumbnailGrid.h"

#include <algorithm>

QSize TThumbnailGrid::ContentSize() const {
  const int in_row = CellsInRow();
  // Rounds up: 7 cells in rows of 3 make (7 + 2) / 3 = 3 rows.
  const int rows = in_row > 0 ? (Count + in_row - 1) / in_row : 0;
  return {std::min(Count, in_row) * Cell.width(), rows * Cell.height()};
}

QRect TThumbnailGrid::CellRect(int position) const {
  const int in_row = std::max(1, CellsInRow());
  return {QPoint(position % in_row * Cell.width(), position / in_row * Cell.height()), Cell};
}

int TThumbnailGrid::PositionAt(QPoint point) const {
  // Division rounds toward zero, so x = -5 would otherwise fall into column 0.
  if (point.x() < 0 || point.y() < 0) return -1;
  const int column = point.x() / Cell.width();
  const int position = point.y() / Cell.height() * CellsInRow() + column;
  return column < CellsInRow() && position < Count ? position : -1;
}

std::pair<int, int> TThumbnailGrid::PositionsIn(const QRect& area) const {
  if (Columns == 0)
    return {std::clamp(area.left() / Cell.width(), 0, Count),
            std::clamp(area.right() / Cell.width() + 1, 0, Count)};
  // Takes whole rows: rows 1 to 2 of 4 columns give 4 and 12.
  return {std::clamp(area.top() / Cell.height() * Columns, 0, Count),
          std::clamp((area.bottom() / Cell.height() + 1) * Columns, 0, Count)};
}
