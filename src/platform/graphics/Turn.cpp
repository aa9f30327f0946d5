/*
 * Turns and mirrors bitmaps, leaving the result in the bitmap that was passed. Quarter turns go
 * through Exchange, which fills a second bitmap and moves it over the first; the other changes
 * reorder the pixels where they are.
 */
#include "platform/graphics/Turn.h"

#include "platform/graphics/ParallelRows.h"

#include <algorithm>

namespace {

/// Moves every pixel to a bitmap with the sides exchanged. Small squares keep both pictures in the cache.
template <class Place>
void Exchange(TBitmap32& bitmap, Place place) {
  constexpr int Side = 32;
  TBitmap32 turned = TBitmap32();
  turned.SetSize(bitmap.Height(), bitmap.Width());
  turned.SetOuterColor(bitmap.OuterColor()), turned.SetMasterAlpha(bitmap.MasterAlpha());
  const int squares = (bitmap.Width() + Side - 1) / Side;
  // Here first and end count strips of 32 source columns, not rows. A source column becomes a
  // target row, so no two threads write to the same row.
  ParallelRows(squares, Side * bitmap.Height(), [&](int first, int end) {
    for (int top = 0; top < bitmap.Height(); top += Side)
      for (int x = first * Side; x < std::min(end * Side, bitmap.Width()); ++x)
        for (int y = top; y < std::min(top + Side, bitmap.Height()); ++y) {
          const QPoint to = place(x, y);
          turned.Line(to.y())[to.x()] = bitmap.Line(y)[x];
        }
  });
  bitmap = std::move(turned);
}

}  // namespace

void TurnLeft(TBitmap32& bitmap) {
  // In a picture 4 pixels wide, (3, 0) goes to (0, 0): the right column becomes the top row.
  Exchange(bitmap, [last = bitmap.Width() - 1](int x, int y) { return QPoint(y, last - x); });
}

void TurnRight(TBitmap32& bitmap) {
  Exchange(bitmap, [last = bitmap.Height() - 1](int x, int y) { return QPoint(last - y, x); });
}

// Reversing all pixels as one run exchanges top with bottom and left with right in one pass.
void TurnAround(TBitmap32& bitmap) { std::ranges::reverse(bitmap.Pixels()); }

void MirrorBitmap(TBitmap32& bitmap) {
  for (int y = 0; y < bitmap.Height(); ++y) std::reverse(bitmap.Line(y), bitmap.Line(y) + bitmap.Width());
}

void FlipBitmap(TBitmap32& bitmap) {
  for (int top = 0, bottom = bitmap.Height() - 1; top < bottom; ++top, --bottom)
    std::swap_ranges(bitmap.Line(top), bitmap.Line(top) + bitmap.Width(), bitmap.Line(bottom));
}
