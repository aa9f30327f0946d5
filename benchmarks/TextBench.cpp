// A page of text beside the font engine's own rasteriser, which fills the very same outlines.
#include "Rounds.h"
#include "document/shapes/ShapeHost.h"
#include "document/text/dtpFontManager.h"
#include "document/text/dtpMemoShapes.h"
#include "platform/glyphs/FreeType.h"
#include "platform/graphics/ParallelRows.h"

#include FT_OUTLINE_H

#include <QGuiApplication>

#include <cmath>

namespace {

constexpr float Dpm = 4, FontPixels = 16, Width = 180, Height = 250;

QString Letter(int length) {
  const QString words =
      "Liebe Familie, das waren wunderbare Tage am Meer: Sonne, Wind und abends Fisch vom Grill. ";
  QString text;
  while (text.size() < length) text += words;
  return text.left(length);
}

/// A page whose memo is being edited; remembers what has to be drawn again.
class TPage : public ShapeHost {
 public:
  TPage() {
    FPage.SetDocument(this);
    FPage.SetDocBounds(0, 0, Width, Height);
    Memo.SetWordWrap(true);
    Memo.SetDocWidth(Width);
    Memo.SetFontHeight(FontPixels / Dpm);
    Memo.SetText(Letter(2000));
    Paint({0, 0, Width, Height});  // warms the glyphs
  }
  ~TPage() override { FPage.ShapeClear(); }
  int GetNewSessionRef() override { return ++FLastRef; }
  TdtpFontManager* FontManager() override { return &FFonts; }
  void InvalidateShape(TdtpShape&) override { FStale = {0, 0, Width, Height}; }
  void InvalidateShapePart(TdtpShape&, const TFloatRect& part) override { FStale = part; }
  void InvalidateOverlay(TdtpShape&) override {}

  void Paint(const TFloatRect& part) {
    const int height = static_cast<int>(std::ceil(part.Height() * Dpm));
    if (FPaper.Height() != height) FPaper.SetSize(static_cast<int>(Width * Dpm), height);
    FPaper.Clear({0xFFFFFFFF});
    TDeviceContext context;
    context.ActualDpm = context.CacheDpm = Dpm;
    FPage.RenderShape(FPaper, part, context, TShapeSpace::Own);
  }
  void PaintStale() { Paint(std::exchange(FStale, {})); }

 private:
  TdtpFontManager FFonts;
  TdtpShape FPage;
  TBitmap32 FPaper;
  TFloatRect FStale;
  int FLastRef = 0;

 public:
  TdtpPolygonMemo& Memo = FPage.ShapeAddNew(std::make_unique<TdtpPolygonMemo>());
};

/// Older versions of the font engine count with a sign.
using TOutlineCount = decltype(FT_Outline::n_points);

/// One character of the same text in the font engine's own form: so it is quickest there.
struct TOutline {
  std::vector<FT_Vector> Points;
  std::vector<std::remove_pointer_t<decltype(FT_Outline::tags)>> Tags;
  std::vector<TOutlineCount> Ends;
};

std::vector<TOutline> OutlinesOf(const TdtpPolygonMemo& memo) {
  TdtpFont font(memo.FontName(), {});
  std::vector<TdtpGlyphPlacement> places;
  TdtpFontRenderer renderer{font, FontPixels};
  renderer.GlyphPlacement = &places;
  std::vector<TOutline> outlines;
  for (const TdtpTextSpan& span : memo.Spans()) {
    TPolygon polygon;
    renderer.TextToPolygon(memo.SpanText(span), polygon, 0, span.Top * Dpm + renderer.GetAscent(), 1);
    for (const TdtpGlyphPlacement& place : places) {
      TOutline& outline = outlines.emplace_back();
      for (size_t i = 0; i < place.PolygonCount; ++i) {
        for (const QPointF point : polygon[place.PolygonIndex + i])
          outline.Points.push_back({std::lrint(point.x() * 64), std::lrint(point.y() * 64)});
        outline.Ends.push_back(static_cast<TOutlineCount>(outline.Points.size() - 1));
      }
      outline.Tags.assign(outline.Points.size(), FT_CURVE_TAG_ON);
    }
  }
  return outlines;
}

void Blacken(int y, int count, const FT_Span* spans, void* user) {
  quint32* row = static_cast<TBitmap32*>(user)->Line(y);
  for (const FT_Span& span : std::span(spans, static_cast<size_t>(count)))
    for (int x = span.x; x < span.x + span.len; ++x) {
      const quint32 left = 255u - span.coverage, value = ((row[x] & 255) * left + 127) / 255;
      row[x] = 0xFF000000 | value * 0x010101;
    }
}

void BareRasteriser(benchmark::State& state) {
  const TPage page;
  std::vector<TOutline> outlines = OutlinesOf(page.Memo);
  TBitmap32 paper(static_cast<int>(Width * Dpm), static_cast<int>(Height * Dpm));
  for (auto _ : state) {
    paper.Clear({0xFFFFFFFF});
    for (TOutline& each : outlines) {
      FT_Outline outline{static_cast<TOutlineCount>(each.Ends.size()),
                         static_cast<TOutlineCount>(each.Points.size()),
                         each.Points.data(),
                         each.Tags.data(),
                         each.Ends.data(),
                         FT_OUTLINE_NONE};
      FT_Raster_Params parameters{};
      parameters.flags = FT_RASTER_FLAG_AA | FT_RASTER_FLAG_DIRECT | FT_RASTER_FLAG_CLIP;
      parameters.gray_spans = Blacken;
      parameters.user = &paper;
      parameters.clip_box = {0, 0, paper.Width(), paper.Height()};
      FT_Outline_Render(FreeTypeLibrary().get(), &outline, &parameters);
    }
  }
}

void RepaintMemo(benchmark::State& state) {
  TPage page;
  const TSingleCore alone;
  for (auto _ : state) page.Paint({0, 0, Width, Height});
}

void TypeLetter(benchmark::State& state) {
  TPage page;
  const TSingleCore alone;
  page.Memo.Edit();
  page.Memo.KeyDown(ekHome, Qt::NoModifier);
  for (int i = 0; i < 1000; ++i) page.Memo.KeyDown(ekRight, Qt::NoModifier);
  bool isIn = false;
  for (auto _ : state) {
    if (isIn)
      page.Memo.KeyDown(ekBack, Qt::NoModifier);
    else
      page.Memo.KeyPress('i');
    isIn = !isIn;
    page.PaintStale();
  }
}

BENCHMARK(BareRasteriser)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(RepaintMemo)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(TypeLetter)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Memo repaint / bare rasteriser", "RepaintMemo", "BareRasteriser", 1.3),
      Below("Memo: a typed letter", "TypeLetter", 5),
  };
  const QGuiApplication application(argc, argv);
  return RunRounds(argc, argv, figures);
}
