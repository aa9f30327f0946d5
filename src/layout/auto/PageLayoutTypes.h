#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "layout/auto/Chance.h"

#include <memory>

/// A family of layouts with a look of its own: it answers the computation's questions while the page is
/// prepared, and may adjust the finished boxes. As it stands here, boxes with gaps fill the area.
class TPageLayoutTypeBase {
 public:
  virtual ~TPageLayoutTypeBase() = default;

  /// The area reaches the page's edges, whatever the margins.
  bool GetFullPageX() const { return FFullPageX; }
  bool GetFullPageY() const { return FFullPageY; }
  bool GetRotated() const { return FRotated; }
  bool GetShowGaps() const { return FShowGaps; }
  /// Cells stay free at both sides, rows above and below; asked anew for each attempt.
  virtual bool GetRasterInsetX(TChance&) const { return FRasterInsetX; }
  virtual bool GetRasterInsetY(TChance&) const { return FRasterInsetY; }
  /// Whether a box may be narrowed this time.
  bool GetNotRectangular(TChance& chance) const { return FNotRectangular && chance.Next() < 0.7; }
  bool IsEverNotRectangular() const { return FNotRectangular; }

  /// The boxes are in page units.
  virtual void DoLayout(QList<TLayoutBoxInfo>&, const TPageInfo&, const TPageData&, TChance&) const {}

 protected:
  bool FFullPageX = false, FFullPageY = false, FRotated = false, FNotRectangular = false;
  bool FRasterInsetX = false, FRasterInsetY = false, FShowGaps = true;
};

/// Raises EKeyNotFoundException for a number that is no type.
std::unique_ptr<TPageLayoutTypeBase> GetPageLayoutType(TLayoutType type);
