#pragma once

#include "catalogue/types/VeririZadudeConfig.h"
#include "layout/auto/PageLayoutTypes.h"

/// The grid that one attempt lays over a page, or over one half of a double page. Boxes are rectangles of its
/// cells, which are as square as the rows allow; two cells make a column.
class TPageRaster {
 public:
  /// Draws the column count and the insets that `fixed` leaves open, and notes the row inset there. Raises
  /// ELayoutGenerationException without columns, and where the margins leave no room.
  TPageRaster(const TDefVeririZadudeConfig& config, const TPageInfo& page, const TPageLayoutTypeBase& type,
              int splitPercent, TFixedOptions& fixed, TChance& chance);

  const TPageData& Data() const { return FData; }
  /// All its cells.
  TBounds Grid() const { return {0, 0, 2 * FData.ColumnCountWithOffset, FData.RowCountWithOffset}; }
  /// With the gaps taken off, which may leave nothing.
  TBounds ToPageUnits(const TBounds& cells) const;
  /// Equal boxes row by row, in page units: what is left when no arrangement suits the photos.
  QList<TBounds> MinimalLayout(int boxCount) const;

 private:
  TPageData FData;
  int FColumnGap = 0, FRowGap = 0;
};

inline bool HasSize(const TBounds& bounds) {
  return bounds.Right > bounds.Left && bounds.Bottom > bounds.Top;
}
