/*
 * Computes which part of a photo a box shows, when the box gets a photo, is pulled or reshaped, or
 * when the photo is moved or zoomed. The functions keep no state: each takes a rectangle and the
 * photo's size and returns a new rectangle. Most work on width and height as separate spans and
 * finally push these back into the photo with Inside. An empty photo size stands for a photo that
 * is away; ReshapedCut, and PulledCropRect through it, then go by the cut alone.
 */
#include "document/photos/dtpCropRect.h"

#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// A crop rectangle in one direction, so that width and height share their rules.
struct TSpan {
  int From = 0, To = 0;
  int Size() const { return To - From; }
};

TSpan Across(const TCropRect& crop) { return {crop.Left, crop.Right}; }
TSpan Down(const TCropRect& crop) { return {crop.Top, crop.Bottom}; }
TCropRect Joined(TSpan across, TSpan down) { return {across.From, down.From, across.To, down.To}; }

// Moves a span without shortening it: in a photo of 1000, 950 to 1050 becomes 900 to 1000. One
// that is longer than the photo still sticks out afterwards, so callers limit the size first or
// check the result.
TSpan Inside(TSpan span, int photo) {
  if (span.From < 0) return {0, span.Size()};
  if (span.To > photo) return {photo - span.Size(), photo};
  return span;
}

// Both halves are whole numbers, so an odd size loses a pixel: 25 around 50 gives 38 to 62.
TSpan SpanAround(int middle, int size) { return {middle - size / 2, middle + size / 2}; }

int Rounded(double value) { return static_cast<int>(Round(value)); }

constexpr int LeastSide = 20;

/// One step of zooming; the same rectangle when there is no room for it.
TCropRect Zoomed(const TCropRect& crop, QSize photo, bool isOut) {
  const int width = crop.Width(), height = crop.Height();
  // No step once either side has reached its limit. This also ends the loop below: at 100 percent
  // the size is the old one, which lies within the limits.
  if (isOut ? width >= photo.width() || height >= photo.height() : width <= LeastSide || height <= LeastSide)
    return crop;
  int newWidth = 0, newHeight = 0;
  // Near a limit the step gets smaller.
  for (int percent = 110;; --percent) {
    // Zooming in divides by the same factor, so that it undoes zooming out: 200, 220, 200. Near
    // the edge, a cut of 960 x 640 in a photo of 1000 x 800 gets 104 percent, which is 998 x 666.
    const double factor = isOut ? percent / 100.0 : 100.0 / percent;
    newWidth = Rounded(width * factor);
    newHeight = Rounded(height * factor);
    if (isOut ? newWidth <= photo.width() && newHeight <= photo.height()
              : newWidth >= LeastSide && newHeight >= LeastSide)
      break;
  }
  // Grows or shrinks around the middle, until Inside has to shift it.
  const int left = crop.Left - Rounded((newWidth - width) / 2.0);
  const int top = crop.Top - Rounded((newHeight - height) / 2.0);
  return Joined(Inside({left, left + newWidth}, photo.width()),
                Inside({top, top + newHeight}, photo.height()));
}

}  // namespace

TCropRect DefaultCropRect(QSize photo, float boxWidth, float boxHeight) {
  if (photo.isEmpty()) return {};
  if (!(boxWidth > 0 && boxHeight > 0)) return {0, 0, photo.width(), photo.height()};
  // The tighter direction sets the scale. A photo of 3000 x 2000 in a square box of 100 mm has 30
  // and 20 pixels per millimetre; 20 gives 2000 x 2000, starting at 500 across.
  const float scale =
      std::min(static_cast<float>(photo.width()) / boxWidth, static_cast<float>(photo.height()) / boxHeight);
  const int width = Rounded(boxWidth * scale), height = Rounded(scale * boxHeight);
  const int left = (photo.width() - width) / 2, top = (photo.height() - height) / 2;
  return {left, top, left + width, top + height};
}

TCropRect MovedCropRect(TCropRect crop, QSize photo, int dx, int dy) {
  // The size stays, and a way beyond the edge is lost. ReshapedCut calls this with no way at all,
  // just to bring a cut inside.
  return Joined(Inside({crop.Left + dx, crop.Right + dx}, photo.width()),
                Inside({crop.Top + dy, crop.Bottom + dy}, photo.height()));
}

TCropRect ZoomedCropRect(const TCropRect& crop, QSize photo, int steps, TFloatPoint least) {
  TCropRect zoomed = crop;
  for (int i = std::abs(steps); i > 0; --i) zoomed = Zoomed(zoomed, photo, steps > 0);
  const bool isInside =
      zoomed.Left >= 0 && zoomed.Top >= 0 && zoomed.Right <= photo.width() && zoomed.Bottom <= photo.height();
  // A box that has become too large for its photo may still show more of it.
  const bool isGoodEnough = steps > 0 || (static_cast<float>(zoomed.Width()) >= least.X &&
                                          static_cast<float>(zoomed.Height()) >= least.Y);
  // All steps count or none. With a least width of 118, two steps in from 140 would reach 115, so
  // the cut stays at 140 and does not stop at 127.
  return isInside && isGoodEnough ? zoomed : crop;
}

TCropRect PulledCropRect(const TCropRect& start, QSize photo, THitTestInfo side, float boxWidth,
                         float boxHeight) {
  const bool isWidth = side == THitTestInfo::htLeft || side == THitTestInfo::htRight;
  const bool isHeight = side == THitTestInfo::htTop || side == THitTestInfo::htBottom;
  if (!(isWidth || isHeight) || !(boxWidth > 0 && boxHeight > 0)) return start;
  if (photo.isEmpty()) return ReshapedCut(start, photo, boxWidth / boxHeight);
  TSpan across = Across(start), down = Down(start);
  const int middleX = start.Left + start.Width() / 2, middleY = start.Top + start.Height() / 2;
  const bool isWholeWidth = start.Left == 0 && start.Right == photo.width();
  const bool isWholeHeight = start.Top == 0 && start.Bottom == photo.height();
  // A cut that filled the photo in one direction goes on filling it, and keeps its middle in the
  // other. In a photo of 3000 x 2000, 600 to 2600 across at full height becomes 400 to 2800 when a
  // square box is pulled to 120 x 100 mm.
  if (isWholeWidth || isWholeHeight) {
    const TCropRect all = DefaultCropRect(photo, boxWidth, boxHeight);
    across = Across(all);
    down = Down(all);
    const auto around = [](int middle, int size) {
      // Unlike SpanAround, this keeps an odd size whole.
      return TSpan{middle - size / 2, middle - size / 2 + size};
    };
    if (all.Left != 0)
      across = around(middleX, all.Width());
    else if (all.Top != 0)
      down = around(middleY, all.Height());
  } else {
    // The pulled direction follows the box in the scale of the other one, which gives way only at the end.
    TSpan &pulled = isWidth ? across : down, &other = isWidth ? down : across;
    const double pulledBox = isWidth ? boxWidth : boxHeight, otherBox = isWidth ? boxHeight : boxWidth;
    const int pulledPhoto = isWidth ? photo.width() : photo.height();
    // A cut of 1000 x 1000 in a square box that is pulled to 150 x 100 mm becomes 1500 wide, with
    // its height unchanged.
    const int size = static_cast<int>(pulledBox * other.Size() / otherBox);
    if (size > pulledPhoto) {
      // Pulled to 400 x 100 mm, it would need 4000 pixels. A photo 3000 wide gives all its width,
      // and the height shrinks to 750.
      other = SpanAround(isWidth ? middleY : middleX, static_cast<int>(otherBox * pulledPhoto / pulledBox));
      pulled = {0, pulledPhoto};
    } else {
      pulled = SpanAround(isWidth ? middleX : middleY, size);
    }
  }
  return Joined(Inside(across, photo.width()), Inside(down, photo.height()));
}

TCropRect ReshapedCut(const TCropRect& cut, QSize photo, float proportions) {
  constexpr double Unnoticed = 0.9;
  // Twice the middle of the cut, kept undivided to lose no half pixel.
  const int acrossEnds = cut.Left + cut.Right, downEnds = cut.Top + cut.Bottom;
  const auto widestIn = [=](int width, int height) { return std::min<double>(width, height * proportions); };
  // Without a photo only the cut's own pixels are known, so it narrows: 300 x 200 becomes 200 x
  // 200 in a square box.
  double width = widestIn(cut.Width(), cut.Height());
  if (!photo.isEmpty()) {
    // With a photo the cut widens to keep all that was visible, here to 300 x 300. `aroundMiddle`
    // is the largest width that crosses no edge while the middle stays in place.
    const double wanted = std::max<double>(cut.Width(), cut.Height() * proportions),
                 possible = std::min(wanted, widestIn(photo.width(), photo.height())),
                 aroundMiddle = widestIn(std::min(acrossEnds, 2 * photo.width() - acrossEnds),
                                         std::min(downEnds, 2 * photo.height() - downEnds));
    // Take the cut 100 to 400 across, 0 to 200 down, in a photo of 1000 x 1000. For proportions of
    // 1.43 it keeps its middle and shows 286 x 200, more than nine tenths of 300. For a square
    // only 200 would fit around the middle, so it takes 300 and moves down from the edge.
    width = aroundMiddle > Unnoticed * possible ? std::min(possible, aroundMiddle) : possible;
  }
  const double height = width / proportions;
  // Proportions of 0 or an empty cut give no usable size.
  if (!(width > 0 && height > 0)) return cut;
  const int left = Rounded((acrossEnds - width) / 2), top = Rounded((downEnds - height) / 2);
  const TCropRect reshaped{left, top, left + Rounded(width), top + Rounded(height)};
  return photo.isEmpty() ? reshaped : MovedCropRect(reshaped, photo, 0, 0);
}
