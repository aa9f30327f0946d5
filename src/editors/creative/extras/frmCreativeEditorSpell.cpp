#include "editors/creative/extras/frmCreativeEditorSpell.h"

#include "editors/creative/extras/frmSpellCorrection.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QSyntaxHighlighter>

namespace {

/// Checks each line whenever it changes.
class TSpellingMarks : public QSyntaxHighlighter {
 public:
  TSpellingMarks(QTextDocument& text, const TSpellChecker& checker)
      : QSyntaxHighlighter(&text), FChecker(checker) {}

 protected:
  void highlightBlock(const QString& line) override {
    for (const TSpellCheckHighlight& word : FChecker.Check(line)) {
      QTextCharFormat format;
      format.setForeground(SpellingColor(word.IsValid));
      // Not everybody can tell red from green.
      if (!word.IsValid) format.setUnderlineStyle(QTextCharFormat::WaveUnderline);
      setFormat(word.Start, word.Length, format);
    }
  }

 private:
  const TSpellChecker& FChecker;
};

}  // namespace

TfrmCreativeEditorSpell::TfrmCreativeEditorSpell(QWidget* owner, TSpellChecker& checker)
    : TEditorDialog(owner, "frmCreativeEditorSpell", _("Rechtschreibung")),
      edtSpell(NewControl<QPlainTextEdit>("edtSpell")),
      lblHint(NewLabel(
          "lblHint",
          checker.HasDictionary()
              ? _("Rote Wörter stehen nicht im Wörterbuch. „Überprüfen“ macht Ihnen Vorschläge.")
              : _("Die Rechtschreibung kann nicht geprüft werden, weil kein Wörterbuch installiert ist."),
          checker.HasDictionary() ? "DIALOGNOTE" : "DIALOGWARNING")),
      btnCheck(AddButton("btnCheck", _("Überprüfen"), mrNone)),
      btnAbort(AddButton("btnAbort", _("Abbrechen"), mrNo)),
      btnSave(AddMainButton("btnSave", _("Speichern"), mrYes)),
      FChecker(checker) {
  setMinimumSize(440, 260);
  resize(580, 360);
  Footer->removeWidget(btnCheck);
  Footer->insertWidget(0, btnCheck);
  SetSkinSection(*edtSpell, "SPELLING");
  edtSpell->setTabChangesFocus(true);
  new TSpellingMarks(*edtSpell->document(), checker);
  Body->addWidget(lblHint);
  Body->addWidget(edtSpell, 1);
  btnCheck->setEnabled(checker.HasDictionary());
  connect(btnCheck, &QPushButton::clicked, this, [this] { btnCheckClick(); });
}

std::optional<QString> TfrmCreativeEditorSpell::Correct(const QString& text) {
  edtSpell->setPlainText(text);
  edtSpell->setFocus();
  FGiven = edtSpell->toPlainText();
  FIsClosedSaving = false;
  if (ShowModal() != mrYes && !FIsClosedSaving) return {};
  return edtSpell->toPlainText();
}

bool TfrmCreativeEditorSpell::CanClose() {
  const bool isDecided = ModalResult() == mrYes || ModalResult() == mrNo;
  if (isDecided || edtSpell->toPlainText() == FGiven) return true;
  // Who has just read that the check is finished does not mean to lose his corrections, nor who presses Esc
  // once more.
  const TConfirmationType answer =
      MainApp.GetUIServices()->GetUserConfirmation(_("Möchten Sie die Änderungen speichern?"));
  FIsClosedSaving = answer == ctYes;
  return answer != ctAbort;
}

void TfrmCreativeEditorSpell::btnCheckClick() {
  TfrmSpellCorrection dialog(this, FChecker, edtSpell->toPlainText());
  const bool isThrough = dialog.ShowModal() == mrOk;
  edtSpell->setPlainText(dialog.Text());
  if (!isThrough) return;
  btnSave->setFocus();  // or Enter would begin the check again
  MainApp.GetUIServices()->ShowInfoMessage(_("Die Rechtschreibprüfung ist abgeschlossen."));
}
