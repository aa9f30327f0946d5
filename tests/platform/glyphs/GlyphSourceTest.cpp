#include "platform/glyphs/FontLookup.h"
#include "platform/glyphs/GlyphSource.h"

#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include <QFile>
#include <QPolygonF>
#include <QTemporaryDir>

#include <thread>

namespace {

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
    EXPECT_NEAR(c.width, Width(*source, "Hamburg"), 4);
  }
}

TEST(GlyphSource, OutlinesHangOnTheBaseLine) {
  const auto source = TGlyphSource::Open("Arial");
  const TGlyphData i = source->Glyph('I');
  ASSERT_EQ(1u, i.Contours.size());
  const QRectF box = Bounds(i);
  EXPECT_EQ(0, box.bottom());
  EXPECT_NEAR(-716, box.top(), 30);
  EXPECT_EQ(i.OriginX, std::floor(box.left()));
  EXPECT_EQ(i.OriginY, std::ceil(-box.top()));
  EXPECT_EQ(2u, source->Glyph('o').Contours.size());
  EXPECT_TRUE(source->Glyph(' ').Contours.empty());
  EXPECT_EQ(278, source->Glyph(' ').AdvanceX);
}

/// A copy of an installed face whose table of characters says that its letters are signs.
QString MakeFontOfSigns(const QTemporaryDir& folder) {
  QFile plain(QFile::decodeName(FindFont("Liberation Sans", false, false)->Path));
  EXPECT_TRUE(plain.open(QIODevice::ReadOnly));
  QByteArray bytes = plain.readAll();
  const auto number = [&](qsizetype at, int size) { return bytes.mid(at, size).toHex().toInt(nullptr, 16); };
  const int table = number(bytes.indexOf("cmap") + 8, 4);
  for (int i = 0; i < number(table + 2, 2); ++i)
    bytes.replace(table + 4 + i * 8, 4, QByteArray("\0\3\0\0", 4));
  const auto wide = [](const char* name) {
    QByteArray letters;
    for (const char* c = name; *c; ++c) letters += QByteArray("\0", 1) + *c;
    return letters;
  };
  bytes.replace(wide("Liberation"), wide("Testzeiche")).replace("Liberation", "Testzeiche");
  const QString file = folder.filePath("signs.ttf");
  QFile signs(file);
  EXPECT_TRUE(signs.open(QIODevice::WriteOnly) && signs.write(bytes) == bytes.size());
  return file;
}

TEST(FontLookup, KnowsFontsOfSigns) {
  const QTemporaryDir folder;
  ASSERT_TRUE(FcConfigAppFontAddFile(
      nullptr, reinterpret_cast<const FcChar8*>(QFile::encodeName(MakeFontOfSigns(folder)).constData())));
  EXPECT_TRUE(FontFamilies().contains("Testzeiche Sans"));
  EXPECT_TRUE(IsFontOfSigns("Testzeiche Sans"));
  EXPECT_FALSE(IsFontOfSigns("Liberation Sans"));
  FcConfigAppFontClear(nullptr);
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
  ASSERT_EQ(family, plain->Family());
  EXPECT_GT(bold->Glyph('l').BoxWidth, plain->Glyph('l').BoxWidth + 20);
  EXPECT_GT(bold->Glyph('l').AdvanceX, plain->Glyph('l').AdvanceX);
  EXPECT_GT(italic->Glyph('l').BoxWidth, plain->Glyph('l').BoxWidth + 60);
  EXPECT_EQ(italic->Glyph('l').AdvanceX, plain->Glyph('l').AdvanceX);
}

TEST(GlyphSource, ACharacterThatTheFaceLacksComesFromAnother) {
  const auto source = TGlyphSource::Open("Cambria");
  const auto box = source->Glyph(0xFFFF);
  EXPECT_NE(box.AdvanceX, source->Glyph(0x2665).AdvanceX) << "a heart, which every card needs";
}

TEST(GlyphSource, UnknownNamesGetSomeFace) {
  const auto source = TGlyphSource::Open("No Such Font 17");
  EXPECT_FALSE(source->Glyph('a').Contours.empty());
}

TEST(GlyphSource, EachThreadHasItsOwnEngine) {
  std::shared_ptr<TGlyphSource> left;
  std::thread([&] { left = TGlyphSource::Open("Arial"); }).join();
  EXPECT_EQ(556, left->Glyph('a').AdvanceX) << "a face outlives the thread that opened it";
}

TEST(GlyphSource, TheFontListKnowsTheFontsOfDocuments) {
  const QStringList families = FontFamilies();
  for (const char* name : {"Arial", "Times New Roman", "Verdana", "Liberation Sans"})
    EXPECT_EQ(1, families.count(name)) << name;
}

}  // namespace
