#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QPointF>

#include <functional>
#include <span>
#include <vector>

/// Points in pixels; (0, 0) is the left top corner of the first pixel. A filled contour closes itself.
using TContour = std::vector<QPointF>;
using TPolygon = std::vector<TContour>;

enum class TFillRule { EvenOdd, NonZero };

/// Fills a polygon with smooth edges; its colour merges with the ground. Written here, for the rasterisers at
/// hand take at most 32,767 points, and are many times slower on a page of text.
void FillPolygon(TBitmap32& target, const TPolygon& polygon, TFillRule rule, TColor32 color);

/// The covered part of one row: 255 where a pixel lies wholly inside.
using TSpanHandler = std::function<void(int x, int y, std::span<const uchar> coverage)>;
/// Hands out the same coverage for other uses, row by row from the top, within the given area.
void PolygonCoverage(const TPolygon& polygon, TFillRule rule, const QRect& area, const TSpanHandler& handler);

/// The outline of a polygon as a polygon of its own, reaching half the width to each side; fill it NonZero.
/// Corners are pointed up to a limit and cut off beyond it; open ends are flat.
TPolygon OutlinePolygon(const TPolygon& polygon, double width, bool closed);
