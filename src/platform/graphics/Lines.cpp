#include "platform/graphics/Lines.h"

#include <algorithm>
#include <cmath>

namespace {

const QPointF ToMiddle(0.5, 0.5);

/// Walks along a way and hands it out in pieces.
class TPieces {
 public:
  explicit TPieces(TContour way) : FWay(std::move(way)) {}

  bool AtEnd() const { return FNext >= FWay.size(); }

  TContour Take(double length) {
    TContour piece = {FPlace};
    while (!AtEnd()) {
      const QPointF way = FWay[FNext] - FPlace;
      const double left = std::hypot(way.x(), way.y());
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
  if (stipple.Pattern.empty() || !(stipple.Step > 0)) return;
  // Finer than a pixel, the pattern would only be a grey line that takes long.
  const double step = std::min(stipple.Step, 1.0), length = static_cast<double>(stipple.Pattern.size());
  double start = std::fmod(stipple.Phase, length);
  if (start < 0) start += length;
  for (const TContour& contour : polygon) {
    if (contour.empty()) continue;
    TContour way = contour;
    if (closed) way.push_back(contour.front());
    if (closed && contour.size() == 1) way = {contour[0] - QPointF(0.5, 0), contour[0] + QPointF(0.5, 0)};
    TPieces pieces(way);
    for (double phase = start; !pieces.AtEnd();) {
      size_t next = static_cast<size_t>(phase);
      const TColor32 color = stipple.Pattern[next];
      while (next < stipple.Pattern.size() && stipple.Pattern[next] == color) ++next;
      DrawHairlines(target, {pieces.Take((static_cast<double>(next) - phase) / step)}, false, color);
      phase = static_cast<double>(next % stipple.Pattern.size());
    }
  }
}
