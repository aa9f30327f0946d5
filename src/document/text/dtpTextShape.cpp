/*
 * Measures text at one fixed resolution and draws it at another. GetTextExtent gives the layout
 * its span sizes in millimetres; FitTextIntoSpan then finds the whole-pixel font size that fits
 * such a span at a given resolution. Painting and caret placement both use that fit, so they
 * follow the same rule for size and alignment.
 */
#include "document/text/dtpTextShape.h"

#include "document/text/dtpFontManager.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

/// Texts are measured in whole pixels of 300 dots per inch.
constexpr double MeasuringDpm = 300 / 25.4;

}  // namespace

std::shared_ptr<TdtpFont> TdtpTextShape::Font() const {
  return SystemFonts().FontByNameAndStyle(FontName().isEmpty() ? "Arial" : FontName(), FontStyle());
}

QSizeF TdtpTextShape::GetTextExtent(int position, int count) {
  const auto font = Font();
  const TdtpFontRenderer renderer{*font, static_cast<double>(Round(GetFontHeight() * MeasuringDpm))};
  const QSizeF text = renderer.TextExtent(QStringView(Text()).mid(position - 1, count));
  // Short and empty lines keep a box that can be seen and clicked.
  const QSizeF least = renderer.TextExtent(u"W");
  // A line narrower than "W" takes over the whole extent of "W", height included. Dividing turns
  // pixels into millimetres.
  return (text.width() < least.width() ? least : text) / MeasuringDpm;
}

TdtpTextShape::TFit TdtpTextShape::FitTextIntoSpan(TdtpFont& font, const TdtpTextSpan& span,
                                                   double dpm) const {
  // Measured at a font size of 1 pixel, the extent acts as a factor. With factors 6 and 1.25, a
  // span of 20 by 5 mm at 10 dots per millimetre allows 40 by height but 33.3 by width, so 33 is
  // used and 0.2 mm stays free.
  const QSizeF perPixel = TdtpFontRenderer{font, 1}.TextExtent(SpanText(span));
  double size = span.Height * dpm / perPixel.height();
  if (perPixel.width() > 0) size = std::min(size, span.Width * dpm / perPixel.width());
  // Whole pixels; a hair less than one more is rounding of the stored size.
  size = std::max(1.0, std::floor(size + 0.01));
  const double free = span.Width - perPixel.width() * size / dpm;
  return {size, Alignment() == taLeftJustify ? 0 : Alignment() == taRightJustify ? free : free / 2};
}

std::vector<double> TdtpTextShape::CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) {
  const auto font = Font();
  const double dpm = ScreenDpm();
  const TFit fit = FitTextIntoSpan(*font, span, dpm);
  // Dividing by dpm gives the font size in millimetres, so the positions can be added to the
  // offset.
  std::vector<double> positions =
      TdtpFontRenderer{*font, fit.FontPixels / dpm}.GetCharacterPositions(SpanText(span));
  for (double& position : positions) position += fit.Offset;
  return positions;
}

void TdtpTextShape::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  const auto font = Font();
  for (const TdtpTextSpan& span : Spans()) {
    if (span.CharCount == 0) continue;
    const TFit fit = FitTextIntoSpan(*font, span, context.ActualDpm);
    const TdtpFontRenderer renderer{*font, fit.FontPixels};
    const QPointF corner = ShapeToFloat({span.Left + fit.Offset, span.Top});
    TPolygon polygon;
    // The corner is the top of the line, but outlines are placed by their baseline, hence the
    // ascent.
    renderer.TextToPolygon(SpanText(span), polygon, corner.x(), corner.y() + renderer.GetAscent(), 1);
    FillPolygon(target, polygon, TFillRule::NonZero, ToColor32(FontColor()));
  }
}
