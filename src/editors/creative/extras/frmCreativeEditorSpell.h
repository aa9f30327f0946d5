#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "operations/shapes/EditorDialogs.h"

class QPlainTextEdit;
class TSpellChecker;

/// A text with its known words in green and the others in red, to be corrected by hand or word by word.
class TfrmCreativeEditorSpell : public TEditorDialog, public ISpellCheckWindow {
  Q_OBJECT
 public:
  TfrmCreativeEditorSpell(QWidget* owner, TSpellChecker& checker);

  std::optional<QString> Correct(const QString& text) override;

  QPlainTextEdit* edtSpell;
  QLabel* lblHint;
  QPushButton *btnCheck, *btnAbort, *btnSave;

 protected:
  bool CanClose() override;

 private:
  void btnCheckClick();

  TSpellChecker& FChecker;
  QString FGiven;
  bool FIsClosedSaving = false;
};
