/*
 * Draws thin lines by turning them into outlines that FillPolygon fills. DrawStippled cuts each
 * contour into pieces of one colour with TPieces and gives them one by one to DrawHairlines,
 * carrying the place in the pattern along.
 */
#include "platform/graphics/Lines.h"

#include <algorithm>
#include <cmath>

namespace {

const QPointF ToMiddle(0.5, 0.5);

/// Walks along a way and hands it out in pieces.
class TPieces {
 public:
  // The way needs at least one point, as FPlace starts at its front.
  explicit TPieces(TContour way) : FWay(std::move(way)) {}

  bool AtEnd() const { return FNext >= FWay.size(); }

  /// So far it can go at least without coming into the area.
  double DistanceTo(const QRectF& area) const {
    // The largest gap along one axis is at most the true distance: 30 aside and 40 above gives 40,
    // not 50.
    return std::max({area.left() - FPlace.x(), FPlace.x() - area.right(), area.top() - FPlace.y(),
                     FPlace.y() - area.bottom(), 0.0});
  }

  // Goes on from where the last piece ended and keeps the corners passed on the way. The last
  // piece may be shorter than asked.
  TContour Take(double length) {
    TContour piece = {FPlace};
    while (!AtEnd()) {
      const QPointF way = FWay[FNext] - FPlace;
      const double left = std::hypot(way.x(), way.y());
      // Here left is above zero, so the division holds even where points coincide.
      if (left > length) {
        FPlace += way * (length / left);
        piece.push_back(FPlace);
        break;
      }
      length -= left;
      piece.push_back(FPlace = FWay[FNext++]);
    }
    return piece;
  }

 private:
  TContour FWay;
  // Reads FWay, which must therefore be declared before it.
  QPointF FPlace = FWay.front();
  size_t FNext = 1;
};

}  // namespace

void DrawHairlines(TBitmap32& target, const TPolygon& polygon, bool closed, TColor32 color) {
  TPolygon shifted = polygon;
  for (TContour& contour : shifted)
    for (QPointF& point : contour) point += ToMiddle;
  FillPolygon(target, OutlinePolygon(shifted, 1, closed), TFillRule::NonZero, color);
}

void DrawStippled(TBitmap32& target, const TPolygon& polygon, bool closed, const TStipple& stipple) {
  // Written this way round, the test turns away a step that is not a number, too.
  if (stipple.Pattern.empty() || !(stipple.Step > 0)) return;
  // Finer than a pixel, the pattern would only be a grey line that takes long.
  const double step = std::min(stipple.Step, 1.0), length = static_cast<double>(stipple.Pattern.size());
  // fmod keeps the sign: phase -1 in a pattern of 8 becomes 7.
  double start = std::fmod(stipple.Phase, length);
  if (start < 0) start += length;
  const QRectF seen = QRectF(target.Bounds()).adjusted(-2, -2, 2, 2);
  for (const TContour& contour : polygon) {
    if (contour.empty()) continue;
    TContour way = contour;
    if (closed) way.push_back(contour.front());
    // Point (5, 5) becomes a line from 4.5 to 5.5, which DrawHairlines moves to 5 to 6, the width
    // of that pixel.
    if (closed && contour.size() == 1) way = {contour[0] - QPointF(0.5, 0), contour[0] + QPointF(0.5, 0)};
    TPieces pieces(way);
    for (double phase = start; !pieces.AtEnd();) {
      // Whole rounds of the pattern that nobody sees are passed over.
      if (const double rounds = std::floor(pieces.DistanceTo(seen) * step / length); rounds >= 1) {
        // Whole rounds leave phase as it is: 20 pixels away, with 8 colours and step 1, 16 pixels
        // are passed over.
        pieces.Take(rounds * length / step);
        continue;
      }
      size_t next = static_cast<size_t>(phase);
      const TColor32 color = stipple.Pattern[next];
      while (next < stipple.Pattern.size() && stipple.Pattern[next] == color) ++next;
      // A run of equal colours is one piece: from phase 1.5 to entry 4 at step 0.5 it is 5 pixels
      // long.
      DrawHairlines(target, {pieces.Take((static_cast<double>(next) - phase) / step)}, false, color);
      phase = static_cast<double>(next % stipple.Pattern.size());
    }
  }
}
