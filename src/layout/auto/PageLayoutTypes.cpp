#include "layout/auto/PageLayoutTypes.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

#include <QtMath>

namespace {

struct TPageLayoutNotRasterFill : TPageLayoutTypeBase {
  TPageLayoutNotRasterFill() { FRasterInsetX = FRasterInsetY = true; }
};

struct TPageLayoutWideFullNotRasterFill : TPageLayoutTypeBase {
  TPageLayoutWideFullNotRasterFill() { FFullPageX = FRasterInsetY = true; }
};

struct TPageLayoutWideNotRasterFill : TPageLayoutTypeBase {
  TPageLayoutWideNotRasterFill() { FRasterInsetY = true; }
};

struct TPageLayoutFullWithGaps : TPageLayoutTypeBase {
  TPageLayoutFullWithGaps() { FFullPageX = FFullPageY = true; }
};

struct TPageLayoutFullWithoutGaps : TPageLayoutFullWithGaps {
  TPageLayoutFullWithoutGaps() { FShowGaps = false; }
};

struct TPageLayoutNotRectangular : TPageLayoutTypeBase {
  TPageLayoutNotRectangular() { FNotRectangular = true; }
};

/// The whole arrangement turns about the middle of the page.
struct TPageLayoutRotatedPage : TPageLayoutTypeBase {
  TPageLayoutRotatedPage() { FRotated = true; }
  bool GetRasterInsetX(TChance& chance) const override { return chance.Next() < 0.5; }
  bool GetRasterInsetY(TChance& chance) const override { return chance.Next() < 0.5; }

  void DoLayout(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page, const TPageData& data,
                TChance&) const override {
    const double cos = std::cos(data.RotationAngle), sin = std::sin(data.RotationAngle);
    for (TLayoutBoxInfo& box : boxes) {
      const int width = box.Bounds.Right - box.Bounds.Left, height = box.Bounds.Bottom - box.Bounds.Top;
      const double x = box.Bounds.Left + (width - page.Width) / 2.0;
      const double y = box.Bounds.Top + (height - page.Height) / 2.0;
      const int left = static_cast<int>(Round((page.Width - width) / 2.0 + cos * x + sin * y));
      const int top = static_cast<int>(Round((page.Height - height) / 2.0 - sin * x + cos * y));
      box.Bounds = {left, top, left + width, top + height};
      box.Angle = qRadiansToDegrees(data.RotationAngle);
    }
  }
};

/// Each photo is tilted at its place.
struct TPageLayoutRotatedImages : TPageLayoutTypeBase {
  void DoLayout(QList<TLayoutBoxInfo>& boxes, const TPageInfo&, const TPageData&,
                TChance& chance) const override {
    for (TLayoutBoxInfo& box : boxes) {
      const double tilt = 5 + 7 * chance.Next();
      box.Angle = chance.Next() <= 0.5 ? -tilt : tilt;
    }
  }
};

}  // namespace

std::unique_ptr<TPageLayoutTypeBase> GetPageLayoutType(TLayoutType type) {
  switch (type) {
    case ltFormFitAndRasterFill:
      return std::make_unique<TPageLayoutTypeBase>();
    case ltNotRasterFill:
      return std::make_unique<TPageLayoutNotRasterFill>();
    case ltWideFullAndNotRasterFill:
      return std::make_unique<TPageLayoutWideFullNotRasterFill>();
    case ltWideAndNotRasterFill:
      return std::make_unique<TPageLayoutWideNotRasterFill>();
    case ltRotatedPage:
      return std::make_unique<TPageLayoutRotatedPage>();
    case ltRotatedImages:
      return std::make_unique<TPageLayoutRotatedImages>();
    case ltFullWithGaps:
      return std::make_unique<TPageLayoutFullWithGaps>();
    case ltFullWithoutGaps:
      return std::make_unique<TPageLayoutFullWithoutGaps>();
    case ltNotRectangular:
      return std::make_unique<TPageLayoutNotRectangular>();
  }
  Raise(EKeyNotFoundException("Key not found",
                              TKeyName(Format("Index of TLayoutType-enum: %d", {qint64{type}}))));
}
