#include "platform/graphics/Polygon.h"

#include "platform/graphics/Nearest.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/PixelKernels.h"

#include <algorithm>
#include <cmath>

namespace {

/// Points count in 1/256 pixel. A wholly covered pixel is worth 256 × 512.
constexpr int Pixel = 256, FullCover = Pixel * 512;

/// Rows are filled in bands that fit into the cache.
constexpr int BandHeight = 32;

struct TEdge {
  int X0, Y0, X1, Y1;
};

/// The edges of a polygon that touch an area, counted from its corner and sorted by the bands of its rows.
class TEdges {
 public:
  TEdges(const TPolygon& polygon, const QRect& area)
      : FArea(area), FBands(static_cast<size_t>((area.height() + BandHeight - 1) / BandHeight)) {
    for (const TContour& contour : polygon) {
      if (contour.size() < 3) continue;
      QPointF last = contour.back() - area.topLeft();
      for (const QPointF& point : contour) {
        const QPointF next = point - area.topLeft();
        AddBetween(last, next);
        last = next;
      }
    }
  }

  int BandCount() const { return static_cast<int>(FBands.size()); }
  const std::vector<TEdge>& Band(int index) const { return FBands[static_cast<size_t>(index)]; }

 private:
  /// Further away than this, edges are cut: they would not fit into the numbers.
  static constexpr double Farthest = 1 << 20;

  void AddBetween(QPointF a, QPointF b) {
    if (std::max(a.y(), b.y()) <= 0 || std::min(a.y(), b.y()) >= FArea.height()) return;
    if (std::min(a.x(), b.x()) >= FArea.width()) return;
    // Where an edge is cut may not depend on the area, or a part that is painted anew would not fit in.
    const auto crossing = [&](double from, double to) {
      for (const double border : {-Farthest, Farthest})
        if ((from < border) != (to < border) && from != border && to != border)
          return (border - from) / (to - from);
      return 0.0;
    };
    for (const double share : {crossing(a.x(), b.x()), crossing(a.y(), b.y())})
      if (share > 0 && share < 1) {
        const QPointF middle = a + (b - a) * share;
        if (middle == a || middle == b) break;
        AddBetween(a, middle);
        AddBetween(middle, b);
        return;
      }
    const auto fixed = [](double value) { return Nearest(std::clamp(value, -Farthest, Farthest) * Pixel); };
    const TEdge edge = {fixed(a.x()), fixed(a.y()), fixed(b.x()), fixed(b.y())};
    if (edge.Y0 == edge.Y1) return;  // a level edge covers nothing, and has no slope
    const int top = std::max(std::min(edge.Y0, edge.Y1), 0),
              bottom = std::min(std::max(edge.Y0, edge.Y1), FArea.height() * Pixel);
    for (int band = top / (BandHeight * Pixel); band * BandHeight * Pixel < bottom; ++band)
      FBands[static_cast<size_t>(band)].push_back(edge);
  }

  const QRect FArea;
  std::vector<std::vector<TEdge>> FBands;
};

/// Adds up how far edges cover the pixels of a few rows. Each pixel holds what changes from its left
/// neighbour on, so that there is nothing to write inside of a shape.
class TCoverRows {
 public:
  TCoverRows(int width, TFillRule rule)
      : FWidth(width),
        FRule(rule),
        FChanges(static_cast<size_t>(width + Beyond) * BandHeight),
        FCoverage(static_cast<size_t>(width + Beyond)) {}

  /// Goes on with these rows, when all earlier ones have been fetched.
  void Begin(int first, int end) { FFirst = first, FEnd = end; }

  void Add(const TEdge& edge) {
    const bool down = edge.Y0 < edge.Y1;
    const TEdge e = down ? edge : TEdge{edge.X1, edge.Y1, edge.X0, edge.Y0};
    const int first = std::max(e.Y0 / Pixel, FFirst), end = std::min((e.Y1 + Pixel - 1) / Pixel, FEnd);
    if (first >= end) return;
    // Both sides of a row's border must find the same place, whichever thread has the row.
    const double slope = static_cast<double>(e.X1 - e.X0) / (e.Y1 - e.Y0);
    const auto placeAt = [&](int y) { return e.X0 + Nearest((y - e.Y0) * slope); };
    int y = std::max(e.Y0, first * Pixel), x = placeAt(y);
    for (int row = first; row < end; ++row) {
      const int nextY = std::min(e.Y1, (row + 1) * Pixel), next = placeAt(nextY);
      AddToRow(row - FFirst, x, next, nextY - y, down ? 1 : -1);
      y = nextY, x = next;
    }
  }

  /// Hands out the covered part of a row and forgets it.
  std::pair<int, std::span<const uchar>> Fetch(int row) {
    TTouched& touched = FTouched[row - FFirst];
    const auto [first, changed] = std::exchange(touched, TTouched());
    if (first >= FWidth) return {0, {}};
    int* changes = Changes(row - FFirst);
    int sum = 0;
    uchar cover = 0;
    int x = first;
    while (x < std::min(changed, FWidth)) {
      if (changes[x] != 0) cover = CoverOf(sum += changes[x]);
      FCoverage[static_cast<size_t>(x++)] = cover;
      const int same = Unchanged(changes + x, std::min(changed, FWidth) - x);
      std::fill_n(FCoverage.data() + x, same, cover);
      x += same;
    }
    std::fill(changes + first, changes + changed, 0);
    // Edges to the right of the area were left out: what has not ended goes on to its border.
    if (cover != 0) {
      std::fill(FCoverage.data() + x, FCoverage.data() + FWidth, cover);
      x = FWidth;
    }
    return {first, {FCoverage.data() + first, FCoverage.data() + x}};
  }

 private:
  /// An edge on the right border still changes what would follow.
  static constexpr int Beyond = 2;

  struct TTouched {
    int First = std::numeric_limits<int>::max(), End = 0;
  };

  int* Changes(int row) { return FChanges.data() + static_cast<ptrdiff_t>(row) * (FWidth + Beyond); }

  /// How many pixels certainly go on as they were, in steps that are quick to look through.
  static int Unchanged(const int* changes, int count) {
    int same = 0;
    for (; same + 8 <= count; same += 8) {
      int any = 0;
      for (int i = 0; i < 8; ++i) any |= changes[same + i];
      if (any != 0) break;
    }
    return same;
  }

  uchar CoverOf(int sum) const {
    int cover = std::abs(sum);
    if (FRule == TFillRule::EvenOdd) {
      cover %= 2 * FullCover;
      if (cover > FullCover) cover = 2 * FullCover - cover;
    }
    return static_cast<uchar>(std::min(cover / 512, 255));
  }

  /// A piece of an edge that stays within the row.
  void AddToRow(int row, int x, int endX, int height, int direction) {
    if (x > endX) std::swap(x, endX);  // the way back covers the same
    if (x >= FWidth * Pixel) return;
    const double slope = x == endX ? 0 : static_cast<double>(height) / (endX - x);
    const auto heightAt = [&, start = x](int place) {
      return place == endX ? height : Nearest((place - start) * slope);
    };
    int* changes = Changes(row);
    int y = 0;
    if (x < 0) {  // what lies to the left covers the whole row from its first pixel on
      x = std::min(endX, 0), y = heightAt(x);
      changes[0] += direction * y * 512;
      x = 0;
    }
    TTouched& touched = FTouched[row];
    touched.First = std::min(touched.First, x / Pixel);
    touched.End = std::max(touched.End, std::min(std::max(endX, 0) / Pixel, FWidth) + Beyond);
    for (int* change = changes + x / Pixel; y < height && x < FWidth * Pixel; ++change) {
      const int next = std::min((x / Pixel + 1) * Pixel, endX), nextY = heightAt(next);
      const int toRight = (nextY - y) * (x % Pixel + next - x + x % Pixel);
      change[0] += direction * ((nextY - y) * 512 - toRight);
      change[1] += direction * toRight;
      x = next, y = nextY;
    }
  }

  const int FWidth;
  const TFillRule FRule;
  int FFirst = 0, FEnd = 0;
  std::vector<int> FChanges;
  TTouched FTouched[BandHeight];
  std::vector<uchar> FCoverage;
};

/// The part of the area that a polygon can touch; none where a point is no number.
QRect TouchedPart(const TPolygon& polygon, const QRect& area) {
  double left = area.right() + 1.0, top = area.bottom() + 1.0, right = area.left(), bottom = area.top();
  for (const TContour& contour : polygon)
    for (const QPointF& point : contour) {
      if (!std::isfinite(point.x()) || !std::isfinite(point.y())) return {};
      left = std::min(left, point.x()), right = std::max(right, point.x());
      top = std::min(top, point.y()), bottom = std::max(bottom, point.y());
    }
  left = std::max<double>(left, area.left()), right = std::min(right, area.right() + 1.0);
  top = std::max<double>(top, area.top()), bottom = std::min(bottom, area.bottom() + 1.0);
  if (left >= right || top >= bottom) return {};
  const QPoint corner(static_cast<int>(std::floor(left)), static_cast<int>(std::floor(top)));
  const QPoint end(static_cast<int>(std::ceil(right)), static_cast<int>(std::ceil(bottom)));
  return {corner, QSize(end.x() - corner.x(), end.y() - corner.y())};
}

void HandleBands(const TEdges& edges, TFillRule rule, const QRect& area, int first, int end,
                 const TSpanHandler& handler) {
  TCoverRows rows(area.width(), rule);
  for (int band = first; band < end; ++band) {
    const int top = band * BandHeight, bottom = std::min(top + BandHeight, area.height());
    rows.Begin(top, bottom);
    for (const TEdge& edge : edges.Band(band)) rows.Add(edge);
    for (int row = top; row < bottom; ++row) {
      const auto [x, coverage] = rows.Fetch(row);
      if (!coverage.empty()) handler(area.left() + x, area.top() + row, coverage);
    }
  }
}

}  // namespace

void FillPolygon(TBitmap32& target, const TPolygon& polygon, TFillRule rule, TColor32 color) {
  const QRect area = TouchedPart(polygon, target.Bounds());
  if (area.isEmpty()) return;
  const TEdges edges(polygon, area);
  ParallelRows(edges.BandCount(), qint64{area.width()} * BandHeight, [&](int first, int end) {
    HandleBands(edges, rule, area, first, end, [&](int x, int y, std::span<const uchar> coverage) {
      FastKernels.Cover(color, coverage.data(), target.Line(y) + x, static_cast<int>(coverage.size()));
    });
  });
}

void PolygonCoverage(const TPolygon& polygon, TFillRule rule, const QRect& area,
                     const TSpanHandler& handler) {
  const QRect touched = TouchedPart(polygon, area);
  if (touched.isEmpty()) return;
  const TEdges edges(polygon, touched);
  HandleBands(edges, rule, touched, 0, edges.BandCount(), handler);
}
