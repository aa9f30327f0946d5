#pragma once

#include <QRectF>

namespace RecTools {
/// True when they share an area; rectangles that only touch do not collide.
inline bool CollisionOfRects(const QRect& left, const QRect& right) { return left.intersects(right); }
inline bool CollisionOfRects(const QRectF& left, const QRectF& right) { return left.intersects(right); }
}  // namespace RecTools
