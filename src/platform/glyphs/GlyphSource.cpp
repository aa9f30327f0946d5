/*
 * Turns characters into outlines at 1000 units per em with FreeType. Opening a source finds a font
 * file and keeps its face open. A request maps the character to a glyph index, loads the glyph in
 * the face's own units, makes up bold or slant where needed, measures the box, then sends the
 * outline through the reader. If the face lacks the character, another source is opened, kept and
 * asked. Even const calls change the face's charmap and glyph slot, so calls on one source must
 * not overlap.
 */
#include "platform/glyphs/GlyphSource.h"

#include "platform/glyphs/FontLookup.h"
#include "platform/glyphs/FreeType.h"

#include FT_BBOX_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <map>

namespace {

constexpr double Em = 1000;

/// Collects an outline in the units of its face.
class TOutlineReader {
 public:
  explicit TOutlineReader(double scale) : FScale(scale) {}

  void MoveTo(FT_Vector to) {
    // FreeType reports no end of a contour, so the next move finishes the one before.
    Close();
    FContours.push_back({Scaled(to), {}});
    FAt = to;
  }
  void LineTo(FT_Vector to) {
    FContours.back().Steps.push_back({false, {}, Scaled(to)});
    FAt = to;
  }
  void CurveTo(FT_Vector control, FT_Vector to) {
    FContours.back().Steps.push_back({true, Scaled(control), Scaled(to)});
    FAt = to;
  }
  /// Other formats draw with cubic curves; four quadratic ones follow such a curve more closely than print
  /// shows.
  void CubicTo(FT_Vector control1, FT_Vector control2, FT_Vector to) {
    // FreeType passes a curve without its start, so the last end point is kept, unscaled, in FAt.
    const QPointF p0 = Point(FAt), p1 = Point(control1), p2 = Point(control2), p3 = Point(to);
    const auto at = [&](double t) {
      const double u = 1 - t;
      return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
    };
    const auto slope = [&](double t) {
      const double u = 1 - t;
      return 3 * u * u * (p1 - p0) + 6 * u * t * (p2 - p1) + 3 * t * t * (p3 - p2);
    };
    // A piece spans 1/4 of t, so its tangents reach slope / 8 inwards from either end; halving the
    // sum of both reaches gives the division by 16 below.
    constexpr int pieces = 4;
    for (int i = 0; i < pieces; ++i) {
      const double from = double(i) / pieces, till = double(i + 1) / pieces;
      // The quadratic curve with the same ends whose control point lies midway between both tangents' reach.
      const QPointF control = (at(from) + at(till)) / 2 + (slope(from) - slope(till)) / (4 * pieces);
      FContours.back().Steps.push_back({true, Scaled(control), Scaled(at(till))});
    }
    FAt = to;
  }
  std::vector<TGlyphContour> Take() {
    Close();
    return std::move(FContours);
  }

 private:
  static QPointF Point(FT_Vector v) { return {double(v.x), double(v.y)}; }
  // FreeType's Y grows upwards, hence the minus: at 2048 units per em, (1024, 512) becomes (500,
  // -250).
  QPointF Scaled(QPointF p) const { return {p.x() * FScale, -p.y() * FScale}; }
  QPointF Scaled(FT_Vector v) const { return Scaled(Point(v)); }

  // A move without steps is dropped, and an open contour gets a straight line back to its start.
  void Close() {
    if (FContours.empty()) return;
    TGlyphContour& contour = FContours.back();
    if (contour.Steps.empty())
      FContours.pop_back();
    else if (contour.Steps.back().End != contour.Start)
      contour.Steps.push_back({false, {}, contour.Start});
  }

  double FScale;
  FT_Vector FAt{};
  std::vector<TGlyphContour> FContours;
};

TOutlineReader* Reader(void* user) { return static_cast<TOutlineReader*>(user); }

std::vector<TGlyphContour> ReadOutline(FT_Outline& outline, double scale) {
  TOutlineReader reader(scale);
  // The braces set shift and delta to 0, so points arrive unchanged. The callbacks return 0
  // because any other value stops the decomposition.
  FT_Outline_Funcs steps{};
  steps.move_to = [](const FT_Vector* to, void* user) { return Reader(user)->MoveTo(*to), 0; };
  steps.line_to = [](const FT_Vector* to, void* user) { return Reader(user)->LineTo(*to), 0; };
  steps.conic_to = [](const FT_Vector* c, const FT_Vector* to, void* user) {
    return Reader(user)->CurveTo(*c, *to), 0;
  };
  steps.cubic_to = [](const FT_Vector* c1, const FT_Vector* c2, const FT_Vector* to, void* user) {
    return Reader(user)->CubicTo(*c1, *c2, *to), 0;
  };
  if (FT_Outline_Decompose(&outline, &steps, &reader) != 0) return {};
  return reader.Take();
}

class TFreeTypeSource final : public TGlyphSource {
 public:
  TFreeTypeSource(const TFontFile& file, const QString& family, bool bold, bool italic)
      : FFile(file), FWanted(family), FBold(bold), FItalic(italic), FLibrary(FreeTypeLibrary()) {
    if (FT_New_Face(FLibrary.get(), file.Path.constData(), file.Index, &FFace) != 0)
      throw EGlyphError("Unable to open the font file \"" + file.Path.toStdString() + "\"");
    // Scale() divides by this number, so a face without it is refused.
    if (FFace->units_per_EM > 0) return;
    // A constructor that throws runs no destructor, so the face is closed by hand.
    FT_Done_Face(FFace);
    throw EGlyphError("The font file \"" + file.Path.toStdString() + "\" has no measures");
  }
  ~TFreeTypeSource() override { FT_Done_Face(FFace); }
  TFreeTypeSource(const TFreeTypeSource&) = delete;
  TFreeTypeSource& operator=(const TFreeTypeSource&) = delete;

  QString Family() const override { return FFile.Family; }

  // Measures from the lookup come first, then the Windows table, then the face's own. From the
  // lookup, 1854 of 2048 becomes 905.
  int Ascent() const override {
    if (FFile.Ascent != 0) return qRound(FFile.Ascent * Em / 2048);
    const auto* table = WindowsMetrics();
    return qRound((table ? table->usWinAscent : FFace->ascender) * Scale());
  }
  int Descent() const override {
    if (FFile.Descent != 0) return qRound(FFile.Descent * Em / 2048);
    const auto* table = WindowsMetrics();
    // FreeType counts the descender as negative below the base line, the Windows table as
    // positive.
    return qRound((table ? table->usWinDescent : -FFace->descender) * Scale());
  }

  bool Has(char32_t character) const override { return IndexOf(character) != 0; }
  TGlyphData Glyph(char32_t character) const override {
    // Index 0 is the face's glyph for missing characters, loaded only when no other face helps.
    // The other source is known to have the character, so its own call searches no further.
    const FT_UInt index = IndexOf(character);
    if (index == 0)
      if (const TFreeTypeSource* other = SourceWith(character)) return other->Glyph(character);
    return Load(index);
  }

 private:
  double Scale() const { return Em / FFace->units_per_EM; }

  /// Fonts of signs have a table of their own, which holds the sign for each Latin letter from 0xF000 on.
  FT_UInt IndexOf(char32_t character) const {
    // Selecting a charmap changes the face, so it is done anew on each call. In a symbol table "A"
    // is tried as 0x41, then as 0xF041, before the Unicode table gets its turn.
    if (FT_Select_Charmap(FFace, FT_ENCODING_MS_SYMBOL) == 0) {
      FT_UInt index = FT_Get_Char_Index(FFace, character);
      if (index == 0 && character < 0x100) index = FT_Get_Char_Index(FFace, 0xF000 + character);
      if (index != 0) return index;
    }
    return FT_Select_Charmap(FFace, FT_ENCODING_UNICODE) == 0 ? FT_Get_Char_Index(FFace, character) : 0;
  }

  const TT_OS2* WindowsMetrics() const {
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(FFace, FT_SFNT_OS2));
    // FreeType marks an absent table with version 0xFFFF. Heights that add up to 0 would leave
    // lines without height, so they are passed over too.
    return table && table->version != 0xFFFF && table->usWinAscent + table->usWinDescent > 0 ? table
                                                                                             : nullptr;
  }

  TGlyphData Load(FT_UInt index) const {
    if (FT_Load_Glyph(FFace, index, FT_LOAD_NO_SCALE | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
      return {};
    FT_GlyphSlot slot = FFace->glyph;
    const double scale = Scale();
    TGlyphData glyph;
    FT_Pos advance = slot->metrics.horiAdvance;
    // A blank returns before bold is made up, so a space keeps its plain width.
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE || slot->outline.n_points == 0) {
      glyph.AdvanceX = qRound(advance * scale);
      return glyph;
    }
    if (FFile.LacksBold) {
      // At 2048 units per em this is 85 units; the advance grows by as much, to make room for the
      // thicker strokes.
      const FT_Pos strength = FFace->units_per_EM / 24;
      FT_Outline_Embolden(&slot->outline, strength);
      advance += strength;
    }
    if (FFile.LacksItalic) {
      // In 16.16 fixed point 0x366A is about 0.2126, the tangent of 12 degrees: a point 1000 above
      // the base line moves 213 to the right.
      const FT_Matrix slant{0x10000, 0x0366A, 0, 0x10000};
      FT_Outline_Transform(&slot->outline, &slant);
    }
    // Measured after both changes, so that the box encloses the final shape.
    FT_BBox box;
    FT_Outline_Get_BBox(&slot->outline, &box);
    // Edges round outwards so that no ink is cut: at 2048 units per em, xMin 150 gives 73 and xMax
    // 1300 gives 635, a width of 562.
    const auto low = [&](FT_Pos value) { return static_cast<int>(std::floor(value * scale)); };
    const auto high = [&](FT_Pos value) { return static_cast<int>(std::ceil(value * scale)); };
    glyph.AdvanceX = qRound(advance * scale);
    glyph.OriginX = low(box.xMin);
    glyph.OriginY = high(box.yMax);
    glyph.BoxWidth = high(box.xMax) - glyph.OriginX;
    glyph.BoxHeight = glyph.OriginY - low(box.yMin);
    glyph.Contours = ReadOutline(slot->outline, scale);
    return glyph;
  }

  const TFreeTypeSource* SourceWith(char32_t character) const try {
    const auto file = FindFontWith(character, FWanted, FBold, FItalic);
    if (!file) return nullptr;
    // One file can hold several faces, so the index is part of the key. If opening throws, the
    // entry stays null and the next request tries again.
    auto& source = FOthers[{file->Path, file->Index}];
    if (!source) source = std::make_unique<TFreeTypeSource>(*file, FWanted, FBold, FItalic);
    return source->IndexOf(character) != 0 ? source.get() : nullptr;
  } catch (const EGlyphError&) {
    return nullptr;  // another font that is damaged must not cost the text
  }

  TFontFile FFile;
  QString FWanted;
  bool FBold, FItalic;
  // Keeps the library alive until the destructor has closed the face, even if the thread's own
  // pointer is gone by then.
  std::shared_ptr<FT_LibraryRec_> FLibrary;
  FT_Face FFace = nullptr;
  mutable std::map<std::pair<QByteArray, int>, std::unique_ptr<TFreeTypeSource>> FOthers;
};

}  // namespace

std::shared_ptr<TGlyphSource> TGlyphSource::Open(const QString& family, bool bold, bool italic) {
  const auto file = FindFont(family, bold, italic);
  if (!file) throw EGlyphError("Unable to create font with name \"" + family.toStdString() + "\"");
  return std::make_shared<TFreeTypeSource>(*file, family, bold, italic);
}

// Only EGlyphError turns into null; the plain runtime_error of a library that fails to start goes
// on to the caller.
std::shared_ptr<TGlyphSource> TGlyphSource::OpenInstalled(const QString& family, bool bold, bool italic) try {
  const auto file = FindInstalledFont(family, bold, italic);
  return file ? std::make_shared<TFreeTypeSource>(*file, family, bold, italic) : nullptr;
} catch (const EGlyphError&) {
  return nullptr;
}
