#include "platform/graphics/Polygon.h"

#include <algorithm>
#include <cmath>

namespace {

/// How far a corner may reach out, as a multiple of half the width; about 29 degrees stay pointed.
constexpr double PointedLimit = 4;

struct TSide {
  QPointF Normal;  // to the left of the way
  double Length = 0;
};

TSide SideBetween(QPointF from, QPointF to) {
  const QPointF way = to - from;
  const double length = std::hypot(way.x(), way.y());
  return {QPointF(way.y(), -way.x()) / length, length};
}

/// The line that runs beside a closed way at a distance to its left.
TContour Beside(const TContour& way, double distance) {
  TContour result;
  for (size_t i = 0; i < way.size(); ++i) {
    const QPointF point = way[i];
    const TSide before = SideBetween(way[(i + way.size() - 1) % way.size()], point);
    const TSide after = SideBetween(point, way[(i + 1) % way.size()]);
    const double straightness = QPointF::dotProduct(before.Normal, after.Normal);
    const bool inside = before.Normal.x() * after.Normal.y() - before.Normal.y() * after.Normal.x() < 0;
    // Both shifted lines meet on the half-way between their normals.
    const double reach = std::sqrt(2 / (1 + straightness));
    const QPointF meeting = point + (before.Normal + after.Normal) * (distance / (1 + straightness));
    if (inside ? reach * distance <= std::min(before.Length, after.Length) : reach <= PointedLimit) {
      result.push_back(meeting);
      continue;
    }
    result.push_back(point + before.Normal * distance);
    if (inside) result.push_back(point);  // the shifted lines do not meet: go around by the corner itself
    result.push_back(point + after.Normal * distance);
  }
  return result;
}

}  // namespace

TPolygon OutlinePolygon(const TPolygon& polygon, double width, bool closed) {
  TPolygon result;
  for (const TContour& contour : polygon) {
    TContour way;
    for (const QPointF& point : contour)
      if (way.empty() || point != way.back()) way.push_back(point);
    while (closed && way.size() > 1 && way.front() == way.back()) way.pop_back();
    if (way.size() < 2) continue;
    if (closed) {
      result.push_back(Beside(way, width / 2));
      std::ranges::reverse(way);
    } else {
      // There and back again.
      way.insert(way.end(), way.rbegin() + 1, way.rend() - 1);
    }
    result.push_back(Beside(way, width / 2));
  }
  return result;
}
