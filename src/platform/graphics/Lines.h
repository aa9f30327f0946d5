#pragma once

#include "platform/graphics/Polygon.h"

/// Lines of one pixel's width. Unlike a filled outline, a line through (x, y) runs through the middle of that
/// pixel, so whole numbers give crisp lines. Frames and lines by the window system's rules are TCanvas's.

void DrawHairlines(TBitmap32& target, const TPolygon& polygon, bool closed, TColor32 color);

/// Colours that follow one another along each contour.
struct TStipple {
  std::vector<TColor32> Pattern;
  double Step = 1;   // how much of the pattern a pixel uses up
  double Phase = 0;  // where the pattern begins
};
/// Smooth lines in a pattern. A closed contour of a single point draws that pixel.
void DrawStippled(TBitmap32& target, const TPolygon& polygon, bool closed, const TStipple& stipple);
