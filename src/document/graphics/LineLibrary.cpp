#include "document/graphics/LineLibrary.h"

#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

bool NearLine(QPoint point, QPoint a, QPoint b) {
  if (a == b) return false;
  const QPoint way = b - a;
  if (std::abs(way.x()) < std::abs(way.y()))
    return NearLine(point.transposed(), a.transposed(), b.transposed());
  if (point.x() < std::min(a.x(), b.x()) || point.x() > std::max(a.x(), b.x())) return false;
  const double slope = static_cast<double>(way.y()) / way.x();
  return std::abs(Round(a.y() + (point.x() - a.x()) * slope) - point.y()) < 5;
}
