/*
 * Small helpers for points, rectangles and colours; they return new values and leave their inputs
 * alone.
 */
#include "document/graphics/dtpGraphics.h"

#include "platform/text/Numbers.h"

#include <algorithm>

TFloatPoint dtpPoint(QPointF point) { return {static_cast<float>(point.x()), static_cast<float>(point.y())}; }

QPoint RoundPoint(QPointF point) {
  // Damaged documents hold any number. Regions take memory for each row, and no sheet has as many as this.
  const auto pixel = [](double place) { return static_cast<int>(Round(std::clamp(place, -1e6, 1e6))); };
  return {pixel(point.x()), pixel(point.y())};
}

TFloatRect OffsetRect(TFloatRect rect, float dx, float dy) {
  return {rect.Left + dx, rect.Top + dy, rect.Right + dx, rect.Bottom + dy};
}

TFloatRect InflateRect(TFloatRect rect, float dx, float dy) {
  // Negative amounts shrink the rectangle.
  return {rect.Left - dx, rect.Top - dy, rect.Right + dx, rect.Bottom + dy};
}

bool IntersectRect(TFloatRect& overlap, const TFloatRect& a, const TFloatRect& b) {
  overlap = {std::max(a.Left, b.Left), std::max(a.Top, b.Top), std::min(a.Right, b.Right),
             std::min(a.Bottom, b.Bottom)};
  // Rectangles that only touch count as overlapping, with a width or height of 0. Without overlap
  // the result is reset, so no reversed rectangle gets out.
  if (overlap.Left <= overlap.Right && overlap.Top <= overlap.Bottom) return true;
  overlap = {};
  return false;
}

TColor32 SetAlpha(TColor32 color, int alpha) {
  // The old alpha is replaced, not multiplied; 300 becomes 255 and -5 becomes 0 before the shift.
  return {(color.Value & 0xFFFFFF) | static_cast<quint32>(std::clamp(alpha, 0, 255)) << 24};
}
