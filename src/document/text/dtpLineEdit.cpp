/*
 * Applies keys, typed characters and the clipboard to one text with its caret and selection.
 * ProcessKeyDown and ProcessKeyPress choose the change, then call CheckValidity to bring text,
 * caret and selection within limits, and Notify last, so that listeners see a consistent state.
 * InsertString, CutSelection and ExtendSelection do neither themselves. IsInside keeps deletions
 * and caret moves from splitting a line break or a surrogate pair.
 */
#include "document/text/dtpLineEdit.h"

#include "document/text/PageText.h"
#include "platform/text/Text.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLocale>

#include <algorithm>

namespace {

int Length(const QString& text) { return static_cast<int>(text.size()); }

/// Between the two halves of one character, or between the two characters of a line break.
bool IsInside(const QString& text, int index) {
  // Both ends of the text are proper places, and leaving here keeps the two reads below within it.
  if (index <= 0 || index >= text.size()) return false;
  const QChar before = text[index - 1], after = text[index];
  return (before.isHighSurrogate() && after.isLowSurrogate()) || (before == '\r' && after == '\n');
}

/// Shapes travel as text too, which nobody wants to read in a title.
bool HoldsShapes(const QString& text) {
  constexpr qsizetype heading = 100;
  return text.startsWith("<?xml") && text.first(std::min(text.size(), heading)).contains("<Selection>");
}

}  // namespace

void TdtpLineEdit::Notify() {
  if (OnChanged) OnChanged();
}

void TdtpLineEdit::SetText(const QString& text) {
  // The same text again leaves caret and selection alone, yet is still notified.
  if (FText != text) {
    FText = text;
    FCaretIndex = Length(text);
    FSelStart = FSelLength = 0;
  }
  Notify();
}

void TdtpLineEdit::SetCaretIndex(int index) {
  if (IsInside(FText, index)) ++index;
  if (FCaretIndex == index) return;
  FCaretIndex = index;
  Notify();
}

void TdtpLineEdit::SetMaxTextLength(int value) {
  if (FMaxTextLength == value) return;
  FMaxTextLength = value;
  CheckValidity();
  Notify();
}

void TdtpLineEdit::SelectAll() {
  FCaretIndex = FSelLength = Length(FText);
  FSelStart = 0;
  Notify();
}

void TdtpLineEdit::UnSelectAll() {
  if (FSelLength == 0) return;
  FSelStart = FSelLength = 0;
  Notify();
}

void TdtpLineEdit::Delete(int start, int length) {
  FText.remove(start, length);
  // The caret must end where the gap is, for InsertString puts its text there. The old FSelStart
  // may stay: without a length it selects nothing, and ExtendSelection sets it anew.
  FCaretIndex = start;
  FSelLength = 0;
}

QString TdtpLineEdit::CutSelection() {
  const QString cut = CopySelection();
  if (FSelLength > 0) Delete(FSelStart, FSelLength);
  return cut;
}

void TdtpLineEdit::InsertString(const QString& text) {
  const QString inserted = FCharCase == TCharCase::Upper   ? QLocale().toUpper(text)
                           : FCharCase == TCharCase::Lower ? QLocale().toLower(text)
                                                           : text;
  // Cutting comes first, as it moves the caret to where the selection began.
  CutSelection();
  FText.insert(FCaretIndex, inserted);
  // Counts the converted text, since a change of case can lengthen it: "ß" becomes "SS".
  FCaretIndex += Length(inserted);
}

void TdtpLineEdit::ExtendSelection(int caretIndex) {
  if (IsInside(FText, caretIndex)) ++caretIndex;
  const int delta = caretIndex - FCaretIndex;
  // A new selection starts at the caret. From there the end at which the caret stands moves and
  // the other stays.
  if (FSelLength == 0) FSelStart = FCaretIndex;
  if (FCaretIndex == FSelStart) {
    FSelStart += delta;
    FSelLength -= delta;
  } else if (FCaretIndex == FSelStart + FSelLength) {
    FSelLength += delta;
  }
  // The caret has crossed the fixed end. With 5 to 8 selected and the caret going from 8 to 4, the
  // length becomes -1, which turns into start 4 and length 1.
  if (FSelLength < 0) {
    FSelStart += FSelLength;
    FSelLength = -FSelLength;
  }
  FCaretIndex = caretIndex;
}

int TdtpLineEdit::MovedCaret(int key) const {
  int index = FCaretIndex;
  if (OnCaretPosition)
    index = OnCaretPosition(FCaretIndex, key);
  else if (key == ekHome)
    index = 0;
  else if (key == ekEnd)
    index = Length(FText);
  else
    index += key == ekLeft || key == ekUp ? -1 : 1;
  // Goes on in the direction of the move. In "a\r\nb", Left from 3 gives 2, inside the break, and
  // so 1; stepping forward would hold the caret at 3 for good.
  if (IsInside(FText, index)) index += index < FCaretIndex ? -1 : 1;
  return std::clamp(index, 0, Length(FText));
}

void TdtpLineEdit::ProcessKeyDown(int key, bool shift) {
  if (key == ekBack || key == ekDelete) {
    if (FSelLength > 0) {
      CutSelection();
    } else {
      int start = FCaretIndex, end = FCaretIndex;
      if (key == ekBack)
        start = std::max(start - 1, 0);
      else
        end = std::min(end + 1, Length(FText));
      // Widens the range to whole characters: Backspace behind "\r\n" removes both.
      if (IsInside(FText, start)) --start;
      if (IsInside(FText, end)) ++end;
      Delete(start, end - start);
    }
  } else if (key == ekReturn) {
    InsertString("\r\n");
  } else if (key >= ekEnd && key <= ekDown) {
    const int index = MovedCaret(key);
    if (shift) {
      ExtendSelection(index);
    } else {
      FSelLength = 0;
      FCaretIndex = index;
    }
  } else {
    return;
  }
  CheckValidity();
  Notify();
}

void TdtpLineEdit::ProcessKeyPress(QChar character) {
  constexpr char16_t all = 1, copy = 3, paste = 22, cut = 24, deleteKey = 127;
  if (character == all) return SelectAll();
  if (character == copy)
    QGuiApplication::clipboard()->setText(ToDisplayLines(CopySelection()));
  else if (character == cut)
    QGuiApplication::clipboard()->setText(ToDisplayLines(CutSelection()));
  else if (character == paste)
    Paste();
  else if (character.isHighSurrogate())
    return ReportEmoji(character);
  else if (character >= u' ' && character != deleteKey && !character.isLowSurrogate())
    InsertString(character);
  else
    return;
  CheckValidity();
  Notify();
}

void TdtpLineEdit::Paste() {
  const QString text = QGuiApplication::clipboard()->text();
  if (HoldsShapes(text)) return;
  if (HoldsEmoji(text)) return ReportEmoji(text);
  // Line breaks are brought into one form before ToSingleLine turns them into blanks.
  const QString pasted = FIsSingleLine ? ToSingleLine(ToPageText(text)) : ToPageText(text);
  // A clipboard that is empty, or holds only a picture, must not cost the selected words.
  if (!pasted.isEmpty()) InsertString(pasted);
}

void TdtpLineEdit::ReportEmoji(const QString& text) {
  // Hands over the UTF-16 units as raw bytes, two for each, so a text of 3 units gives 6 bytes.
  if (OnEditEmoticonsInClipboard)
    OnEditEmoticonsInClipboard({reinterpret_cast<const char*>(text.utf16()), text.size() * 2});
}

void TdtpLineEdit::CheckValidity() {
  // Cutting comes first, for the clamps go by the new length, and the start comes before the
  // selection's length, which depends on it. Cut to 10, a selection of 5 from 8 shrinks to 2.
  if (FMaxTextLength > 0) FText.truncate(FMaxTextLength);
  const int length = Length(FText);
  FCaretIndex = std::clamp(FCaretIndex, 0, length);
  FSelStart = std::clamp(FSelStart, 0, length);
  FSelLength = std::clamp(FSelLength, 0, length - FSelStart);
}
