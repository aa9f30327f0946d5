#include "layout/auto/VeririZadude.h"

#include "catalogue/types/LayoutExceptions.h"
#include "platform/text/Format.h"

namespace {

TInputImage GetInputImageById(const QList<TInputImage>& images, int id) {
  if (id == -1) return {.Id = -1};
  const auto found = std::ranges::find(images, id, &TInputImage::Id);
  if (found == images.end())
    Raise(ELayoutGenerationException(Format("No input-image found for id=%d", {qint64{id}})));
  return *found;
}

/// Rounding must leave no hairline of paper at the page's edge.
void SnapToPage(TBounds& box, const TPageInfo& page) {
  const auto snapped = [](int value, int edge) { return std::abs(value - edge) <= 1 ? edge : value; };
  const TBounds result{snapped(box.Left, 0), snapped(box.Top, 0), snapped(box.Right, page.Width),
                       snapped(box.Bottom, page.Height)};
  if (HasSize(result)) box = result;
}

QList<TLayoutBoxInfo> MinimalBoxes(const TPageRaster& raster, const std::vector<TInputImage>& photos) {
  QList<TLayoutBoxInfo> boxes;
  for (const TBounds& bounds : raster.MinimalLayout(static_cast<int>(photos.size()))) {
    if (!HasSize(bounds)) return {};
    boxes.append({0, bounds, photos[boxes.size()].Id});
  }
  return boxes;
}

}  // namespace

bool TVeririZadude::CreatePageLayout(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page,
                                     const QList<TInputImage>& images, const TOptions& options,
                                     TFixedOptions& fixed, int splitPercent) try {
  if (boxes.isEmpty()) return true;
  std::vector<TInputImage> photos;
  for (const TLayoutBoxInfo& box : boxes) photos.push_back(GetInputImageById(images, box.InputImageId));
  const auto type = GetPageLayoutType(options.LayoutType);
  TFixedOptions taken = fixed;
  for (auto left = 3 * FConfig.AllowedColumnCount.size(); left >= 0 && !FStop.stop_requested(); --left) {
    const TPageRaster raster(FConfig, page, *type, splitPercent, taken, FChance);
    FChance.Shuffle(photos);
    const TFitDemand demand = left > 0                  ? TFitDemand::Valid
                              : options.OnlyValidResult ? TFitDemand::WeaklyValid
                                                        : TFitDemand::Any;
    QList<TLayoutBoxInfo> placed = FillGrid(raster, *type, photos, demand);
    if (!placed.isEmpty()) {
      for (TLayoutBoxInfo& box : placed) SnapToPage(box.Bounds, page);
      type->DoLayout(placed, page, raster.Data(), FChance);
      taken.ColumnCount = raster.Data().ColumnCount;
    } else if (demand == TFitDemand::Any) {
      placed = MinimalBoxes(raster, photos);
    }
    if (placed.isEmpty()) continue;
    boxes = placed;
    fixed = taken;
    return true;
  }
  return false;
} catch (const std::exception& error) {
  LogExceptAction(
      "CreatePageLayout", error, eaRemoved,
      Format("Error %s with message \"%s\" while trying to create page layout. False is returned. "
             "Callstack:\r%s",
             {ExceptionClassName(error), ExceptionMessage(error), GetExceptionStackTrace(error)}),
      llError);
  return false;
}

QList<TLayoutBoxInfo> TVeririZadude::FillGrid(const TPageRaster& raster, const TPageLayoutTypeBase& type,
                                              std::span<const TInputImage> photos, TFitDemand demand) {
  int splitCount = 0;
  while (photos.size() > size_t{TRectSearch::MostPhotos} << splitCount) ++splitCount;
  const QList<TBounds> parts = GetSplittedRectanlges(raster.Grid(), splitCount, FChance);
  const size_t partCount = parts.size();
  QList<TLayoutBoxInfo> boxes;
  for (size_t i = 0; i < partCount; ++i) {
    const auto group =
        photos.subspan(boxes.size(), photos.size() / partCount + (i < photos.size() % partCount));
    TRectSearch search(raster, type, FConfig.IntersectPercent, demand, FChance, group);
    if (!search.Search(parts[i])) return {};
    for (const int photo : search.Order())
      boxes.append({0, raster.ToPageUnits(search.CellsOf(photo)), group[photo].Id});
  }
  return boxes;
}
