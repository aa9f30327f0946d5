/*
 * Drives TdtpLineEdit as a user would, with key presses, caret moves and the system clipboard, and
 * compares text, caret and selection. Shown folds these three into one string, so a single
 * comparison covers them. ProcessKeyDown takes the moving and deleting keys, ProcessKeyPress the
 * typed characters and the clipboard commands. Indexes count UTF-16 units, so a line break and an
 * emoji are two wide each.
 */
#include "document/text/dtpLineEdit.h"

#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>

namespace {

// The control characters that Ctrl with C, V and X produce, by their places in the alphabet.
constexpr char16_t Copy = 3, Paste = 22, Cut = 24;

/// "ab[cd|]ef": the caret stands at the bar, brackets hold the selection.
QString Shown(const TdtpLineEdit& edit) {
  QString text = edit.Text();
  struct TMark {
    int Index;
    const char* Sign;
  };
  std::vector<TMark> marks{{edit.CaretIndex(), "|"}};
  if (edit.SelLength() > 0) {
    marks.push_back({edit.SelStart() + edit.SelLength(), "]"});
    marks.push_back({edit.SelStart(), "["});
  }
  // Marks go in from the back, so that none shifts the index of the next. At equal indexes the one
  // inserted later lands further left, hence the stable sort: with caret 4 and selection 2 to 4,
  // "abcd" becomes "abcd|", "abcd]|" and then "ab[cd]|".
  std::ranges::stable_sort(marks, std::greater(), &TMark::Index);
  for (const TMark& mark : marks) text.insert(mark.Index, mark.Sign);
  return text;
}

struct TKey {
  int Key;
  bool Shift = false;
};

TEST(LineEdit, Keys) {
  // Caret 3 in "a\r\nb" stands behind both halves of the break, and one backspace must take both.
  // In the case where the selection is dropped, Home moves the caret to 0 and Right then steps to
  // 1, not to the selection's end.
  const struct {
    const char* name;
    QString text;
    int caret;
    std::vector<TKey> keys;
    QString expected;
  } cases[] = {
      {"backspace", "abc", 2, {{ekBack}}, "a|c"},
      {"backspace at the start", "abc", 0, {{ekBack}}, "|abc"},
      {"backspace behind a line break", "a\r\nb", 3, {{ekBack}}, "a|b"},
      {"delete before a line break", "a\r\nb", 1, {{ekDelete}}, "a|b"},
      {"delete at the end", "abc", 3, {{ekDelete}}, "abc|"},
      {"backspace behind a character of two halves", u"a\U0001F600b"_qs, 3, {{ekBack}}, "a|b"},
      {"delete before such a one", u"a\U0001F600b"_qs, 1, {{ekDelete}}, "a|b"},
      {"the caret never stops inside one", u"a\U0001F600b"_qs, 1, {{ekRight}, {ekBack}}, "a|b"},
      {"return", "ab", 1, {{ekReturn}}, "a\r\n|b"},
      {"shift grows the selection", "abcdef", 5, {{ekLeft, true}, {ekLeft, true}}, "abc[|de]f"},
      {"and shrinks it", "abcdef", 5, {{ekLeft, true}, {ekLeft, true}, {ekRight, true}}, "abcd[|e]f"},
      {"and turns it round", "abcd", 2, {{ekLeft, true}, {ekRight, true}, {ekRight, true}}, "ab[c]|d"},
      {"to the end", "abcd", 2, {{ekEnd, true}}, "ab[cd]|"},
      {"without shift it is dropped", "abcd", 2, {{ekHome, true}, {ekRight}}, "a|bcd"},
      {"delete takes the selection", "abcd", 2, {{ekEnd, true}, {ekDelete}}, "ab|"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TdtpLineEdit edit;
    edit.SetText(c.text);
    edit.SetCaretIndex(c.caret);
    for (const TKey key : c.keys) edit.ProcessKeyDown(key.Key, key.Shift);
    EXPECT_EQ(c.expected, Shown(edit));
  }
}

TEST(LineEdit, AClickNeverSplitsACharacter) {
  TdtpLineEdit edit;
  edit.SetText(u"a\U0001F600b"_qs);
  // Index 2 lies between the halves of the emoji, so the caret moves on to 3 and the x lands
  // behind it. Extending to 2 below is corrected in the same way.
  edit.SetCaretIndex(2);
  edit.ProcessKeyPress('x');
  EXPECT_EQ(u"a\U0001F600x|b"_qs, Shown(edit));
  edit.ExtendSelection(2);
  EXPECT_EQ(u"a\U0001F600[|x]b"_qs, Shown(edit));
}

TEST(LineEdit, TypingReplacesTheSelection) {
  TdtpLineEdit edit;
  int changes = 0;
  edit.SetText("old");
  // Set after SetText, so that filling in "old" stays out of the count.
  edit.OnChanged = [&] { ++changes; };
  edit.SetCharCase(TCharCase::Upper);
  edit.SelectAll();
  edit.ProcessKeyPress(u'ä');
  edit.ProcessKeyPress(QChar(127));  // the delete key, which has done its work already
  edit.ProcessKeyPress(u'b');
  EXPECT_EQ(u"ÄB|"_qs, Shown(edit));
  EXPECT_EQ(3, changes);
}

TEST(LineEdit, Clipboard) {
  TdtpLineEdit edit;
  edit.SetText("one two");
  edit.SetCaretIndex(3);
  edit.ProcessKeyDown(ekHome, true);
  edit.ProcessKeyPress(Copy);
  EXPECT_EQ("one", QGuiApplication::clipboard()->text());
  edit.ProcessKeyPress(Cut);
  EXPECT_EQ("| two", Shown(edit)) << "the caret stood at the selection's start and stays there";
  QGuiApplication::clipboard()->setText("x\ny");
  edit.ProcessKeyPress(Paste);
  EXPECT_EQ("x\r\ny| two", Shown(edit));
  edit.SetMaxTextLength(5);
  edit.SetText("");
  QGuiApplication::clipboard()->setText("abcdefgh");
  edit.ProcessKeyPress(Paste);
  EXPECT_EQ("abcde|", Shown(edit));
  // Nothing is selected now, and cutting leaves an empty text on the clipboard.
  edit.ProcessKeyPress(Cut);
  EXPECT_EQ("", QGuiApplication::clipboard()->text());
}

TEST(LineEdit, EmojiAreReportedInsteadOfPastedOrTyped) {
  TdtpLineEdit edit;
  int reports = 0;
  edit.OnEditEmoticonsInClipboard = [&](const QByteArray&) { ++reports; };
  const QString emoji[] = {u"ok \U0001F600"_qs, u"\U0001F601"_qs, u"\U0001F44D!"_qs,
                           u"\U0001F1E9\U0001F1EA"_qs};
  for (const QString& text : emoji) {
    QGuiApplication::clipboard()->setText(text);
    edit.ProcessKeyPress(Paste);
  }
  EXPECT_EQ(4, reports);
  // A typed emoji arrives as two key presses, one for each half, yet must give a single report and
  // leave no half in the text.
  for (const QChar half : u"\U0001F600"_qs) edit.ProcessKeyPress(half);
  EXPECT_EQ(5, reports);
  EXPECT_EQ("|", Shown(edit));
}

TEST(LineEdit, AClipboardWithoutTextLeavesTheSelectedWords) {
  QImage picture(1, 1, QImage::Format_RGB32);
  picture.fill(Qt::red);
  // No clipboard text, a picture, and text of which nothing remains once soft hyphen and
  // zero-width space are dropped. The selection may therefore go only when there is something to
  // put in its place.
  const std::function<void()> fillers[] = {
      [] { QGuiApplication::clipboard()->clear(); },
      [&] { QGuiApplication::clipboard()->setImage(picture); },
      [] { QGuiApplication::clipboard()->setText(u"\u00AD\u200B"_qs); },
  };
  for (const auto& fill : fillers) {
    TdtpLineEdit edit;
    edit.SetText("our holidays");
    edit.SelectAll();
    fill();
    edit.ProcessKeyPress(Paste);
    EXPECT_EQ("our holidays", edit.Text());
    EXPECT_EQ("our holidays", edit.CopySelection());
  }
}

TEST(LineEdit, WhatIsPastedKeepsItsWordsAndLinesApart) {
  // Tabs become spaces, and each kind of line separator becomes one "\r\n", with "\r\n" itself not
  // doubled. Invisible characters vanish and combining accents join their letters, while no-break
  // space, dash and quotes stay as they are.
  const struct {
    const char16_t *pasted, *expected;
  } cases[] = {
      {u"Hans\tMeier", u"Hans Meier"},
      {u"a\u2028b\u2029c\u0085d\ve\ff\ng\r\nh", u"a\r\nb\r\nc\r\nd\r\ne\r\nf\r\ng\r\nh"},
      {u"Donau\u00ADdampfer", u"Donaudampfer"},
      {u"Gru\u0308\u00DFe vom Cafe\u0301", u"Gr\u00FC\u00DFe vom Caf\u00E9"},
      {u"\u2B50\uFE0F \u200Bein Stern\uFEFF", u"\u2B50 ein Stern"},
      {u"20\u00A0\u20AC \u2013 \u201EGro\u00DF\u201C", u"20\u00A0\u20AC \u2013 \u201EGro\u00DF\u201C"},
  };
  for (const auto& c : cases) {
    TdtpLineEdit edit;
    QGuiApplication::clipboard()->setText(QString::fromUtf16(c.pasted));
    edit.ProcessKeyPress(Paste);
    EXPECT_EQ(QString::fromUtf16(c.expected), edit.Text());
  }
}

}  // namespace
