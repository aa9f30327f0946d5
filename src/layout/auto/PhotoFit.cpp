#include "layout/auto/PhotoFit.h"

#include <QSize>

#include <algorithm>
#include <tuple>

namespace {

constexpr double WorstGoodMeasure = 2.6;
constexpr qint64 PageUnitsPerInch = 254;

bool SuitsShapeClass(double photo, double box) {
  if (photo <= 0.5) return box <= 0.66;
  if (photo <= 0.95) return 0.75 * photo < box && box <= std::min(1.34 * photo, 1.0);
  if (photo <= 1.05) return 0.75 < box && box <= 1.34;
  if (photo <= 2) return std::max(0.75 * photo, 1.0) < box && box <= 1.34 * photo;
  return box >= 1.5;
}

/// Of what lies in both.
QSize CommonSize(const TBounds& box, const TBounds& seen) {
  return QSize(std::min(box.Right, seen.Right) - std::max(box.Left, seen.Left),
               std::min(box.Bottom, seen.Bottom) - std::max(box.Top, seen.Top))
      .expandedTo({0, 0});
}

qint64 VisibleAreaOf(const TBounds& box, const TBox& visible) {
  const QSize common = CommonSize(
      box, {visible.Left, visible.Top, visible.Left + visible.Width, visible.Top + visible.Height});
  return qint64{common.width()} * common.height();
}

}  // namespace

double ShownShare(const TInputImage& image, int boxWidth, int boxHeight) {
  const double photo = 1.0 * image.Width * boxHeight, box = 1.0 * image.Height * boxWidth;
  return photo > 0 && box > 0 ? std::min(photo, box) / std::max(photo, box) : 0;
}

bool TGentlestLayout::Offer(const QList<TLayoutBoxInfo>& boxes) {
  const double missing = MissingIn(boxes);
  if (boxes.isEmpty() || missing >= FMissing) return false;
  FBoxes = boxes;
  FMissing = missing;
  return true;
}

double TGentlestLayout::MissingIn(const QList<TLayoutBoxInfo>& boxes) const {
  constexpr double enoughShown = 0.8;
  double missing = 0;
  for (const TLayoutBoxInfo& box : boxes) {
    const auto image = std::ranges::find(FImages, box.InputImageId, &TInputImage::Id);
    if (image == FImages.end()) continue;  // an empty box
    const int boxWidth = box.Bounds.Right - box.Bounds.Left, boxHeight = box.Bounds.Bottom - box.Bounds.Top;
    const QSizeF common = CommonSize(box.Bounds, FSeen);
    const double width = common.width(), height = common.height();
    const double seenShare = width * height / (1.0 * boxWidth * boxHeight);  // exactly 1 inside
    const double shown = ShownShare(*image, boxWidth, boxHeight) * seenShare;
    const bool isCutAbove = width * image->Height > height * image->Width;
    missing += (isCutAbove ? 2 : 1) * std::max(0.0, enoughShown - shown);
  }
  return missing;
}

TPageKind PageKindForLonePhoto(const TPageInfo& page, const TInputImage& image) {
  const double onBoth = ShownShare(image, page.Width, page.Height);
  return page.PageKind == pkDefault && ShownShare(image, page.Width / 2, page.Height) > onBoth
             ? pkRight
             : page.PageKind;
}

TPhotoFitInfo TPhotoFit::GetInfo(const TInputImage& image, const TBounds& box, const TPageData& page,
                                 int intersectPercent) {
  const qint64 width = box.Right - box.Left, height = box.Bottom - box.Top;
  TPhotoFitInfo info;
  info.ValidIntersectionArea =
      intersectPercent * width * height <= VisibleAreaOf(box, page.VisibleArea) * 1000;
  const double boxAspect =
      static_cast<double>(width * page.RasterWidth) / static_cast<double>(height * page.RasterHeight);
  if (image.Id == -1 || image.Width <= 0 || image.Height <= 0) {
    info.IsFitting = 0.66 < boxAspect && boxAspect <= 1.5;
    if (!info.IsFitting) info.AspectRatioMeasure = std::max(boxAspect, 1 / boxAspect);
    return info;
  }
  info.GoodResolution = image.Width * PageUnitsPerInch >= width * page.Dpi &&
                        image.Height * PageUnitsPerInch >= height * page.Dpi;
  const double photoAspect = image.AspectRatio();
  const double mismatch = std::max(boxAspect, photoAspect) / std::min(boxAspect, photoAspect);
  info.AspectRatioMeasure = mismatch * mismatch;
  info.IsFitting = SuitsShapeClass(photoAspect, boxAspect);
  return info;
}

void TPhotoFit::AddPhoto(const TPhotoFitInfo& info) {
  ++FPhotoCount;
  FPhotoCountValidFitting += info.IsFitting;
  FPhotoCountValidIntersectionArea += info.ValidIntersectionArea;
  FPhotoCountValidResolution += info.GoodResolution;
  FPhotoCountValidAspectRatioMeasure += info.AspectRatioMeasure < WorstGoodMeasure;
  FAspectRatioMeasureTotal += info.AspectRatioMeasure;
}

bool TPhotoFit::IsValid(bool weak) const {
  const int met = (FPhotoCountValidFitting == FPhotoCount) +
                  (FPhotoCountValidIntersectionArea == FPhotoCount) +
                  (FPhotoCountValidAspectRatioMeasure == FPhotoCount);
  return met >= (weak ? 2 : 3);
}

int TPhotoFit::Compare(const TPhotoFit& other) const {
  const auto merits = [](const TPhotoFit& fit) {
    return std::tuple(fit.GetValidIntersectionRate(), -fit.GetAspectRatioMeasureMean(),
                      fit.GetValidFittingRate(), fit.GetValidResolutionRate());
  };
  const auto order = merits(*this) <=> merits(other);
  return order > 0 ? 1 : order < 0 ? -1 : 0;
}
