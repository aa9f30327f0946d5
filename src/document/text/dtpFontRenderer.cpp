/*
 * Measures a line of text and turns it into contours, working in font units of a thousandth of the
 * font height and scaling at the end. TextExtent, GetCharacterPositions and TextToPolygon all
 * begin with LeftOverhang, so measured and drawn places agree at the left edge. Each glyph then
 * moves the pen by its advance and the character spacing.
 */
#include "document/text/dtpFontRenderer.h"

#include <algorithm>
#include <cmath>

namespace {

/// Larger letters are looked at from further away.
constexpr double MostPiecesInEm = 200;

/// Between the points come others, evenly, so that no edge is much longer than a piece.
TContour BrokenUp(const TContour& contour, double piece) {
  if (contour.size() < 2) return contour;
  TContour result;
  for (size_t i = 0; i < contour.size(); ++i) {
    // The last point leads back to the first, so the closing edge is divided too.
    const QPointF from = contour[i], way = contour[(i + 1) % contour.size()] - from;
    // Damaged documents hold fonts of any height.
    const int count =
        static_cast<int>(std::nearbyint(std::clamp(std::hypot(way.x(), way.y()) / piece, 1.0, 1e3)));
    // An edge of 60 with pieces of 20 gives points at 0, 20 and 40; its end is the next edge's
    // first point.
    for (int k = 0; k < count; ++k) result.push_back(from + way * k / count);
  }
  return result;
}

}  // namespace

double TdtpFontRenderer::LeftOverhang(QStringView text) const {
  if (!CorrectBlackBox || text.isEmpty()) return 0;
  // A box that starts at -50 asks for 50 units; one that starts to the right asks for none.
  return std::max(0, -Font.GlyphByChar(text.front()).BlackBoxLeft);
}

QSizeF TdtpFontRenderer::TextExtent(QStringView text) const {
  double width = LeftOverhang(text);
  for (const QChar character : text) width += Font.GlyphByChar(character).IncX;
  if (CorrectBlackBox && !text.isEmpty()) {
    const TdtpGlyph& last = Font.GlyphByChar(text.back());
    // Puts the end of the ink in place of the advance: with an advance of 500, a left edge of 20
    // and a box width of 520, the text grows by 40.
    width += last.BlackBoxLeft + last.BlackBoxWidth - last.IncX;
  }
  if (text.size() > 1) width += CharacterSpacing * 1000 * static_cast<double>(text.size() - 1);
  return {width * FontHeight / 1000, GetLineHeight()};
}

// An empty text still gives one position. Unlike the extent, the last position includes the
// spacing behind the last character and no correction for its ink.
std::vector<double> TdtpFontRenderer::GetCharacterPositions(QStringView text) const {
  const double scale = FontHeight / 1000;
  std::vector<double> positions{LeftOverhang(text) * scale};
  for (const QChar character : text)
    positions.push_back(positions.back() +
                        scale * (Font.GlyphByChar(character).IncX + CharacterSpacing * 1000));
  return positions;
}

void TdtpFontRenderer::TextToPolygon(QStringView text, TPolygon& polygon, double x, double y,
                                     double renderScale) const {
  // From font units to pixels: a height of 12 and a renderScale of 10 give 0.12, so an advance of
  // 500 becomes 60 pixels.
  const double scale = renderScale * FontHeight / 1000, spacing = CharacterSpacing * 1000;
  // Placements start afresh although the polygon is appended to; their indices count from the
  // polygon's beginning, including contours that were there before.
  if (GlyphPlacement) GlyphPlacement->clear();
  double pen = x + LeftOverhang(text) * scale;
  TdtpWindingDirectionType winding = wdNotSet;
  const auto addBar = [&](double width, int top, int bottom) {
    const double left = pen, right = pen + width * scale;
    TContour bar{{left, y + top * scale},
                 {right, y + top * scale},
                 {right, y + bottom * scale},
                 {left, y + bottom * scale}};
    // Wound like the glyphs, else it would cut holes into what hangs below the line.
    if (winding == wdCounterClockwise) std::ranges::reverse(bar);
    polygon.push_back(std::move(bar));
  };
  for (const QChar character : text) {
    const TdtpGlyph& glyph = Font.GlyphByChar(character);
    const size_t first = polygon.size();
    for (const TContour& source : glyph.Polygon) {
      TContour& contour = polygon.emplace_back(source);
      for (QPointF& point : contour) point = {point.x() * scale + pen, point.y() * scale + y};
      if (BreakupLength > 0)
        contour =
            BrokenUp(contour, std::max<double>(BreakupLength, FontHeight / MostPiecesInEm) * renderScale);
    }
    const double width = glyph.IncX + spacing;
    if (Font.Style() & (fsUnderline | fsStrikeOut)) {
      // Blanks have no direction, so the search goes on until a glyph has one. Bars before that
      // stay clockwise.
      if (winding == wdNotSet) winding = glyph.DetectWindingDirection();
      // Bars span the spacing as well, so those of neighbouring characters meet without gaps.
      if (Font.Style() & fsUnderline) addBar(width, Font.Descent() - 105, Font.Descent() - 30);
      if (Font.Style() & fsStrikeOut) addBar(width, 200 - Font.Ascent() / 2, 255 - Font.Ascent() / 2);
    }
    if (GlyphPlacement)
      GlyphPlacement->push_back({pen, pen + glyph.BlackBoxWidth * scale, first, polygon.size() - first});
    pen += width * scale;
  }
}
