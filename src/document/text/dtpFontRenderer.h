#pragma once

#include "document/text/dtpFont.h"

#include <QSizeF>

#include <vector>

/// Where a character went when a text became a polygon.
struct TdtpGlyphPlacement {
  double Left = 0, Right = 0;
  size_t PolygonIndex = 0, PolygonCount = 0;  ///< its contours
};

/// Measures and places a line of text with one font. Lengths are in the unit of the font height.
struct TdtpFontRenderer {
  TdtpFont& Font;
  double FontHeight = 0;
  double CharacterSpacing = 0;   ///< ems after each character
  bool CorrectBlackBox = false;  ///< ink that reaches out of the first or last character counts
  double BreakupLength = 0;      ///< cuts long edges into such pieces, for bending; 0 leaves them
  std::vector<TdtpGlyphPlacement>* GlyphPlacement = nullptr;  ///< filled when given

  double GetAscent() const { return Font.Ascent() * FontHeight / 1000; }
  double GetLineHeight() const { return Font.GetLineHeight(FontHeight); }
  QSizeF TextExtent(QStringView text) const;
  /// The place before each character, and that behind the last.
  std::vector<double> GetCharacterPositions(QStringView text) const;
  /// Appends the text with the beginning of its base line at (x, y), which count pixels, as many to the unit
  /// as `renderScale` says.
  void TextToPolygon(QStringView text, TPolygon& polygon, double x, double y, double renderScale) const;

 private:
  /// The room left of the first character for ink that reaches out there, font units.
  double LeftOverhang(QStringView text) const;
};
