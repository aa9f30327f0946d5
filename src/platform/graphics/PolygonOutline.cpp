#include "platform/graphics/Polygon.h"

#include <algorithm>
#include <cmath>

namespace {

/// Beyond this many half widths a corner is cut off.
constexpr double SharpestCorner = 4;

TContour DistinctPoints(const TContour& contour, bool closed) {
  TContour points = contour;
  points.erase(std::unique(points.begin(), points.end()), points.end());
  while (closed && points.size() > 1 && points.front() == points.back()) points.pop_back();
  return points;
}

/// To the left of the way from one point to the other, one unit long.
QPointF Normal(QPointF from, QPointF to) {
  const QPointF way = to - from;
  return QPointF(way.y(), -way.x()) / std::hypot(way.x(), way.y());
}

/// The line beside the points at a distance, around their corners.
void AddSide(TContour& outline, const TContour& points, bool closed, double distance) {
  const size_t count = points.size();
  for (size_t i = 0; i < count; ++i) {
    const bool isFirst = !closed && i == 0, isLast = !closed && i + 1 == count;
    const QPointF before = isFirst ? QPointF() : Normal(points[(i + count - 1) % count], points[i]);
    const QPointF after = isLast ? QPointF() : Normal(points[i], points[(i + 1) % count]);
    const double bend = 1 + QPointF::dotProduct(before, after);
    if (bend * SharpestCorner * SharpestCorner > 2) {
      outline.push_back(points[i] + (before + after) * (distance / bend));
    } else {
      outline.push_back(points[i] + before * distance);
      outline.push_back(points[i] + after * distance);
    }
  }
}

}  // namespace

TPolygon OutlinePolygon(const TPolygon& polygon, double width, bool closed) {
  TPolygon outline;
  for (const TContour& contour : polygon) {
    TContour points = DistinctPoints(contour, closed);
    if (points.size() < 2) continue;
    const bool isRing = closed && points.size() > 2;
    outline.emplace_back();
    AddSide(outline.back(), points, isRing, width / 2);
    std::ranges::reverse(points);
    if (isRing) outline.emplace_back();
    AddSide(outline.back(), points, isRing, width / 2);
  }
  return outline;
}
