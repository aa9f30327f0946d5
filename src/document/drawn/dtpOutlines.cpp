/*
 * Builds plain and rounded rectangles as contours, and measures, transforms and strokes whole
 * polygons. Curves start from QuadrantPoints, a unit quarter circle that callers scale and mirror,
 * with a number of pieces that depends on its size in pixels. Contours are not closed by repeating
 * their first point; PaintOutline is told whether to close them.
 */
#include "document/drawn/dtpOutlines.h"

#include "platform/graphics/Lines.h"

#include <QPolygonF>

#include <cmath>
#include <numbers>

TContour QuadrantPoints(double radius) {
  // The length of the arc in pixels decides the number of pieces: a radius of 20 gives about 31.4,
  // and 31.4 / 5 rounds up to 7.
  const double length = radius * std::numbers::pi / 2;
  int pieces = 3;
  if (length <= 0.5)
    pieces = 1;
  else if (length < 3)
    pieces = 2;
  else if (length >= 7)  // a shape of any stored size stays drawable
    pieces = static_cast<int>(std::ceil(length < 100 ? length / 5 : std::min(length / 10, 1e5)));
  TContour points{{1, 0}};
  for (int i = 1; i < pieces; ++i) {
    const double angle = i * std::numbers::pi / 2 / pieces;
    points.emplace_back(std::cos(angle), std::sin(angle));
  }
  // Both ends are written as exact numbers, since a computed cosine of a right angle is not quite
  // 0 and neighbouring quarters would not meet exactly.
  points.emplace_back(0, 1);
  return points;
}

void PolyDrawRect(TPolygon& points, const QRectF& rect) {
  points.push_back({rect.topLeft(), rect.bottomLeft(), rect.bottomRight(), rect.topRight()});
}

void PolyDrawRoundedRect(TPolygon& points, const QRectF& rect, double radiusX, double radiusY, double scale) {
  // The larger radius sets the pieces for both directions, so an elliptic corner is fine enough
  // along its longer side.
  const TContour quarter = QuadrantPoints(scale * std::max(radiusX, radiusY));
  TContour& outline = points.emplace_back();
  const auto addCorner = [&](QPointF corner, double inwardsX, double inwardsY, bool backwards) {
    for (size_t i = 0; i < quarter.size(); ++i) {
      const QPointF point = quarter[backwards ? quarter.size() - 1 - i : i];
      outline.push_back(corner +
                        QPointF(inwardsX * radiusX * (1 - point.x()), inwardsY * radiusY * (1 - point.y())));
    }
  };
  // The outline runs from the left side over the top, the right and the bottom. Mirroring a corner
  // in one direction reverses its run, so every second one is read backwards to keep the contour
  // from crossing itself.
  addCorner(rect.topLeft(), 1, 1, false);
  addCorner(rect.topRight(), -1, 1, true);
  addCorner(rect.bottomRight(), -1, -1, false);
  addCorner(rect.bottomLeft(), 1, -1, true);
}

QRectF BoxOf(const TPolygon& polygon) {
  QPolygonF all;
  for (const TContour& contour : polygon)
    for (const QPointF point : contour) all << point;
  return all.boundingRect();
}

TPolygon Transformed(TPolygon points, const TdtpGenericTransform& transform) {
  for (TContour& contour : points) transform.XFormPoints(contour);
  return points;
}

void PaintOutline(TBitmap32& target, const TPolygon& polygon, double width, bool closed, TColor32 color) {
  // The outline of a stroke can overlap itself, and an even-odd fill would leave holes there.
  if (width > 0)
    FillPolygon(target, OutlinePolygon(polygon, width, closed), TFillRule::NonZero, color);
  else
    DrawHairlines(target, polygon, closed, color);
}
