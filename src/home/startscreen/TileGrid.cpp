#include "home/startscreen/TileGrid.h"

#include "products/lookups/CatalogueDocuments.h"

#include <algorithm>
#include <cmath>

using CatalogueDocuments::Integer;

namespace {
constexpr int ScrollBarRoom = 20;
}

TTileGrid::TTileGrid(TXmlNode layout, int areaWidth, int cells, int top)
    : FWidth(Integer(layout, "width")),
      FHeight(Integer(layout, "height")),
      FLeft(Integer(layout, "left")),
      FHorizontalGap(Integer(layout, "spacinghorizontal")),
      FVerticalGap(Integer(layout, "spacingvertical")),
      FAreaWidth(areaWidth) {
  const int pitch = FWidth + FHorizontalGap;
  if (pitch > 0) FColumns = (areaWidth - FHorizontalGap - ScrollBarRoom) / pitch;
  const auto needed = [&] { return FColumns * FWidth + (FColumns - 1) * FHorizontalGap; };
  if (needed() > areaWidth) --FColumns;
  // However narrow the area is, one column remains.
  FColumns = std::max(1, std::min(FColumns, cells));
  if (needed() < areaWidth) {
    const double spare = areaWidth - ScrollBarRoom - FColumns * FWidth;
    FLeft = FHorizontalGap = std::max(0, static_cast<int>(std::nearbyint(spare / (FColumns + 1))));
  }
  FPlace = {FLeft, Integer(layout, "top") + top};
}

QPoint TTileGrid::Next() {
  const QPoint place = FPlace;
  FPlace.rx() += FHorizontalGap + FWidth;
  if (FPlace.x() + FWidth > FAreaWidth - ScrollBarRoom) FPlace = {FLeft, FPlace.y() + FVerticalGap + FHeight};
  return place;
}
