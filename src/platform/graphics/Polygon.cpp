#include "platform/graphics/Polygon.h"

#include "platform/graphics/FreeType.h"

#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>

namespace {

/// The rasteriser counts points in 16 bits, and its products overflow on lines that are longer.
constexpr size_t MostPoints = 32767;
constexpr double Farthest = 100000;

/// A polygon in the rasteriser's form, 1/64 pixel.
struct TOutline {
  std::vector<FT_Vector> Points;
  std::vector<short> Ends;
  bool TooLarge = false;

  void Begin() { FStart = Points.size(); }
  void Add(double x, double y) {
    const FT_Vector point{std::lrint(x * 64), std::lrint(y * 64)};
    const size_t count = Points.size() - FStart;
    const FT_Vector* last = Points.data() + Points.size() - 1;
    if (count > 0 && last->x == point.x && last->y == point.y) return;
    // Upright and level ways add up, also where they turn back: what lies beyond an area shrinks to a few
    // points.
    if (count > 1 &&
        ((last[-1].x == last->x && last->x == point.x) || (last[-1].y == last->y && last->y == point.y)))
      Points.pop_back();
    Points.push_back(point);
  }
  void End() {
    if (Points.size() < FStart + 3)
      Points.resize(FStart);
    else if (Points.size() > MostPoints)
      TooLarge = true;
    else
      Ends.push_back(static_cast<short>(Points.size() - 1));
  }

 private:
  size_t FStart = 0;
};

TOutline WholeOutline(const TPolygon& polygon) {
  TOutline outline;
  for (const TContour& contour : polygon) {
    outline.Begin();
    for (const QPointF point : contour) {
      if (!(std::abs(point.x()) < Farthest && std::abs(point.y()) < Farthest)) outline.TooLarge = true;
      if (outline.TooLarge) return outline;
      outline.Add(point.x(), point.y());
    }
    outline.End();
  }
  return outline;
}

/// All that matters to the pixels of an area: each contour is drawn in to its borders. What lay above or
/// below adds nothing there, and what lay to the left still winds around.
TOutline CutOutline(const TPolygon& polygon, const QRect& area) {
  TOutline outline;
  const double left = area.left(), right = left + area.width(), top = area.top(),
               bottom = top + area.height();
  const auto add = [&](double x, double y) {
    outline.Add(std::clamp(x, left, right), std::clamp(y, top, bottom));
  };
  for (const TContour& contour : polygon) {
    if (outline.TooLarge) break;
    if (contour.empty()) continue;
    outline.Begin();
    QPointF from = contour.back();
    for (const QPointF to : contour) {
      const QPointF way = to - from;
      double crossings[] = {(left - from.x()) / way.x(), (right - from.x()) / way.x(),  //
                            (top - from.y()) / way.y(), (bottom - from.y()) / way.y()};
      for (double& t : crossings)
        if (!(t > 0 && t < 1)) t = 1;  // also where the line runs along the border
      std::ranges::sort(crossings);
      for (const double t : crossings)
        if (t < 1) add(from.x() + t * way.x(), from.y() + t * way.y());
      add(to.x(), to.y());
      from = to;
    }
    outline.End();
  }
  return outline;
}

struct TRenderJob {
  TFillRule Rule;
  void (*Receive)(int y, int count, const FT_Span* spans, void* user);
  void* User;
};

void Render(TOutline& outline, const QRect& area, const TRenderJob& job) {
  if (outline.Ends.empty()) return;
  static const std::vector<char> allOnCurve(MostPoints, FT_CURVE_TAG_ON);
  FT_Outline form{};
  form.n_contours = static_cast<short>(outline.Ends.size());
  form.n_points = static_cast<short>(outline.Ends.back() + 1);
  form.points = outline.Points.data();
  form.tags = const_cast<char*>(allOnCurve.data());
  form.contours = outline.Ends.data();
  form.flags = job.Rule == TFillRule::EvenOdd ? FT_OUTLINE_EVEN_ODD_FILL : FT_OUTLINE_NONE;
  FT_Raster_Params parameters{};
  parameters.flags = FT_RASTER_FLAG_AA | FT_RASTER_FLAG_DIRECT | FT_RASTER_FLAG_CLIP;
  parameters.gray_spans = job.Receive;
  parameters.user = job.User;
  parameters.clip_box = {area.left(), area.top(), area.left() + area.width(), area.top() + area.height()};
  if (const FT_Error error = FT_Outline_Render(FreeTypeLibrary().get(), &form, &parameters); error != 0)
    throw std::runtime_error("Unable to fill a polygon: error " + std::to_string(error));
}

/// Halves the area until each part has few enough points. More than that in one pixel nobody can see.
void RenderParts(const TPolygon& polygon, const QRect& area, const TRenderJob& job) {
  TOutline outline = CutOutline(polygon, area);
  if (!outline.TooLarge || (area.width() == 1 && area.height() == 1)) return Render(outline, area, job);
  QRect first = area, second = area;
  if (area.height() >= area.width()) {
    first.setHeight(area.height() / 2);
    second.setTop(first.bottom() + 1);
  } else {
    first.setWidth(area.width() / 2);
    second.setLeft(first.right() + 1);
  }
  RenderParts(polygon, first, job);
  RenderParts(polygon, second, job);
}

void Scan(const TPolygon& polygon, const QRect& area, const TRenderJob& job) {
  if (area.isEmpty()) return;
  TOutline outline = WholeOutline(polygon);
  if (outline.TooLarge)
    RenderParts(polygon, area, job);
  else
    Render(outline, area, job);
}

/// A colour with the given alpha over a run of pixels that may be transparent themselves.
void MergeRun(quint32* pixels, int count, TColor32 color, int alpha) {
  if (alpha == 255) {
    std::fill_n(pixels, count, color.Value | 0xFF000000);
    return;
  }
  const int red = color.Red() * alpha, green = color.Green() * alpha, blue = color.Blue() * alpha;
  for (int i = 0; i < count; ++i) {
    const TColor32 ground{pixels[i]};
    const int under = ground.Alpha() * (255 - alpha), sum = 255 * alpha + under;
    if (sum == 0) continue;
    const auto mix = [&](int above, int below) { return (255 * above + under * below + sum / 2) / sum; };
    pixels[i] = TColor32::FromArgb((sum + 127) / 255, mix(red, ground.Red()), mix(green, ground.Green()),
                                   mix(blue, ground.Blue()))
                    .Value;
  }
}

}  // namespace

void FillPolygon(TBitmap32& target, const TPolygon& polygon, TFillRule rule, TColor32 color) {
  struct TFill {
    TBitmap32& Target;
    TColor32 Color;
  } fill{target, color};
  const auto receive = [](int y, int count, const FT_Span* spans, void* user) {
    const TFill& fill = *static_cast<TFill*>(user);
    quint32* line = fill.Target.Line(y);
    for (const FT_Span& span : std::span(spans, static_cast<size_t>(count)))
      MergeRun(line + span.x, span.len, fill.Color, (span.coverage * fill.Color.Alpha() + 127) / 255);
  };
  Scan(polygon, target.Bounds(), {rule, receive, &fill});
}

void PolygonCoverage(const TPolygon& polygon, TFillRule rule, const QRect& area,
                     const TSpanHandler& handler) {
  struct TCoverage {
    const TSpanHandler& Handler;
    std::vector<uchar> Row;
  } job{handler, {}};
  const auto receive = [](int y, int count, const FT_Span* spans, void* user) {
    TCoverage& job = *static_cast<TCoverage*>(user);
    for (int i = 0; i < count;) {  // spans that touch go out together
      const int start = spans[i].x;
      job.Row.clear();
      do {
        job.Row.insert(job.Row.end(), spans[i].len, spans[i].coverage);
        ++i;
      } while (i < count && spans[i].x == start + static_cast<int>(job.Row.size()));
      job.Handler(start, y, job.Row);
    }
  };
  Scan(polygon, area, {rule, receive, &job});
}
