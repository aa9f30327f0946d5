#pragma once

#include "catalogue/types/LayoutRecords.h"

#include <limits>

/// How well one photo suits one box.
struct TPhotoFitInfo {
  bool IsFitting = false;              ///< upright, square or across like the photo
  bool ValidIntersectionArea = false;  ///< enough of the box is visible
  bool GoodResolution = true;
  double AspectRatioMeasure = 1;  ///< 1 for the same proportions, growing with what is cut off
};

/// How much of a photo a box of these proportions can show, from 0 to 1.
double ShownShare(const TInputImage& image, int boxWidth, int boxHeight);
/// Of a double page on which no other photo follows: there a photo goes across both halves where it loses no
/// more of itself than on one.
TPageKind PageKindForLonePhoto(const TPageInfo& page, const TInputImage& image);

/// Of several layouts for the same photos it keeps the one that cuts off least, and of equal ones the first.
class TGentlestLayout {
 public:
  /// Only what lies inside `seen` can be looked at.
  TGentlestLayout(const QList<TInputImage>& images, const TBounds& seen) : FImages(images), FSeen(seen) {}

  /// True when it is kept. An empty one never is.
  bool Offer(const QList<TLayoutBoxInfo>& boxes);
  const QList<TLayoutBoxInfo>& Boxes() const { return FBoxes; }
  /// How much more the photos ought to show of themselves; 0 when all show enough. What is cut off above
  /// counts twice, for there people have their heads.
  double Missing() const { return FMissing; }

 private:
  double MissingIn(const QList<TLayoutBoxInfo>& boxes) const;

  const QList<TInputImage> FImages;
  const TBounds FSeen;
  QList<TLayoutBoxInfo> FBoxes;
  double FMissing = std::numeric_limits<double>::infinity();
};

/// The scores of some photos in their boxes, taken together. A plain value.
class TPhotoFit {
 public:
  /// The box is in page units and has a size. A photo without one is scored like an empty box (id -1).
  static TPhotoFitInfo GetInfo(const TInputImage& image, const TBounds& box, const TPageData& page,
                               int intersectPercent);

  void AddPhoto(const TPhotoFitInfo& info);
  int GetPhotoCount() const { return FPhotoCount; }
  double GetValidFittingRate() const { return Rate(FPhotoCountValidFitting); }
  double GetValidIntersectionRate() const { return Rate(FPhotoCountValidIntersectionArea); }
  double GetValidResolutionRate() const { return Rate(FPhotoCountValidResolution); }
  double GetAspectRatioMeasureMean() const {
    return FPhotoCount == 0 ? 1 : FAspectRatioMeasureTotal / FPhotoCount;
  }

  /// All photos fit, are visible and lose little; a weak test is content with two of the three.
  bool IsValid(bool weak) const;
  /// 1 when this one is better, -1 when the other is.
  int Compare(const TPhotoFit& other) const;

 private:
  double Rate(int count) const { return FPhotoCount == 0 ? 0 : static_cast<double>(count) / FPhotoCount; }

  int FPhotoCount = 0;
  int FPhotoCountValidFitting = 0, FPhotoCountValidIntersectionArea = 0;
  int FPhotoCountValidResolution = 0, FPhotoCountValidAspectRatioMeasure = 0;
  double FAspectRatioMeasureTotal = 0;
};
