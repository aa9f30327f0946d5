#pragma once

#include "document/shapes/FontStyle.h"
#include "platform/glyphs/GlyphSource.h"
#include "platform/graphics/Polygon.h"

#include <QString>

#include <map>
#include <memory>

enum TdtpWindingDirectionType { wdNotSet, wdClockwise, wdCounterClockwise };

/// A character's measures and outline, 1000 units to the em. Y grows downwards from the base line; curves are
/// already straight pieces, as documents store them.
struct TdtpGlyph {
  int IncX = 0, IncY = 0;
  int BlackBoxLeft = 0, BlackBoxTop = 0, BlackBoxWidth = 0, BlackBoxHeight = 0;
  TPolygon Polygon;  ///< none for a blank

  TdtpWindingDirectionType DetectWindingDirection() const;  ///< not set without an outline
};

/// A font as a document's texts use it: glyphs come from the document where it has them, else from the font
/// that the system has for the name.
class TdtpFont {
 public:
  /// Takes its measures from the system's font; raises EGlyphError when there is none.
  TdtpFont(const QString& name, TFontStyles style);
  /// A font that came with a document; the system's is only asked for what is missing.
  TdtpFont(const QString& name, TFontStyles style, int ascent, int descent);

  const QString& Name() const { return FName; }
  TFontStyles Style() const { return FStyle; }
  int Ascent() const { return FAscent; }
  int Descent() const { return FDescent; }
  /// In the unit of the font height.
  double GetLineHeight(double fontHeight) const { return (FAscent + FDescent) * fontHeight / 1000; }

  const TdtpGlyph& GlyphByChar(QChar character);
  const std::map<char16_t, TdtpGlyph>& Glyphs() const { return FGlyphs; }
  void AddGlyph(QChar character, TdtpGlyph glyph) {
    FGlyphs.insert_or_assign(character.unicode(), std::move(glyph));
  }
  /// Letters that were typed where the font was not installed are another font's: where it is, its own take
  /// their place. When most differ, the document may have another edition of the font, and all stay.
  void ReplaceStandIns();

 private:
  TGlyphSource& Source();

  QString FName;
  TFontStyles FStyle;
  int FAscent = 0, FDescent = 0;
  std::map<char16_t, TdtpGlyph> FGlyphs;
  std::shared_ptr<TGlyphSource> FSource;
};
