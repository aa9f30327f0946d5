#include "document/text/dtpLineEdit.h"

#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>

namespace {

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
  std::ranges::stable_sort(marks, std::greater(), &TMark::Index);
  for (const TMark& mark : marks) text.insert(mark.Index, mark.Sign);
  return text;
}

struct TKey {
  int Key;
  bool Shift = false;
};

TEST(LineEdit, Keys) {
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
  edit.ProcessKeyPress(Cut);
  EXPECT_EQ("", QGuiApplication::clipboard()->text());
}

TEST(LineEdit, SmallFacesAreReportedInsteadOfPasted) {
  TdtpLineEdit edit;
  QByteArray reported;
  edit.OnEditEmoticonsInClipboard = [&](const QByteArray& text) { reported = text; };
  QGuiApplication::clipboard()->setText(u"ok\U0001F600"_qs);
  edit.ProcessKeyPress(Paste);
  EXPECT_EQ(u"ok\U0001F600|"_qs, Shown(edit));
  EXPECT_TRUE(reported.isEmpty());
  QGuiApplication::clipboard()->setText(u"no\U0001F601"_qs);
  edit.ProcessKeyPress(Paste);
  EXPECT_EQ(u"ok\U0001F600|"_qs, Shown(edit));
  EXPECT_EQ(8, reported.size());
}

}  // namespace
