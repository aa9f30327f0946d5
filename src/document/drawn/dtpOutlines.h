#pragma once

#include "document/graphics/dtpTransform.h"
#include "platform/graphics/Polygon.h"

#include <QRectF>

/// Outlines that shapes, frames and masks have in common, in millimetres or whatever their transform takes.

/// A quarter of a circle from (1, 0) to (0, 1), in as many pieces as look round at a radius of that many
/// pixels.
TContour QuadrantPoints(double radius);

void PolyDrawRect(TPolygon& points, const QRectF& rect);
/// With elliptic corners; `scale` are the pixels of a unit.
void PolyDrawRoundedRect(TPolygon& points, const QRectF& rect, double radiusX, double radiusY, double scale);

QRectF BoxOf(const TPolygon& polygon);  ///< around all its points; null without any
TPolygon Transformed(TPolygon points, const TdtpGenericTransform& transform);

/// The line along a polygon of pixels. Without a width it is as thin as a line can be.
void PaintOutline(TBitmap32& target, const TPolygon& polygon, double width, bool closed, TColor32 color);
