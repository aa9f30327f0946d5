/*
 * Checks that fonts asked for by name yield the right measures and outlines, also when another
 * face has to stand in, when a style is missing, or when a font holds signs in place of letters.
 * Lengths are in thousandths of the em. Most tests use the installed fonts and rely on certain
 * families. Others build fonts in a temporary folder and make them known to fontconfig, whose
 * configuration is shared by the whole program, so each of them must undo its change.
 */
#include "platform/glyphs/FontLookup.h"
#include "platform/glyphs/GlyphSource.h"

#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include <QFile>
#include <QPolygonF>
#include <QTemporaryDir>

#include <thread>

namespace {

// Sums the advances one QChar at a time, so it suits only texts without surrogate pairs.
int Width(const TGlyphSource& source, const char* text) {
  int width = 0;
  for (const QChar c : QString::fromUtf8(text)) width += source.Glyph(c.unicode()).AdvanceX;
  return width;
}

/// Around the corners and the ends of the curves.
QRectF Bounds(const TGlyphData& glyph) {
  QPolygonF points;
  for (const TGlyphContour& contour : glyph.Contours)
    for (const TGlyphStep& step : contour.Steps) points.append(step.End);
  return points.boundingRect();
}

TEST(GlyphSource, FontsOfWindowsKeepTheirWidthsAndLineHeights) {
  const struct {
    const char* family;
    int ascent, descent, width;  // of "Hamburg", per mille of the em
  } cases[] = {
      {"Arial", 905, 212, 4112},          {"arial", 905, 212, 4112},   {"Times New Roman", 891, 216, 3777},
      {"Courier New", 833, 300, 7 * 600}, {"Calibri", 952, 269, 3771}, {"Cambria", 950, 222, 3900},
      {"Verdana", 1005, 210, 4654},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.family);
    const auto source = TGlyphSource::Open(c.family);
    EXPECT_EQ(c.ascent, source->Ascent());
    EXPECT_EQ(c.descent, source->Descent());
    // Leaves room for rounding: seven letters, each off by up to half a unit, make 3.5.
    EXPECT_NEAR(c.width, Width(*source, "Hamburg"), 4);
  }
}

TEST(GlyphSource, OutlinesHangOnTheBaseLine) {
  const auto source = TGlyphSource::Open("Arial");
  const TGlyphData i = source->Glyph('I');
  ASSERT_EQ(1u, i.Contours.size());
  const QRectF box = Bounds(i);
  // y grows downwards from the base line, so the letter stands at 0 and its top is negative.
  EXPECT_EQ(0, box.bottom());
  EXPECT_NEAR(-716, box.top(), 30);
  EXPECT_EQ(i.OriginX, std::floor(box.left()));
  // OriginY counts upwards, against the sign of the outline: a top at -715.8 would give 716.
  EXPECT_EQ(i.OriginY, std::ceil(-box.top()));
  EXPECT_EQ(2u, source->Glyph('o').Contours.size());
  EXPECT_TRUE(source->Glyph(' ').Contours.empty());
  EXPECT_EQ(278, source->Glyph(' ').AdvanceX);
}

// The file is closed on return, so its bytes are written before fontconfig reads them.
void WriteFont(const QString& file, const QByteArray& bytes) {
  QFile font(file);
  EXPECT_TRUE(font.open(QIODevice::WriteOnly) && font.write(bytes) == bytes.size());
}

QByteArray PlainFont() {
  QFile plain(QFile::decodeName(FindFont("Liberation Sans", false, false)->Path));
  EXPECT_TRUE(plain.open(QIODevice::ReadOnly));
  return plain.readAll();
}

// Finds a table through the directory at the start of the font: the name and a checksum take four
// bytes each, then comes the position, highest byte first. Bytes 00 01 02 0C give 0x1020C = 66060.
// The first match has to be the one in the directory.
int TablePosition(const QByteArray& font, const char* name) {
  return font.mid(font.indexOf(name) + 8, 4).toHex().toInt(nullptr, 16);
}

/// Installs a changed copy of the plain font as "<name> Sans"; the name has ten letters, as the font's own.
void InstallCopy(const QTemporaryDir& folder, QByteArray bytes, const char* name) {
  // Fonts also keep their names in two bytes per letter: "Li" becomes 00 4C 00 69. The zero needs
  // its explicit length, or the array would be empty.
  const auto wide = [](const char* text) {
    QByteArray letters;
    for (const char* c = text; *c; ++c) letters += QByteArray("\0", 1) + *c;
    return letters;
  };
  // Old and new name are equally long, so nothing in the file moves and the positions of the
  // tables stay right.
  bytes.replace(wide("Liberation"), wide(name)).replace("Liberation", name);
  const QString file = folder.filePath(name);
  WriteFont(file, bytes);
  // A failed ASSERT leaves only this function; the calling test goes on.
  ASSERT_TRUE(
      FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(QFile::encodeName(file).constData())));
}

/// A font that holds its letters only as signs, from 0xF020 on and without names, as Webdings does.
QByteArray FontOfSigns() {
  QByteArray bytes = PlainFont();
  // One list of characters of the kind "signs", in which 0xF020 to 0xF07E are the glyphs from the third on.
  const QByteArray characters = QByteArray::fromHex(
      "0000"
      "0001"
      "0003"
      "0000"
      "0000000c"
      "0004"
      "0020"
      "0000"
      "0004"
      "0004"
      "0001"
      "0000"
      "f07e"
      "ffff"
      "0000"
      "f020"
      "ffff"
      "0fe3"
      "0001"
      "0000"
      "0000");
  // Overwrites the start of the table with as many bytes as it removes, so the tables behind it
  // keep their places.
  bytes.replace(TablePosition(bytes, "cmap"), characters.size(), characters);
  return bytes.replace(TablePosition(bytes, "post"), 4, QByteArray("\0\3\0\0", 4));
}

TEST(GlyphSource, FontsOfSignsDrawASignForEachLetter) {
  const QTemporaryDir folder;
  InstallCopy(folder, FontOfSigns(), "Testzeiche");
  EXPECT_TRUE(FontFamilies().contains("Testzeiche Sans"));
  EXPECT_TRUE(IsFontOfSigns("Testzeiche Sans"));
  EXPECT_FALSE(IsFontOfSigns("Liberation Sans"));
  const auto signs = TGlyphSource::Open("Testzeiche Sans"), letters = TGlyphSource::Open("Liberation Sans");
  // A letter must be found under its own code and under the one shifted by 0xF000: 'A' as 0x41 and
  // as 0xF041. The copy keeps the outlines of the plain font, so both must equal its letter.
  for (const char32_t letter : {U'A', U'j'})
    for (const char32_t table : {0, 0xF000})
      EXPECT_EQ(Bounds(letters->Glyph(letter)), Bounds(signs->Glyph(table + letter))) << int(table);
  // Takes the copy out of the configuration before the folder and its file vanish, and before
  // other tests look at the list.
  FcConfigAppFontClear(nullptr);
}

/// The dingbats that most desktops have stand in an ordinary table of characters.
TEST(FontLookup, TheClassOfAFontTellsOfSignsInPlaceOfLetters) {
  const QTemporaryDir folder;
  QByteArray bytes = PlainFont();
  constexpr int familyClass = 30;
  // One byte changes and the table of characters stays as it was, so the class alone must give the
  // answer.
  InstallCopy(folder, bytes.replace(TablePosition(bytes, "OS/2") + familyClass, 1, "\x0C"), "Klassenzei");
  EXPECT_TRUE(IsFontOfSigns("Klassenzei Sans"));
  FcConfigAppFontClear(nullptr);
}

/// Lets the program see only the fonts of one folder.
class TFontsOf {
 public:
  // Holds a reference to the present configuration, so that it survives being replaced.
  explicit TFontsOf(const QTemporaryDir& folder) : FSystem(FcConfigReference(nullptr)) {
    FcConfig* own = FcConfigCreate();
    const QByteArray text = "<fontconfig><dir>" + folder.path().toUtf8() + "</dir></fontconfig>";
    EXPECT_TRUE(
        FcConfigParseAndLoadFromMemory(own, reinterpret_cast<const FcChar8*>(text.constData()), FcTrue));
    EXPECT_TRUE(FcConfigBuildFonts(own) && FcConfigSetCurrent(own));
    // Gives up only the reference from the creation; as the current configuration it lives on.
    FcConfigDestroy(own);
  }
  ~TFontsOf() {
    // First make the old one current again, then drop the reference: the other way round it could
    // be freed too early.
    FcConfigSetCurrent(FSystem);
    FcConfigDestroy(FSystem);
  }
  // A copy would drop the same reference twice.
  TFontsOf(const TFontsOf&) = delete;
  TFontsOf& operator=(const TFontsOf&) = delete;

 private:
  FcConfig* FSystem;
};

TEST(GlyphSource, FontsWithoutOutlinesStandInForNobody) {
  const QTemporaryDir folder;
  ASSERT_TRUE(QFile::copy(QFile::decodeName(FindFont("Liberation Sans", false, false)->Path),
                          folder.filePath("letters.ttf")));
  // Pixels only, as in the colourful fonts of small faces: a star, and an A.
  QByteArray pixels =
      "STARTFONT 2.1\nFONT -test-Stars-medium-r-normal--8-80-75-75-p-80-iso10646-1\nSIZE 8 75 75\n"
      "FONTBOUNDINGBOX 8 2 0 0\nSTARTPROPERTIES 5\nFAMILY_NAME \"Stars\"\nFONT_ASCENT 8\nFONT_DESCENT 0\n"
      "CHARSET_REGISTRY \"ISO10646\"\nCHARSET_ENCODING \"1\"\nENDPROPERTIES\nCHARS 2\n";
  // The codes in decimal: 65 is 'A', 11088 is 0x2B50, the star asked for below.
  for (const char* code : {"65", "11088"})
    pixels += QByteArray("STARTCHAR a\nENCODING ") + code +
              "\nSWIDTH 500 0\nDWIDTH 8 0\nBBX 8 2 0 0\nBITMAP\nFF\nFF\nENDCHAR\n";
  WriteFont(folder.filePath("stars.bdf"), pixels + "ENDFONT\n");
  // Declared after the folder, so the system's fonts are back before the folder is deleted.
  const TFontsOf fonts(folder);
  // Stars is missing because it has no outlines. The other names are there although only
  // Liberation Sans is installed, which stands in for them.
  EXPECT_EQ(
      QStringList({"Arial", "Helvetica", "Liberation Sans", "MS Sans Serif", "Segoe UI", "Trebuchet MS"}),
      FontFamilies());
  const auto letters = TGlyphSource::Open("Liberation Sans"), stars = TGlyphSource::Open("Stars");
  EXPECT_EQ(letters->Ascent(), stars->Ascent());
  EXPECT_EQ(letters->Glyph('A').AdvanceX, stars->Glyph('A').AdvanceX);
  // No font has a character 0xFFFF, so this gives the box for missing ones. The star exists only
  // in pixels and must end as the same box, not as nothing.
  const TGlyphData box = letters->Glyph(0xFFFF), star = letters->Glyph(0x2B50);
  EXPECT_FALSE(star.Contours.empty());
  EXPECT_EQ(box.AdvanceX, star.AdvanceX);
}

TEST(GlyphSource, CubicFacesGiveTheSameKindOfCurves) {
  const auto source = TGlyphSource::Open("Comic Sans MS");
  ASSERT_EQ("Comic Neue", source->Family());
  const TGlyphData o = source->Glyph('o');
  const QRectF box = Bounds(o);
  EXPECT_NEAR(o.BoxWidth, box.width(), 2) << "the curves' ends reach the ink's edges";
  EXPECT_NEAR(o.BoxHeight, box.height(), 2);
}

TEST(GlyphSource, AMissingStyleIsMadeFromThePlainFace) {
  // The mathematical face of this family comes in one style only.
  const char* family = "DejaVu Math TeX Gyre";
  const auto plain = TGlyphSource::Open(family), bold = TGlyphSource::Open(family, true);
  const auto italic = TGlyphSource::Open(family, false, true);
  // Had another family stood in, it might have real bold and italic faces, and nothing would need
  // to be made.
  ASSERT_EQ(family, plain->Family());
  // Bold adds ink and advance. A slant widens only the ink and leaves the advance alone.
  EXPECT_GT(bold->Glyph('l').BoxWidth, plain->Glyph('l').BoxWidth + 20);
  EXPECT_GT(bold->Glyph('l').AdvanceX, plain->Glyph('l').AdvanceX);
  EXPECT_GT(italic->Glyph('l').BoxWidth, plain->Glyph('l').BoxWidth + 60);
  EXPECT_EQ(italic->Glyph('l').AdvanceX, plain->Glyph('l').AdvanceX);
}

TEST(GlyphSource, ACharacterThatTheFaceLacksComesFromAnother) {
  const auto source = TGlyphSource::Open("Cambria");
  const auto box = source->Glyph(0xFFFF);
  // A heart found nowhere would come out as the box, with the same advance.
  EXPECT_NE(box.AdvanceX, source->Glyph(0x2665).AdvanceX) << "a heart, which every card needs";
}

TEST(GlyphSource, UnknownNamesGetSomeFace) {
  const auto source = TGlyphSource::Open("No Such Font 17");
  EXPECT_FALSE(source->Glyph('a').Contours.empty());
}

TEST(GlyphSource, EachThreadHasItsOwnEngine) {
  std::shared_ptr<TGlyphSource> left;
  std::thread([&] { left = TGlyphSource::Open("Arial"); }).join();
  // The thread has ended by now, yet its source must still load glyphs.
  EXPECT_EQ(556, left->Glyph('a').AdvanceX) << "a face outlives the thread that opened it";
}

TEST(GlyphSource, TheFontListKnowsTheFontsOfDocuments) {
  const QStringList families = FontFamilies();
  for (const char* name : {"Arial", "Times New Roman", "Verdana", "Liberation Sans"})
    EXPECT_EQ(1, families.count(name)) << name;
}

}  // namespace
