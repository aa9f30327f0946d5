/*
 * Edits texts as a user does, with keys, typed characters and the mouse, and checks the text, the
 * caret, the selection and the areas to be repainted. TEditing puts one text into a test host,
 * opens its editing and turns caret indices into screen points. Editing begins with the whole text
 * selected, so what is typed first replaces it unless a click or a caret key came before.
 */
#include "document/text/dtpFontManager.h"
#include "document/text/dtpMemoShapes.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>

namespace {

template <class TText>
class TEditing {
 public:
  explicit TEditing(const QString& text, float width = 0) {
    Text.SetFontHeight(10);
    Text.SetWordWrap(width > 0);
    Text.SetDocBounds(10, 10, width, 20);
    Text.SetText(text);
    Host.Edited = &Text;
    Text.Edit();
  }
  void Type(const QString& characters) {
    for (const QChar character : characters) Text.KeyPress(character);
  }
  void Press(int key, bool shift = false) { Text.KeyDown(key, shift ? Qt::ShiftModifier : Qt::NoModifier); }
  // Aims 2 units below the top of the caret, so that the point falls into the line and not on its
  // border. caretIndex has to be one that CaretPositions knows, from 0 to the place behind the
  // last character.
  void Click(int caretIndex, bool isDrag = false) {
    const TFloatPoint place = Text.CaretPositions()[static_cast<size_t>(caretIndex)];
    const TShapeMouse mouse{.Left = true, .Pos = Text.ShapeToScreen({place.X, place.Y + 2}).toPoint()};
    isDrag ? Text.MouseMove(mouse) : Text.MouseDown(mouse);
  }

  TTestShapeHost Host;
  // Host has to be declared above it, as members are initialised in order of declaration and the
  // host creates the text.
  TText& Text = Host.Add<TText>();
};

TEST(TextEditing, EscapeRestoresAndReturnAccepts) {
  const struct {
    int key;
    const char* expected;
  } cases[] = {{ekEscape, "Title"}, {ekReturn, "New"}, {ekTab, "New"}, {ekF2, "New"}};
  for (const auto& c : cases) {
    TEditing<TdtpPolygonText> editing("Title");
    editing.Type("New");
    EXPECT_EQ("New", editing.Text.Text()) << "all was selected at first";
    editing.Press(c.key);
    EXPECT_FALSE(editing.Text.IsEditing());
    EXPECT_EQ(-1, editing.Text.CaretIndex());
    EXPECT_EQ(c.expected, editing.Text.Text());
  }
  TEditing<TdtpPolygonMemo> memo("a");
  // Puts the caret behind the "a"; while everything is still selected, the next input would
  // replace the letter.
  memo.Press(ekEnd);
  memo.Press(ekReturn);
  memo.Type("q+");  // whose numbers are those of keys that end the editing
  EXPECT_EQ("a\r\nq+", memo.Text.Text());
}

TEST(TextEditing, WordsPastedIntoASingleLineStayApart) {
  const auto pasted = [](auto editing) {
    QGuiApplication::clipboard()->setText("Urlaub am Meer\n2024");
    // Character 22 is what Ctrl+V yields as typed input.
    editing->Type(QChar(22));
    return editing->Text.Text();
  };
  EXPECT_EQ("Urlaub am Meer 2024", pasted(std::make_unique<TEditing<TdtpPolygonText>>("Title")));
  EXPECT_EQ("Urlaub am Meer\r\n2024", pasted(std::make_unique<TEditing<TdtpPolygonMemo>>("Title")));
}

TEST(TextEditing, TheCaretWalksAlongTheLines) {
  // Lines of 55 mm: "one two", "three", "", "four"
  const struct {
    const char* name;
    // Positions count characters, and a line break takes two. So the lines begin at 0, 8, 15 and
    // 17 and end at 7, 13, 15 and 21. The blank at 7 went with the wrap, yet the caret can stand
    // on either side of it; between the two characters of a line break it must not stop, hence 15
    // to 13.
    int caret, key, expected;
  } cases[] = {
      {"right over the blank that the break took", 7, ekRight, 8},
      {"left over a line break", 15, ekLeft, 13},
      {"end of the line", 1, ekEnd, 7},
      {"home of the second", 10, ekHome, 8},
      {"down to the nearest place", 1, ekDown, 9},
      {"up", 11, ekUp, 2},
      {"up from the first line", 2, ekUp, 2},
      {"down from the last", 18, ekDown, 18},
      {"to the empty line", 10, ekDown, 15},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TEditing<TdtpPolygonMemo> editing("one two three\r\n\r\nfour", 55);
    ASSERT_EQ(4u, editing.Text.Spans().size());
    editing.Click(c.caret);
    ASSERT_EQ(c.caret, editing.Text.CaretIndex());
    editing.Press(c.key);
    EXPECT_EQ(c.expected, editing.Text.CaretIndex());
  }
}

TEST(TextEditing, TheMouseSelects) {
  TEditing<TdtpPolygonMemo> editing("one two three\r\nfour", 55);
  editing.Click(10);
  editing.Click(17, true);  // the first move only ends "all selected"
  editing.Click(17, true);
  EXPECT_EQ(10, editing.Text.SelStart());
  EXPECT_EQ(7, editing.Text.SelLength());
  // The place of the first click, 10, remains the fixed end. Dragging back beyond it makes 2 the
  // start and 10 - 2 = 8 the length.
  editing.Click(2, true);
  EXPECT_EQ(2, editing.Text.SelStart());
  EXPECT_EQ(8, editing.Text.SelLength());
  TBitmap32 page = PaintPage(editing.Host.Page, 80, 60);
  SaveShot(page, "text-selection");
  editing.Text.MouseDown({.Left = true, .Pos = {0, 0}});
  EXPECT_FALSE(editing.Text.IsEditing()) << "a click outside ends the editing";
}

TEST(TextEditing, AClickIntoAMirroredTextMeetsTheLetterThatIsSeenThere) {
  TEditing<TdtpPolygonMemo> editing("mirror");
  editing.Text.SetMirrored(true);
  const TFloatPoint place = editing.Text.CaretPositions()[2];
  // Caret positions are those of the text before mirroring, so the letter is seen at the width
  // less X.
  const QPointF seen = editing.Text.ShapeToScreen({editing.Text.DocWidth() - place.X, place.Y + 2});
  editing.Text.MouseDown({.Left = true, .Pos = seen.toPoint()});
  EXPECT_EQ(2, editing.Text.CaretIndex());
}

TEST(TextEditing, TheCaretStaysAtTheEndOfItsLineWhenABlankNoLongerFits) {
  TEditing<TdtpPolygonMemo> editing("one two", 40);
  editing.Click(7);
  const TFloatPoint end = editing.Text.CaretPositions()[7];
  editing.Type("    ");
  ASSERT_EQ(11, editing.Text.CaretIndex());
  EXPECT_EQ(end, editing.Text.CaretPositions()[11]);
  // Shows which line the caret belongs to: position 0 means that the four blanks did not open a
  // second one.
  editing.Press(ekHome);
  EXPECT_EQ(0, editing.Text.CaretIndex());
}

TEST(TextEditing, ATypedLetterRedrawsItsLineOnly) {
  TEditing<TdtpPolygonMemo> editing("one two three four five six seven", 55);
  editing.Click(9);
  // Drops what the opening and the click asked for, so that the lists hold the effect of the one
  // letter.
  editing.Host.Parts.clear();
  editing.Host.Invalidated.clear();
  editing.Type("i");
  ASSERT_EQ(1u, editing.Host.Parts.size());
  const TdtpTextSpan& line = editing.Text.Spans()[1];
  const float reach = 2.5F;  // of slanted letters, on all sides
  EXPECT_FLOAT_EQ(line.Top - reach, editing.Host.Parts[0].Top);
  EXPECT_FLOAT_EQ(-reach, editing.Host.Parts[0].Left);
  EXPECT_NEAR(line.Height + 2 * reach, editing.Host.Parts[0].Height(), 1e-4);
  EXPECT_TRUE(editing.Host.Invalidated.empty());
}

TEST(TextEditing, OnlyTheScreenShowsWhatIsSelected) {
  TEditing<TdtpPolygonMemo> editing("Title");
  const auto picture = [&](TDeviceType device) {
    const TBitmap32 shown = editing.Text.ExportToBitmap(200, 60, TStretchFilter::Linear, device);
    return std::vector(shown.Pixels().begin(), shown.Pixels().end());
  };
  const auto selectedOnScreen = picture(TDeviceType::dtScreen), selected = picture(TDeviceType::dtPrinter);
  editing.Text.DoEditClose(true);
  const auto closed = picture(TDeviceType::dtPrinter);
  EXPECT_NE(selectedOnScreen, closed);
  EXPECT_EQ(selected, closed);
}

TEST(TextEditing, TheDottedFrameIsWipedAwayInAViewThatIsZoomedIn) {
  class TZoomed : public TTestShapeHost {
   public:
    float ScreenDpm() const override { return 30; }
    void InvalidateShape(TdtpShape& shape) override { Repainted |= shape.GetInvalidationRect(); }
    QRect Repainted;
  } host;
  auto& text = host.Add<TdtpPolygonText>();
  text.SetText("Title");
  text.Edit();
  host.Repainted = {};
  text.DoEditClose(true);
  // The point lies one unit outside the text's own box, so the area repainted on closing has to
  // reach beyond that box.
  EXPECT_TRUE(host.Repainted.contains(RoundPoint(text.ShapeToScreen({-1, -1}))));
}

}  // namespace
