#include "document/text/dtpPolygonText.h"

#include "document/shapes/ShapeHost.h"
#include "document/text/dtpFontManager.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr TColor SelectionColor{0xA56D53};

}  // namespace

void TdtpPolygonText::GetFont() {
  TdtpFontManager* manager = FDocument ? FDocument->FontManager() : nullptr;
  try {
    FFont = (manager ? *manager : SystemFonts()).FontByNameAndStyle(FontName(), FontStyle());
  } catch (const EGlyphError& error) {
    FFont.reset();
    if (FDocument) FDocument->DoDebugOut(*this, TWarnStyle::wsFail, QString::fromUtf8(error.what()));
  }
}

void TdtpPolygonText::SetDocument(ShapeHost* value) {
  if (value == FDocument) return;
  TdtpTextBaseShape::SetDocument(value);
  if (value) DoModification();
}

void TdtpPolygonText::DoModification() {
  GetFont();
  TdtpTextBaseShape::DoModification();
}

void TdtpPolygonText::SetRenderProperties(TdtpFontRenderer& renderer) const {
  renderer.FontHeight = GetFontHeight();
  renderer.CharacterSpacing = CharacterSpacing();
  renderer.CorrectBlackBox = true;
}

TdtpFontRenderer TdtpPolygonText::Renderer() const {
  TdtpFontRenderer renderer{*FFont};
  SetRenderProperties(renderer);
  return renderer;
}

float TdtpPolygonText::GetLineHeight() const {
  return FFont ? static_cast<float>(FFont->GetLineHeight(GetFontHeight())) * LineHeight() : 0;
}

float TdtpPolygonText::GetInkHeight() const {
  if (!FFont) return 0;
  const TdtpFontRenderer renderer = Renderer();
  TPolygon ink;  // around the middle of the line
  renderer.TextToPolygon(Text(), ink, 0, renderer.GetAscent() - renderer.GetLineHeight() / 2, 1);
  double reach = 0;
  for (const TContour& contour : ink)
    for (const QPointF& point : contour) reach = std::max(reach, std::abs(point.y()));
  return static_cast<float>(2 * reach);
}

QSizeF TdtpPolygonText::GetTextExtent(int position, int count) {
  if (!FFont) return {0, 0};
  const TdtpFontRenderer renderer = Renderer();
  const QSizeF size = renderer.TextExtent(QStringView(Text()).mid(position - 1, count));
  return size.width() == 0 && Spans().size() < 2 ? renderer.TextExtent(u"I") : size;
}

std::vector<double> TdtpPolygonText::CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) {
  if (!FFont) return {};
  return Renderer().GetCharacterPositions(SpanText(span));
}

void TdtpPolygonText::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  if (!FFont) return;
  const TdtpFontRenderer renderer = Renderer();
  const double scale = GetScale();
  const bool showsSelection = SelLength() > 0 && context.DeviceType != TDeviceType::dtPrinter;
  TPolygon polygon;
  for (const TdtpTextSpan& span : Spans()) {
    // Often only a few lines of a long text are shown. Ink may reach into the neighbours.
    if (ShapeToFloat({0, span.Top + 2 * span.Height}).y() < 0) continue;
    if (ShapeToFloat({0, span.Top - span.Height}).y() > target.Height()) continue;
    const QPointF start = ShapeToFloat({span.Left, span.Top + renderer.GetAscent()});
    polygon.clear();
    renderer.TextToPolygon(SpanText(span), polygon, start.x(), start.y(), scale);
    FillPolygon(target, polygon, TFillRule::NonZero, ToColor32(FontColor()));
    if (showsSelection) PaintSelectionOf(span, target, renderer);
  }
}

void TdtpPolygonText::PaintSelectionOf(const TdtpTextSpan& span, TBitmap32& target,
                                       const TdtpFontRenderer& renderer) const {
  const int first = span.CharPos - 1, from = std::max(SelStart(), first);
  const int to = std::min(SelStart() + SelLength(), first + span.CharCount);
  if (to <= from) return;
  const auto caret = [this](int index) { return CaretPositions()[static_cast<size_t>(index)].X; };
  const float left = from > first ? caret(from) : span.Left;
  const float right = to < first + span.CharCount ? caret(to) : span.Left + span.Width;
  const float bottom = span.Top + GetLineHeight();
  const TContour mark{ShapeToFloat({left, span.Top}), ShapeToFloat({right, span.Top}),
                      ShapeToFloat({right, bottom}), ShapeToFloat({left, bottom})};
  FillPolygon(target, {mark}, TFillRule::NonZero, ToColor32(SelectionColor));

  TdtpFontRenderer part = renderer;
  part.CorrectBlackBox = from == first;  // else the place before the character already heeds it
  const QPointF start = ShapeToFloat({left, span.Top + renderer.GetAscent()});
  TPolygon polygon;
  part.TextToPolygon(QStringView(Text()).mid(from, to - from), polygon, start.x(), start.y(), GetScale());
  FillPolygon(target, polygon, TFillRule::NonZero, {0xFFFFFFFF});
}
