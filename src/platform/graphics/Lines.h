#pragma once

#include "platform/graphics/Polygon.h"

/// A line of whole pixels. Its last pixel is left out, so that lines that follow one another meet in one.
void DrawLine(TBitmap32& target, QPoint from, QPoint to, TColor32 color);
/// The edge of a rectangle, one pixel wide, inside its right and bottom edge.
void DrawFrame(TBitmap32& target, const QRect& rectangle, TColor32 color);

/// Smooth lines, one pixel wide, along the contours.
void DrawHairlines(TBitmap32& target, const TPolygon& polygon, bool closed, TColor32 color);

/// Colours that follow one another along a line, running on from contour to contour.
struct TStipple {
  std::vector<TColor32> Pattern;
  double Step = 1;   // how much of the pattern a pixel uses up
  double Phase = 0;  // where the pattern begins
};
/// Smooth lines in a pattern. A closed contour of a single point draws that pixel.
void DrawStippled(TBitmap32& target, const TPolygon& polygon, bool closed, const TStipple& stipple);
