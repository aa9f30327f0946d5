#pragma once

#include "document/shapes/dtpShape.h"
#include "platform/graphics/Canvas.h"

#include <functional>
#include <vector>

/// A line across the whole page, in its millimetres. Both ends at one height: it lies, otherwise it stands.
struct TdtpGuide {
  TFloatPoint StartPoint, EndPoint;
  bool IsHorizontal() const { return StartPoint.Y == EndPoint.Y; }
};

/// The lines that a person pulls out of the rulers, to place shapes by.
class TdtpPageGuides {
 public:
  explicit TdtpPageGuides(const TdtpShape& page);

  int AddGuide(bool isHorizontal);  ///< without length until UpdateAllGuides
  int AddGuideDirect(TFloatPoint start, TFloatPoint end);
  void UpdateGuideByIndex(int index, TFloatPoint start, TFloatPoint end);
  /// Stretches all over a page of that size.
  void UpdateAllGuides(float pageHeight, float pageWidth);
  void DeleteGuideByIndex(int index);
  void DeleteAllGuides() { FGuides.clear(); }
  int GetGuideCount() const { return static_cast<int>(FGuides.size()); }
  const TdtpGuide* GuideByIndex(int index) const;  ///< null outside the range
  /// The first guide less than 4 pixels of the view away; -1 without one.
  int GuideByPoint(TFloatPoint point) const;

  TColor GetGuideColor() const { return FGuideColor; }
  void SetGuideColor(TColor value) { FGuideColor = value; }
  /// Through a mapping from page millimetres to the canvas's pixels.
  void PaintAllGuides(TCanvas& canvas, const std::function<QPoint(QPointF)>& toPixels) const;

 private:
  const TdtpShape& FPage;
  std::vector<TdtpGuide> FGuides;
  TColor FGuideColor;
};
