/*
 * Supplies glyphs as straight-edged outlines and keeps each one after its first use. GlyphByChar
 * looks in FGlyphs first and asks the glyph source only for what is missing; Flattened turns the
 * curves of that source into short lines. ReplaceStandIns can later exchange stored glyphs for
 * those of the installed font.
 */
#include "document/text/dtpFont.h"

#include <cmath>

namespace {

/// Pieces of a curve may be this long, in font units: shorter than anyone sees in print.
constexpr double CurvePiece = 20;

// Measured along the axes, which is never shorter than the curve itself, so the limit holds for
// the true length too.
double Length(QPointF a, QPointF b, QPointF c) {
  return (a - b).manhattanLength() + (b - c).manhattanLength();
}

// Halves the curve until its pieces are short enough. The start is not added, for the contour
// already ends with it.
void FlattenCurve(TContour& contour, QPointF start, QPointF control, QPointF end) {
  const QPointF before = (start + control) / 2, after = (control + end) / 2, middle = (before + after) / 2;
  if (Length(start, before, middle) > CurvePiece)
    FlattenCurve(contour, start, before, middle);
  else
    contour.insert(contour.end(), {before, middle});
  if (Length(middle, after, end) > CurvePiece)
    FlattenCurve(contour, middle, after, end);
  else
    contour.insert(contour.end(), {after, end});
}

TdtpGlyph Flattened(const TGlyphData& data) {
  TdtpGlyph glyph{
      data.AdvanceX, data.AdvanceY, data.OriginX, data.OriginY, data.BoxWidth, data.BoxHeight, {}};
  for (const TGlyphContour& source : data.Contours) {
    TContour contour{source.Start};
    for (const TGlyphStep& step : source.Steps) {
      const QPointF start = contour.back();
      // A curve whose control point lies on one of its ends is a straight line. Steps that lead
      // nowhere add no point.
      if (step.IsCurve && start != step.Control && step.Control != step.End)
        FlattenCurve(contour, start, step.Control, step.End);
      else if (start != step.End)
        contour.push_back(step.End);
    }
    glyph.Polygon.push_back(std::move(contour));
  }
  return glyph;
}

}  // namespace

TdtpWindingDirectionType TdtpGlyph::DetectWindingDirection() const {
  double area = 0;
  for (const TContour& contour : Polygon)
    for (size_t i = 0; i < contour.size(); ++i) {
      const QPointF a = contour[i], b = contour[(i + 1) % contour.size()];
      // Twice the signed area; holes wound the other way subtract from it. As Y grows downwards,
      // (0,0), (1,0), (1,1) gives 1, which is clockwise to the eye.
      area += a.x() * b.y() - b.x() * a.y();
    }
  return area > 0 ? wdClockwise : area < 0 ? wdCounterClockwise : wdNotSet;
}

TdtpFont::TdtpFont(const QString& name, TFontStyles style) : FName(name), FStyle(style) {
  FAscent = Source().Ascent();
  FDescent = Source().Descent();
}

TdtpFont::TdtpFont(const QString& name, TFontStyles style, int ascent, int descent)
    : FName(name), FStyle(style), FAscent(ascent), FDescent(descent) {}

TGlyphSource& TdtpFont::Source() {
  // Opened at the first need, so a stored font that has all its glyphs never asks the system.
  if (!FSource) FSource = TGlyphSource::Open(FName, FStyle & fsBold, FStyle & fsItalic);
  return *FSource;
}

const TdtpGlyph& TdtpFont::GlyphByChar(QChar character) {
  const auto found = FGlyphs.find(character.unicode());
  if (found != FGlyphs.end()) return found->second;
  // Line breaks in a text of one line take no room.
  TdtpGlyph glyph = character < u' ' ? TdtpGlyph() : Flattened(Source().Glyph(character.unicode()));
  return FGlyphs.emplace(character.unicode(), std::move(glyph)).first->second;
}

void TdtpFont::ReplaceStandIns() {
  const auto installed = TGlyphSource::OpenInstalled(FName, FStyle & fsBold, FStyle & fsItalic);
  if (!installed) return;
  constexpr int rounding = 1;
  std::map<char16_t, TdtpGlyph> own;
  size_t compared = 0;
  for (const auto& [character, glyph] : FGlyphs) {
    // Characters that the installed font lacks say nothing about the edition and do not count.
    if (character < u' ' || !installed->Has(character)) continue;
    ++compared;
    const TGlyphData data = installed->Glyph(character);
    if (std::abs(data.AdvanceX - glyph.IncX) > rounding) own.emplace(character, Flattened(data));
  }
  // With 10 compared, 5 differing widths are still replaced, but 6 leave everything as it was.
  if (2 * own.size() > compared) return;
  // Only characters that own does not have yet move over, so the replacements win.
  own.merge(FGlyphs);
  FGlyphs = std::move(own);
}
