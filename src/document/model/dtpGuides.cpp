/*
 * Keeps a page's guide lines as pairs of end points in page millimetres, finds the one near a
 * point and draws them. A guide is known by its index in the list, so deleting one moves the later
 * ones down by one. Its direction is not stored but read from its end points, so whoever rewrites
 * a guide must keep the two Y values equal for a lying one and different for a standing one.
 */
#include "document/model/dtpGuides.h"

#include <cmath>

namespace {

constexpr QPointF Reach(4, 0);  // pixels of the view

/// Bright becomes dark and the other way round.
TColor InverseColor(TColor color) {
  const TColor32 shown = ToColor32(color);
  const auto inverse = [](int channel) { return channel <= 128 ? 255 : 0; };
  return TColor::FromRgb(inverse(shown.Red()), inverse(shown.Green()), inverse(shown.Blue()));
}

}  // namespace

TdtpPageGuides::TdtpPageGuides(const TdtpShape& page)
    : FPage(page), FGuideColor(InverseColor(TColor::FromRgb(255, 0, 0))) {}

int TdtpPageGuides::AddGuide(bool isHorizontal) {
  // Two equal points would count as horizontal, so a vertical guide starts with its ends at Y 0
  // and -0.001.
  return AddGuideDirect({}, isHorizontal ? TFloatPoint{-0.001F, 0} : TFloatPoint{0, -0.001F});
}

int TdtpPageGuides::AddGuideDirect(TFloatPoint start, TFloatPoint end) {
  FGuides.push_back({start, end});
  return GetGuideCount() - 1;
}

void TdtpPageGuides::UpdateGuideByIndex(int index, TFloatPoint start, TFloatPoint end) {
  if (GuideByIndex(index)) FGuides[static_cast<size_t>(index)] = {start, end};
}

void TdtpPageGuides::UpdateAllGuides(float pageHeight, float pageWidth) {
  for (TdtpGuide& guide : FGuides)
    if (guide.IsHorizontal())
      guide.EndPoint.X = pageWidth;
    else
      guide.EndPoint.Y = pageHeight;
}

void TdtpPageGuides::DeleteGuideByIndex(int index) {
  if (GuideByIndex(index)) FGuides.erase(FGuides.begin() + index);
}

// The pointer goes into the vector, so it holds only until guides are added or deleted.
const TdtpGuide* TdtpPageGuides::GuideByIndex(int index) const {
  return index >= 0 && index < GetGuideCount() ? &FGuides[static_cast<size_t>(index)] : nullptr;
}

int TdtpPageGuides::GuideByPoint(TFloatPoint point) const {
  // The difference of two mapped points cancels the page's offset and leaves 4 pixels as
  // millimetres, 2 mm at 2 pixels per millimetre.
  const double reach = (FPage.ScreenToShape(Reach) - FPage.ScreenToShape({0, 0})).x();
  const auto isWithin = [reach](float value, float from, float to) {
    return from - reach < value && value < to + reach;
  };
  for (int i = 0; i < GetGuideCount(); ++i) {
    const auto& [start, end] = FGuides[static_cast<size_t>(i)];
    const float right = std::max(start.X, end.X), bottom = std::max(start.Y, end.Y);
    // With a reach of 2, a guide from (0, 50) to (210, 50) is hit between Y 48 and 52, both
    // excluded. Where guides cross, the lower index wins.
    if (isWithin(point.X, start.X, right) && isWithin(point.Y, start.Y, bottom)) return i;
  }
  return -1;
}

void TdtpPageGuides::PaintAllGuides(TCanvas& canvas, const std::function<QPoint(QPointF)>& toPixels) const {
  canvas.SetPen(FGuideColor);
  for (const TdtpGuide& guide : FGuides) canvas.Line(toPixels(guide.StartPoint), toPixels(guide.EndPoint));
}
