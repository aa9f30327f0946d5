/*
 * Checks how texts are broken into lines, sized, stored, undone and bent, and how groups make room
 * for them. Most tests use the fixture Texts, whose host lends a font manager to the shapes on its
 * page. Setting a text or a font leads to new lines in Spans and, depending on AutoSize, word wrap
 * and font sizing, to a new box or a new font height. Expected sizes therefore depend on the order
 * in which the setters are called.
 */
#include "document/drawn/dtpGroupShape.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"
#include "document/text/dtpBentTexts.h"
#include "document/text/dtpFontManager.h"
#include "document/text/dtpMemoShapes.h"
#include "document/text/dtpProjectiveText.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

class TTextHost : public TTestShapeHost {
 public:
  // Fonts, a member of this class, is destroyed before the base class is. The shapes have to go
  // while the font manager still exists.
  ~TTextHost() override { Page.ShapeClear(); }
  TdtpFontManager* FontManager() override { return &Fonts; }
  TdtpFontManager Fonts;
};

class Texts : public testing::Test {
 protected:
  TdtpPolygonMemo& AddMemo(const QString& text, float width) {
    auto& memo = Host.Add<TdtpPolygonMemo>();
    memo.SetFontHeight(10);
    memo.SetWordWrap(width > 0);
    memo.SetDocBounds(10, 10, width, 20);
    memo.SetText(text);
    return memo;
  }
  static QStringList Lines(const TdtpTextBaseShape& text) {
    QStringList lines;
    for (const TdtpTextSpan& span : text.Spans()) lines += text.SpanText(span).toString();
    return lines;
  }
  TTextHost Host;
};

TEST_F(Texts, AreCentredInABoxThatComesAfterThem) {
  for (const bool isOnPage : {true, false}) {
    auto made = std::make_unique<TdtpMemoShape>();
    // The reference stays valid when the pointer is moved into the page, since only the ownership
    // changes and not the object's place.
    TdtpMemoShape& memo = *made;
    if (isOnPage) Host.Page.ShapeAdd(std::move(made));
    memo.SetAutoSize(false);
    memo.SetAlignment(taCenter);
    memo.SetText("Hallo");
    memo.SetDocBounds(10, 10, 200, 20);
    if (!isOnPage) Host.Page.ShapeAdd(std::move(made));
    ASSERT_EQ(memo.Spans().size(), 1u) << isOnPage;
    const TdtpTextSpan& line = memo.Spans()[0];
    EXPECT_NEAR(line.Left, (200 - line.Width) / 2, 0.01) << isOnPage;
  }
}

TEST_F(Texts, FallIntoLines) {
  const struct {
    const char* name;
    const char* text;
    float width;  // 0 does not wrap
    QStringList lines;
  } cases[] = {
      {"nothing", "", 0, {""}},
      {"all kinds of line breaks", "a\r\nb\rc\nd", 0, {"a", "b", "c", "d"}},
      {"an empty last line", "a\r\n", 0, {"a", ""}},
      {"empty lines", "\r\n\r\n", 40, {"", "", ""}},
      {"at blanks", "one two three", 45, {"one two", "three"}},
      {"at several blanks", "one two    three", 45, {"one two", "three"}},
      {"the hyphen begins the next line", "Weiss-Blau", 40, {"Weiss", "-Blau"}},
      {"a word that is too long", "Donau", 15, {"Do", "na", "u"}},
      {"each paragraph by itself", "one two three\r\nfour", 45, {"one two", "three", "four"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    const auto& memo = AddMemo(c.text, c.width);
    EXPECT_EQ(c.lines, Lines(memo));
    // A line of a single character may be wider than the box, as it cannot be broken any further;
    // longer ones must stay below the width.
    for (const TdtpTextSpan& span : memo.Spans())
      EXPECT_TRUE(c.width == 0 || span.CharCount == 1 || span.Width < c.width);
  }
}

TEST_F(Texts, LongTextsWrapAsIfEveryBreakHadBeenTried) {
  // Word lengths run from 1 to 11 in mixed order: 1, 8, 4, 11 and so on. Each ninth word ends in a
  // hyphen instead of a blank, so both kinds of break occur.
  QString text;
  for (int i = 0; i < 300; ++i)
    text += QString(1 + i * 7 % 11, QChar('a' + i % 26)) + (i % 9 == 0 ? "-" : " ");
  const auto& memo = AddMemo(text, 120);
  TdtpFont font("Arial", {});
  TdtpFontRenderer renderer{font, 10};
  renderer.CorrectBlackBox = true;
  for (size_t i = 0; i + 1 < memo.Spans().size(); ++i) {
    const TdtpTextSpan &line = memo.Spans()[i], &next = memo.Spans()[i + 1];
    // CharPos counts from 1, so as an index it already points to the second character of the next
    // line. A hyphen that begins that line is thus not mistaken for the end of its word. The
    // stretch measured below starts at CharPos - 1, the first character of the line.
    qsizetype end = next.CharPos;  // with the next word the line would be too long
    while (end < text.size() && text[end] != ' ' && text[end] != '-') ++end;
    const QStringView longer = QStringView(text).mid(line.CharPos - 1, end - line.CharPos + 1);
    EXPECT_GE(renderer.TextExtent(longer).width(), 120) << longer.toString().toStdString();
  }
}

TEST_F(Texts, TheBoxGrowsAwayFromTheEdgeThatTheTextStandsOn) {
  const struct {
    TAlignment alignment;
    TVerticalAlignment vertical;
    float fixedX, fixedY;  // as parts of width and height
  } cases[] = {
      {taLeftJustify, alTop, 0, 0}, {taCenter, alMiddle, 0.5F, 0.5F}, {taRightJustify, alBottom, 1, 1}};
  for (const auto& c : cases) {
    auto& memo = AddMemo("ab", 0);
    memo.SetAlignment(c.alignment);
    memo.SetVertAlign(c.vertical);
    // Gives the point that must not move while the text grows: with parts of 0 the left upper
    // corner, with 0.5 the centre, with 1 the right lower corner.
    const auto fixed = [&] {
      return QPointF(memo.DocLeft() + memo.DocWidth() * c.fixedX,
                     memo.DocTop() + memo.DocHeight() * c.fixedY);
    };
    const QPointF before = fixed();
    const float width = memo.DocWidth();
    memo.SetText("much longer\r\nand higher");
    EXPECT_GT(memo.DocWidth(), 3 * width);
    EXPECT_NEAR(before.x(), fixed().x(), 1e-4);
    EXPECT_NEAR(before.y(), fixed().y(), 1e-4);
  }
}

TEST_F(Texts, SettingsThatExcludeEachOther) {
  auto& text = Host.Add<TdtpPolygonText>();
  text.SetText("Title");
  text.SetAutoSize(false);
  text.SetWordWrap(true);
  EXPECT_TRUE(text.AutoSize());
  EXPECT_FALSE(text.AllowFontSizing());
  // While the text wraps, neither of the two calls lasts: AutoSize is on again afterwards and font
  // sizing remains off.
  text.SetAutoSize(false);
  text.SetAllowFontSizing(true);
  EXPECT_TRUE(text.AutoSize());
  EXPECT_FALSE(text.AllowFontSizing());

  auto& title = Host.Add<TdtpPolygonText>();
  title.SetText("Title");
  // Without wrapping the box drives the font, so twice the width and height give twice the font
  // height, 24 instead of 12.
  title.SetDocBounds(title.DocLeft(), title.DocTop(), title.DocWidth() * 2, title.DocHeight() * 2);
  EXPECT_FLOAT_EQ(24, title.GetFontHeight());
}

TEST_F(Texts, WrappingKeepsTheWidthOfABoxWithoutAutoSize) {
  auto& memo = Host.Add<TdtpPolygonMemo>();
  memo.SetAutoSize(false);
  memo.SetDocBounds(10, 10, 120, 20);
  memo.SetWordWrap(true);
  memo.SetText("one line");
  EXPECT_FLOAT_EQ(120, memo.DocWidth());
  EXPECT_EQ(QStringList{"one line"}, Lines(memo));
}

TEST_F(Texts, SpacingCountsBetweenLinesOnly) {
  auto& memo = AddMemo("one", 0);
  // The factor leaves a single line at its 11.17. With two lines each counts 22.34, so the box
  // becomes 44.68 high.
  memo.SetLineHeight(2);
  EXPECT_NEAR(11.17, memo.DocHeight(), 0.01);
  memo.SetText("one\r\ntwo");
  EXPECT_NEAR(2 * 22.34, memo.DocHeight(), 0.01);
}

TEST_F(Texts, UndoRestoresWhatASetterChanged) {
  auto& memo = AddMemo("before", 0);
  // Switched on only now, so that the setters in AddMemo leave no steps behind.
  Host.UndoOn = true;
  memo.SetText("after");
  memo.SetFontStyle(fsBold | fsUnderline);
  memo.SetFontStyle({});
  memo.SetFontHeight(12.345F);
  memo.SetFontHeight(1);
  ASSERT_EQ(5u, Host.Undos.size()) << "what follows from a step is no step of its own";
  // Takes back the two font heights, from 1 to 12.345 and from there to 10; text and style are
  // still the changed ones.
  ASSERT_TRUE(Host.Undo() && Host.Undo());
  EXPECT_EQ(10, memo.GetFontHeight());
  while (Host.Undo()) {
  }
  EXPECT_EQ("before", memo.Text());
  EXPECT_EQ(TFontStyles(), memo.FontStyle());
  EXPECT_EQ(5u, Host.Redos.size());
}

TEST_F(Texts, StoredPagesComeBackWithEveryKindOfText) {
  RegisterBaseShapes();
  RegisterTextShapes();
  auto& memo = AddMemo("Zeile 1\r\n  Zeile 2 ", 80);
  memo.SetFontName("Times New Roman");
  memo.SetFontColor({0x0000FF});
  memo.SetAlignment(taRightJustify);
  Host.Add<TdtpPolygonText>().SetText("Titel");
  Host.Add<TdtpCurvedText>().SetCurveAngle(-40);
  Host.Add<TdtpWavyText>().SetWaveX({50, 0, 5});
  Host.Add<TdtpMemoShape>().SetLines({"a", "b"});
  const auto first = CreateXmlForDtp("shape");
  Host.Page.SaveToXml(first->Root());

  TTextHost other;
  other.Page.LoadFromXml(first->Root());
  const auto second = CreateXmlForDtp("shape");
  other.Page.SaveToXml(second->Root());
  EXPECT_EQ(first->ToBytes(), second->ToBytes());
  const auto& copy = dynamic_cast<TdtpPolygonMemo&>(*other.Page.GetShapes(0));
  EXPECT_EQ("Zeile 1\r\n  Zeile 2 ", copy.Text());
  // Texts of this class are stored under the name TdtpTextShape, which has to go on leading to it.
  // The object made here ends with the statement, so the pointer may only be compared with null.
  EXPECT_TRUE(dynamic_cast<TdtpPolygonText*>(RetrieveShapeClass("TdtpTextShape")().get()));
}

TEST_F(Texts, AProjectiveTextFollowsItsCorners) {
  auto& text = Host.Add<TdtpProjectiveText>();
  text.SetText("Schief");
  const auto expect = [&text](const TFloatRect& box, std::array<TFloatPoint, 4> points) {
    EXPECT_EQ(box, text.DocRect());
    for (int i = 0; i < 4; ++i) EXPECT_EQ(points[static_cast<size_t>(i)], text.GetPoints(i)) << i;
  };
  text.DocMove(100, 100);
  // The box was 40 by 30. Corner 1 goes from (40, 0) to (50, -10), so the box grows by 10 to the
  // right and upwards. Corners are relative to the box, whose top is now 90 instead of 100; those
  // that stayed in place therefore have a Y greater by 10.
  text.SetPoints(1, {50, -10});
  expect({100, 90, 150, 130}, {{{0, 10}, {50, 0}, {0, 40}, {40, 40}}});
  // This is the mean of both sides: the left one goes from 10 to 40, the right one from 0 to 40,
  // and (30 + 40) / 2 is 35.
  EXPECT_EQ(35, text.GetFontHeight());
  text.DocResize(100, 40);
  expect({100, 90, 200, 130}, {{{0, 10}, {100, 0}, {0, 40}, {80, 40}}});
  // Half of 35, so all corners come half as far from the upper left of the box: (80, 40) turns
  // into (40, 20).
  text.SetFontHeight(17.5F);
  expect({100, 90, 150, 110}, {{{0, 5}, {50, 0}, {0, 20}, {40, 20}}});

  text.SetSelected(true);
  text.CreateHandles();
  const QPoint corner = RoundPoint(text.ShapeToScreen({40, 20}));
  ASSERT_EQ(THitTestInfo::htPoint, text.GetHandleHitTestInfoAt(corner));
  // Drags the corner that was hit just before by 10 each way, from (40, 20) to (50, 30). The box
  // grows with it to a height of 30.
  text.CalculateBounds({10, 10}, false, THitTestInfo::htPoint);
  text.AcceptDragBorder();
  expect({100, 90, 150, 120}, {{{0, 5}, {50, 0}, {0, 20}, {50, 30}}});
}

TEST_F(Texts, AProjectiveTextMayFollowItsTextToo) {
  RegisterTextShapes();
  const auto stored = CreateXmlForDtp("shape");
  Host.Add<TdtpProjectiveText>().SetText("Schief");
  Host.Page.GetShapes(0)->SaveToXml(stored->Root());
  WriteBool(stored->Root(), "AutoSize", true);
  auto& text = Host.Add<TdtpProjectiveText>();
  text.LoadFromXml(stored->Root());
  ASSERT_TRUE(text.AutoSize());
  text.DocResize(text.DocWidth() * 2, text.DocHeight() * 2);
  // The text starts with a height of 30. Even with AutoSize on, doubling the box doubles the
  // letters.
  EXPECT_FLOAT_EQ(60, text.GetFontHeight());
}

TEST_F(Texts, AGroupMakesRoomForACaptionThatReachesOutOfIt) {
  auto& group = Host.Add<TdtpGroupShape>();
  auto& memo = group.ShapeAddNew(std::make_unique<TdtpPolygonMemo>());
  memo.SetFontHeight(10);
  memo.SetText("Am Strand");
  memo.DocMove(20, 60);
  group.FindFittingBounds();
  group.SetDocBoundsAndAngle(20, 20, 40, 10, 30);  // the letters keep their size
  const auto expectRoom = [&] {
    const TFloatRect room = group.CurbedRect(), needed = memo.ParentRect(true);
    EXPECT_LE(room.Left, needed.Left);
    EXPECT_LE(room.Top, needed.Top);
    EXPECT_GE(room.Right, needed.Right);
    EXPECT_GE(room.Bottom, needed.Bottom);
  };
  EXPECT_GT(memo.DocWidth(), 40);
  expectRoom();
  memo.SetText("Am Strand\r\nvon Rimini");
  expectRoom();
  // Two lines of about 11 each stand in a group that is 10 high, hence more than 10 have to be
  // added below.
  const float below = group.EffectiveCurbs().Bottom;
  EXPECT_GT(below, 10);
  memo.SetText("Am");
  EXPECT_LT(group.EffectiveCurbs().Bottom, below) << "no more than is needed";
}

TEST_F(Texts, AGroupIsClickedWhereverItsCaptionStands) {
  auto& group = Host.Add<TdtpGroupShape>();
  auto& memo = group.ShapeAddNew(std::make_unique<TdtpPolygonMemo>());
  memo.SetFontHeight(10);
  memo.SetText("Am Strand");
  group.FindFittingBounds();
  memo.SetText("Am Strand\r\nvon Rimini");
  const auto hitAt = [&](float x, float y) {
    return group.GetHitTestInfoAt(memo.ShapeToScreen({x, y}).toPoint());
  };
  // Makes sure that the first click, 2 above the lower edge of the caption, really lies outside
  // the group's own box.
  ASSERT_GT(memo.DocHeight(), group.DocHeight() + 5);
  EXPECT_EQ(THitTestInfo::htShape, hitAt(memo.DocWidth() / 2, memo.DocHeight() - 2));
  EXPECT_EQ(THitTestInfo::htNone, hitAt(memo.DocWidth() / 2, memo.DocHeight() + 5));
}

TEST_F(Texts, ATextWithoutADocumentKeepsItsBox) {
  auto& memo = AddMemo("Copy me", 0);
  memo.SetAlignment(taCenter);
  RegisterTextShapes();
  const auto copy = memo.CreateCopy();
  EXPECT_EQ(memo.DocRect(), copy->DocRect());
}

TEST_F(Texts, AllKindsAsAPersonSeesThem) {
  auto& memo = AddMemo("Sommer in Italien: ein Buch voller Erinnerungen, schräg & schön.", 90);
  memo.SetAlignment(taCenter);
  memo.SetFontHeight(7);
  memo.SetFontStyle(fsUnderline);
  auto& title = Host.Add<TdtpPolygonText>();
  title.SetFontName("Georgia");
  title.SetFontHeight(14);
  title.SetBold(true);
  title.SetText("Toskana");
  // The box takes the size just measured and is only turned, so this has to follow the font and
  // the text.
  title.SetDocBoundsAndAngle(110, 30, title.DocWidth(), title.DocHeight(), 20);
  title.SetFontColor(TColor::FromRgb(160, 30, 40));
  for (const float angle : {70.0F, -70.0F}) {
    auto& curved = Host.Add<TdtpCurvedText>();
    curved.SetFontHeight(8);
    curved.SetText("Im Kreis geschrieben");
    curved.SetCurveAngle(angle);
    curved.DocMove(angle > 0 ? 10 : 90, 60);
  }
  auto& points = Host.Add<TdtpCurvedText>();
  points.SetTransformMethod(tmPoints);
  points.SetFontHeight(8);
  points.SetText("Gebogene Linien");
  points.SetCurveAngle(60);
  points.DocMove(10, 105);
  auto& wavy = Host.Add<TdtpWavyText>();
  wavy.SetFontHeight(9);
  wavy.SetText("Auf den Wellen der See");
  wavy.SetWaveX({40, 0, 3});
  wavy.DocMove(80, 110);
  auto& projective = Host.Add<TdtpProjectiveText>();
  projective.SetText("Fernweh");
  projective.DocMove(125, 90);
  // Moving corner 0 shifts the box by 5 to the left and 8 upwards, and the next call counts from
  // there. In the other order the same numbers would give another shape.
  projective.SetPoints(0, {-5, -8});
  projective.SetPoints(3, {48, 20});
  auto& system = Host.Add<TdtpMemoShape>();
  system.SetFontHeight(6);
  system.SetText("Place image here\r\nsecond line");
  system.SetAlignment(taCenter);
  system.DocMove(10, 40);
  TBitmap32 page = PaintPage(Host.Page, 180, 140);
  SaveShot(page, "texts");
  int dark = 0;
  // Green below 100 also counts the red title, whose green is 30.
  for (const quint32 pixel : page.Pixels()) dark += TColor32{pixel}.Green() < 100;
  EXPECT_GT(dark, 10000);
}

}  // namespace
