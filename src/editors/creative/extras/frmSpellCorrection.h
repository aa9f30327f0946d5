#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/extras/SpellCorrection.h"

class QLineEdit;
class QListWidget;
class QTextEdit;

/// Shows one unknown word after the other with what it might mean. It ends with mrOk when none is left.
class TfrmSpellCorrection : public TEditorDialog {
  Q_OBJECT
 public:
  TfrmSpellCorrection(QWidget* owner, TSpellChecker& checker, const QString& text);

  /// With what has been corrected so far, however the window was left.
  QString Text() const { return FCorrection.Text(); }

  QTextEdit* memText;
  QLineEdit* edtWord;
  QListWidget* lstSuggestions;
  QPushButton *btnChange, *btnChangeAll, *btnIgnore, *btnIgnoreAll, *btnAdd, *btnPrevious, *btnNext;

 protected:
  void BeforeShow() override;

 private:
  QPushButton* NewAction(QLayout& place, const QString& name, const QString& caption, const QString& hint,
                         const std::function<void()>& work);
  void ShowFault();
  void AddWord();

  TSpellChecker& FChecker;
  TSpellCorrection FCorrection;
};

/// The colour in which a word of a checked text is shown.
QColor SpellingColor(bool isValid);
