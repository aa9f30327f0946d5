/*
 * Checks how TdtpFontManager stores fonts with their glyphs and reads them back, and how
 * TdtpFontRenderer measures and outlines text. Most manager tests start from the bytes of
 * StoredFonts, load them into a fresh manager and look at the glyphs or save again.
 * SaveToStream(true) writes just the fonts that someone holds, so the tests keep the font pointer
 * alive until the save.
 */
#include "document/text/dtpFontManager.h"
#include "document/text/dtpFontRenderer.h"

#include <gtest/gtest.h>

namespace {

/// Stored fonts with "a" and "ä" of one that no system has.
QByteArray StoredFonts() {
  TdtpFontManager fonts;
  // Asking for a glyph is what puts it into the font, and so into the stored bytes.
  auto font = fonts.FontByNameAndStyle("Arial", fsBold);
  font->GlyphByChar('a');
  font->GlyphByChar(' ');
  return fonts.SaveToStream(true);
}

TEST(FontManager, FontsInUseAreStoredAndComeBackTheSame) {
  const QByteArray stored = StoredFonts();
  EXPECT_TRUE(stored.startsWith(QByteArray("FNT\0\1\1\0\0\0\5\0\0\0Arial\1", 19)));
  TdtpFontManager fonts;
  fonts.LoadFromStream(stored);
  const auto font = fonts.FontByNameAndStyle("Arial", fsBold);
  // Must come before the request for 'b' below, which completes the font from the system.
  ASSERT_EQ(2u, font->Glyphs().size());
  const auto fresh = std::make_shared<TdtpFont>("Arial", fsBold);
  const TdtpGlyph &old = font->GlyphByChar('a'), &now = fresh->GlyphByChar('a');
  EXPECT_EQ(now.IncX, old.IncX);
  ASSERT_EQ(now.Polygon.size(), old.Polygon.size());
  EXPECT_NEAR(now.Polygon[0][5].x(), old.Polygon[0][5].x(), 1e-4);
  EXPECT_FALSE(font->GlyphByChar('b').Polygon.empty()) << "the system's font completes it";
  // A fresh manager is needed, as the font above has taken in 'b' by now. Holding "used" keeps the
  // font among those that are written.
  EXPECT_EQ(stored.size(), [&] {
    TdtpFontManager same;
    same.LoadFromStream(stored);
    const auto used = same.FontByNameAndStyle("Arial", fsBold);
    return same.SaveToStream(true).size();
  }());
}

TEST(FontManager, LettersThatStoodInForThoseOfAMissingFontGiveWayWhereItIsInstalled) {
  constexpr char16_t lacking = u'\uE123';
  // Of the eight letters added below, StandIns come from DejaVu Serif and the rest from the named
  // font. Two or four strangers in eight are replaced on loading, but five are kept, as the font
  // may then simply be another edition. The glyph for "lacking" stays in each case.
  const struct {
    const char *Case, *Font;
    QString StandIns;
    bool AreReplaced;
  } cases[] = {
      {"a few", "Liberation Sans", "mW", true},
      {"half of them", "Liberation Sans", "abcm", true},
      {"another edition", "Liberation Sans", "abcmW", false},
      {"still not installed", "Arial", "mW", false},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Case);
    TdtpFont other("DejaVu Serif", {}), installed(test.Font, {});
    TdtpFontManager home, away;
    const auto font = away.FontByNameAndStyle(test.Font, {});
    for (const QChar letter : QString("abcdeimW"))
      font->AddGlyph(letter, (test.StandIns.contains(letter) ? other : installed).GlyphByChar(letter));
    font->AddGlyph(lacking, other.GlyphByChar('m'));
    home.LoadFromStream(away.SaveToStream(true));
    const auto loaded = home.FontByNameAndStyle(test.Font, {});
    for (const QChar letter : test.StandIns)
      EXPECT_EQ(loaded->GlyphByChar(letter).IncX,
                (test.AreReplaced ? installed : other).GlyphByChar(letter).IncX);
    EXPECT_EQ(loaded->GlyphByChar(lacking).IncX, other.GlyphByChar('m').IncX);
  }
}

TEST(FontManager, FontsOfPagesNotYetReadAreKept) {
  TdtpFontManager fonts;
  fonts.LoadFromStream(StoredFonts());
  // The pointer is dropped at once, so saving with true finds no font in use and writes the bare
  // 9-byte head, while false keeps the loaded Arial.
  fonts.FontByNameAndStyle("Verdana", {});  // nobody holds it
  EXPECT_GT(fonts.SaveToStream(false).size(), 100);
  EXPECT_EQ(QByteArray("FNT\0\1\0\0\0\0", 9), fonts.SaveToStream(true));
}

TEST(FontManager, DamagedFontsAreRefusedWhole) {
  const QByteArray stored = StoredFonts();
  // Tries each length up to 64 and then every 97th. The 9 bytes afterwards show that no half-read
  // font stayed behind.
  for (qsizetype length = 0; length < stored.size(); length += length < 64 ? 1 : 97) {
    TdtpFontManager fonts;
    EXPECT_ANY_THROW(fonts.LoadFromStream(stored.left(length))) << length;
    EXPECT_EQ(9, fonts.SaveToStream(false).size());
  }
  // In the top byte of a 32-bit number 7F makes a huge value and FF a negative one. Whatever is
  // still accepted must also survive being saved.
  for (qsizetype at = 0; at < stored.size(); at += at < 64 ? 1 : 13)
    for (const char value : {'\x7F', '\xFF'}) {
      QByteArray damaged = stored;
      damaged[at] = value;
      TdtpFontManager fonts;
      try {
        fonts.LoadFromStream(damaged);  // either readable or refused
        fonts.SaveToStream(false);
      } catch (const std::exception&) {
      }
    }
}

TEST(FontManager, MeasuresThatNoGlyphHasAreDamage) {
  // 19 is the first byte behind the head, name and style compared in the first test.
  for (const qsizetype at : {19, 37}) {  // the ascent, and how far the first glyph moves the pen
    TdtpFontManager fonts;
    EXPECT_ANY_THROW(fonts.LoadFromStream(StoredFonts().replace(at, 4, "\xFF\xFF\xFF\x7F"))) << at;
  }
}

TEST(FontRenderer, MeasuresAndPlacesAlike) {
  TdtpFont font("Arial", fsUnderline);
  TdtpFontRenderer renderer{font, 10};
  renderer.CharacterSpacing = 0.1;
  // The spacing is a share of the size, 0.1 * 10 = 1, and stands between the letters but not
  // behind the last.
  EXPECT_NEAR(5.56 + 1 + 5.56, renderer.TextExtent(u"ab").width(), 0.01);
  EXPECT_NEAR(11.17, renderer.TextExtent(u"ab").height(), 0.01);
  const std::vector<double> places = renderer.GetCharacterPositions(u"ab");
  // Two letters give three places, as the end of the text counts too; the second is 5.56 + 1.
  ASSERT_EQ(3u, places.size());
  EXPECT_NEAR(6.56, places[1], 0.01);

  renderer.CorrectBlackBox = true;
  std::vector<TdtpGlyphPlacement> placed;
  renderer.GlyphPlacement = &placed;
  TPolygon polygon;
  renderer.TextToPolygon(u"jb", polygon, 100, 50, 2);
  EXPECT_GT(placed[0].Left, 100) << "the j reaches out to the left";
  EXPECT_EQ(3u, placed[0].PolygonCount) << "stem, dot and its piece of the line";
  // The last glyph's polygons end the list, so the underline is divided among the glyphs and not
  // appended as a whole.
  EXPECT_EQ(polygon.size(), placed[1].PolygonIndex + placed[1].PolygonCount);
  const size_t plain = polygon[0].size();
  renderer.BreakupLength = 0.5;
  // Cleared so that polygon[0] is the outline with the broken-up edges.
  polygon.clear();
  renderer.TextToPolygon(u"jb", polygon, 100, 50, 2);
  EXPECT_GT(polygon[0].size(), plain);
}

}  // namespace
