#include "layout/auto/PageRaster.h"

#include "catalogue/types/LayoutExceptions.h"
#include "platform/text/Numbers.h"

#include <QtMath>

namespace {

constexpr int FineUnits = 10;  // of a page unit

// Areas with gaps begin left of the page, where a plain division would round the wrong way.
int FloorToPageUnits(int fine) {
  return fine >= 0 ? fine / FineUnits : -((FineUnits - 1 - fine) / FineUnits);
}
int CeilToPageUnits(int fine) { return -FloorToPageUnits(-fine); }

/// The page's own margins, where the configuration does not replace them.
TMargins OwnMargins(const TMargins& page, const TMargins& layout) {
  return {layout.Left ? 0 : page.Left, layout.Top ? 0 : page.Top, layout.Right ? 0 : page.Right,
          layout.Bottom ? 0 : page.Bottom};
}

TBox VisibleAreaOfPage(const TPageInfo& page, const TMargins& layout) {
  const TMargins own = OwnMargins(page.Margins, layout);
  const int left = layout.Left + own.Left, top = layout.Top + own.Top;
  return {left, top, page.Width - left - layout.Right - own.Right,
          page.Height - top - layout.Bottom - own.Bottom};
}

TBox LayoutAreaOfPage(const TDefVeririZadudeConfig& config, const TPageInfo& page,
                      const TPageLayoutTypeBase& type, int splitPercent) {
  const TMargins& layout = config.MarginsLayout;
  TBox area{layout.Left * FineUnits, layout.Top * FineUnits,
            (page.Width - layout.Left - layout.Right) * FineUnits,
            (page.Height - layout.Top - layout.Bottom) * FineUnits};
  TMargins own = OwnMargins(page.Margins, layout);
  const double width = area.Width, halfSpine = page.SpineWidth * FineUnits / 2.0;
  // A half page keeps no margin of the page at the spine.
  if (page.PageKind == pkLeft) {
    area.Width = qFloor(width * splitPercent / 1000);
    own.Right = 0;
  } else if (page.PageKind == pkRight) {
    area.Left += qFloor(width * splitPercent / 1000 + halfSpine);
    area.Width = qCeil(width * (1000 - splitPercent) / 1000 - halfSpine);
    own.Left = 0;
  }
  const TMargins& inner = type.GetRotated() ? config.MarginsRotated : config.Margins;
  if (!type.GetFullPageX()) {
    area.Left += (own.Left + inner.Left) * FineUnits;
    area.Width -= (own.Left + inner.Left + own.Right + inner.Right) * FineUnits;
  }
  if (!type.GetFullPageY()) {
    area.Top += (own.Top + inner.Top) * FineUnits;
    area.Height -= (own.Top + inner.Top + own.Bottom + inner.Bottom) * FineUnits;
  }
  return area;
}

}  // namespace

TPageRaster::TPageRaster(const TDefVeririZadudeConfig& config, const TPageInfo& page,
                         const TPageLayoutTypeBase& type, int splitPercent, TFixedOptions& fixed,
                         TChance& chance) {
  if (type.GetShowGaps()) FColumnGap = config.ColumnGap, FRowGap = config.RowGap;
  FData.Dpi = page.Dpi;
  FData.VisibleArea = VisibleAreaOfPage(page, config.MarginsLayout);
  // Half a gap more on every side, which each box gives back.
  const TBox bare = LayoutAreaOfPage(config, page, type, splitPercent);
  const TBox area =
      FData.LayoutArea = {bare.Left - FColumnGap * FineUnits / 2, bare.Top - FRowGap * FineUnits / 2,
                          bare.Width + FColumnGap * FineUnits, bare.Height + FRowGap * FineUnits};

  FData.ColumnCount = fixed.ColumnCount != -1               ? fixed.ColumnCount
                      : config.AllowedColumnCount.isEmpty() ? 0
                                                            : chance.Pick(config.AllowedColumnCount);
  if (FData.ColumnCount < 1) Raise(ELayoutGenerationException("No column-count to lay out with"));
  FData.RasterWidth = static_cast<int>(Round(area.Width / (2.0 * FData.ColumnCount)));
  if (FData.RasterWidth < 1 || area.Height < 1) Raise(ELayoutGenerationException("The layout-area is empty"));
  FData.RowCount = std::max(area.Height / FData.RasterWidth, 1);
  FData.RasterHeight = static_cast<int>(Round(static_cast<double>(area.Height) / FData.RowCount));

  FData.OffsetColumns = type.GetRasterInsetX(chance) && FData.ColumnCount > 1 ? 1 : 0;
  if (type.GetRasterInsetY(chance)) {
    const int drawn = qFloor(chance.Next() * FData.RowCount * 0.2);
    const bool isNearFixed =
        fixed.OffsetRows != -1 && std::abs(fixed.OffsetRows - drawn) < 0.08 * FData.RowCount;
    FData.OffsetRows = fixed.OffsetRows = isNearFixed ? fixed.OffsetRows : drawn;
  }
  const int insetX = FData.RasterWidth * FData.OffsetColumns, insetY = FData.RasterHeight * FData.OffsetRows;
  FData.OffsetArea = {area.Left + insetX, area.Top + insetY, area.Width - 2 * insetX,
                      area.Height - 2 * insetY};
  FData.ColumnCountWithOffset = FData.ColumnCount - FData.OffsetColumns;
  FData.RowCountWithOffset = FData.RowCount - 2 * FData.OffsetRows;
  if (type.GetRotated() && !type.GetFullPageX() && !type.GetFullPageY())
    FData.RotationAngle = qDegreesToRadians(config.RotationAngle / 2);
}

TBounds TPageRaster::ToPageUnits(const TBounds& cells) const {
  const TBox& area = FData.OffsetArea;
  return {FloorToPageUnits(area.Left + cells.Left * FData.RasterWidth) + FColumnGap / 2,
          FloorToPageUnits(area.Top + cells.Top * FData.RasterHeight) + FRowGap / 2,
          CeilToPageUnits(area.Left + cells.Right * FData.RasterWidth) - FColumnGap / 2,
          CeilToPageUnits(area.Top + cells.Bottom * FData.RasterHeight) - FRowGap / 2};
}

QList<TBounds> TPageRaster::MinimalLayout(int boxCount) const {
  const int rows = (boxCount - 1) / FData.ColumnCountWithOffset + 1, perRow = (boxCount - 1) / rows + 1;
  const double width = 2.0 * FData.RasterWidth * FData.ColumnCountWithOffset;
  const double height = 1.0 * FData.RasterHeight * FData.RowCountWithOffset;
  const auto x = [&](int column) {
    return static_cast<int>(Round((width * column / perRow + FData.OffsetArea.Left) / FineUnits));
  };
  const auto y = [&](int row) {
    return static_cast<int>(Round((height * row / rows + FData.OffsetArea.Top) / FineUnits));
  };
  // A gap takes at most half of its cell.
  const int insetX = std::min(FColumnGap, (x(1) - x(0)) / 2) / 2;
  const int insetY = std::min(FRowGap, (y(1) - y(0)) / 2) / 2;
  QList<TBounds> boxes;
  for (int i = 0; i < boxCount; ++i) {
    const int column = i % perRow, row = i / perRow;
    boxes.append({x(column) + insetX, y(row) + insetY, x(column + 1) - insetX, y(row + 1) - insetY});
  }
  return boxes;
}
