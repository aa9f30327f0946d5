#pragma once

#include <QString>

#include <functional>

/// The keys that editing knows, with the codes of Windows.
enum TEditKey {
  ekCancel = 3,
  ekBack = 8,
  ekTab = 9,
  ekReturn = 13,
  ekEscape = 27,
  ekEnd = 35,
  ekHome = 36,
  ekLeft = 37,
  ekUp = 38,
  ekRight = 39,
  ekDown = 40,
  ekExecute = 43,
  ekDelete = 46,
  ekF2 = 113
};

enum class TCharCase { Normal, Upper, Lower };

/// The text, caret and selection of a text shape that is being edited. Turns keys into changes and tells of
/// each; layout, drawing and the way between lines are the shape's.
class TdtpLineEdit {
 public:
  const QString& Text() const { return FText; }
  void SetText(const QString& text);  ///< caret at the end, nothing selected
  int CaretIndex() const { return FCaretIndex; }
  void SetCaretIndex(int index);
  int SelStart() const { return FSelStart; }
  int SelLength() const { return FSelLength; }
  void SetMaxTextLength(int value);  ///< 0 is no limit
  void SetCharCase(TCharCase value) { FCharCase = value; }
  void SetSingleLine(bool value) { FIsSingleLine = value; }  ///< what is pasted has no line ends then

  void SelectAll();
  void UnSelectAll();
  QString CopySelection() const { return FText.mid(FSelStart, FSelLength); }
  QString CutSelection();
  /// In place of the selection.
  void InsertString(const QString& text);
  /// Moves the caret; the selection grows or shrinks with it.
  void ExtendSelection(int caretIndex);

  void ProcessKeyDown(int key, bool shift);
  void ProcessKeyPress(QChar character);

  std::function<void()> OnChanged;
  /// Where a key moves the caret, for texts of several lines.
  std::function<int(int caretIndex, int key)> OnCaretPosition;
  /// Called instead of pasting or typing a text that holds emoji, which no text of a page can show.
  std::function<void(const QByteArray& text)> OnEditEmoticonsInClipboard;

 private:
  void CheckValidity();
  void Notify();
  void Delete(int start, int length);
  void Paste();
  void ReportEmoji(const QString& text);
  int MovedCaret(int key) const;

  QString FText;
  int FCaretIndex = 0, FSelStart = 0, FSelLength = 0, FMaxTextLength = 0;
  TCharCase FCharCase = TCharCase::Normal;
  bool FIsSingleLine = false;
};
