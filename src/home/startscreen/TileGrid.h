#pragma once

#include "platform/xml/Xml.h"

#include <QPoint>

/// Where the tiles of a category stand. Spare width is spread, so that the outer margins equal the gaps.
class TTileGrid {
 public:
  /// `cells` counts all cells of the category, also those that are switched off. `top` is what stands above
  /// the tiles.
  TTileGrid(TXmlNode layout, int areaWidth, int cells, int top = 0);

  /// The place of the next tile.
  QPoint Next();
  int Columns() const { return FColumns; }

 private:
  int FWidth, FHeight, FLeft, FHorizontalGap, FVerticalGap;
  int FAreaWidth, FColumns = 1;
  QPoint FPlace;
};
