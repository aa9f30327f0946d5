/*
 * Describes the line through two points along its longer axis, and uses this to tell whether a
 * point is near.
 */
#include "document/graphics/LineLibrary.h"

#include "platform/text/Numbers.h"

#include <algorithm>
#include <cstdlib>

LineLibrary::TLineParameters LineLibrary::CalcLineParameters(QPoint a, QPoint b) {
  if (a == b) return {};
  // Swapping x and y of steep lines keeps the slope between -1 and 1 and the divisor from being 0:
  // (0, 0) to (2, 10) gives 0.2.
  const bool isSteep = std::abs(b.x() - a.x()) < std::abs(b.y() - a.y());
  if (isSteep) a = a.transposed(), b = b.transposed();
  const double slope = double(b.y() - a.y()) / (b.x() - a.x());
  return {isSteep ? TLineKind::Steep : TLineKind::Flat, slope, a.y() - a.x() * slope};
}

bool LineLibrary::NearLine(QPoint point, QPoint a, QPoint b) {
  constexpr int reach = 5;
  const TLineParameters line = CalcLineParameters(a, b);
  if (line.Kind == TLineKind::None) return false;
  if (line.Kind == TLineKind::Steep) point = point.transposed(), a = a.transposed(), b = b.transposed();
  return point.x() >= std::min(a.x(), b.x()) && point.x() <= std::max(a.x(), b.x()) &&
         std::abs(Round(point.x() * line.Slope + line.Offset) - point.y()) < reach;
}
