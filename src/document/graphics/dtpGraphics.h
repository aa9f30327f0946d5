#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/graphics/Color.h"

#include <QPoint>
#include <QPointF>

#include <compare>

using TdtpStretchFilter = TStretchFilter;

/// Millimetres of a page or shape, in single precision as documents store them; "unchanged" means equal.
struct TFloatPoint {
  float X = 0, Y = 0;
  operator QPointF() const { return {X, Y}; }
  auto operator<=>(const TFloatPoint&) const = default;
};

struct TFloatRect {
  float Left = 0, Top = 0, Right = 0, Bottom = 0;
  float Width() const { return Right - Left; }
  float Height() const { return Bottom - Top; }
  auto operator<=>(const TFloatRect&) const = default;
};

/// Single precision again, after a calculation in double.
TFloatPoint dtpPoint(QPointF point);
/// The pixel, halves to the even one.
QPoint RoundPoint(QPointF point);

TFloatRect OffsetRect(TFloatRect rect, float dx, float dy);
TFloatRect InflateRect(TFloatRect rect, float dx, float dy);
/// The overlap; edges that touch count. False and all zero when there is none.
bool IntersectRect(TFloatRect& overlap, const TFloatRect& a, const TFloatRect& b);

/// The colour with an alpha held between 0 and 255.
TColor32 SetAlpha(TColor32 color, int alpha);
