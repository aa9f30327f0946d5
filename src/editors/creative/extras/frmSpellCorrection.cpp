#include "editors/creative/extras/frmSpellCorrection.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/SafeFile.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QRegularExpressionValidator>
#include <QTextEdit>

namespace {

class TfrmSpellNewWord : public TEditorDialog {
 public:
  TfrmSpellNewWord(QWidget* owner, const QString& word)
      : TEditorDialog(owner, "frmSpellNewWord", _("Neues Wort hinzufügen")),
        edtWord(NewControl<QLineEdit>("edtWord", word)) {
    setFixedWidth(360);
    edtWord->setValidator(new QRegularExpressionValidator(QRegularExpression(R"(\S+)"), edtWord));
    edtWord->setFocus();
    Body->setSpacing(6);
    Body->addWidget(NewLabel("lblWord", _("Wort")));
    Body->addWidget(edtWord);
    AddButton("btnAbort", _("Abbrechen"), mrAbort);
    QPushButton* btnOk = AddMainButton("btnOk", _("OK"), mrOk);
    connect(edtWord, &QLineEdit::textChanged, btnOk,
            [btnOk](const QString& text) { btnOk->setEnabled(!text.isEmpty()); });
  }

  QLineEdit* edtWord;
};

}  // namespace

QColor SpellingColor(bool isValid) { return isValid ? QColor(0, 112, 60) : QColor(200, 20, 20); }

TfrmSpellCorrection::TfrmSpellCorrection(QWidget* owner, TSpellChecker& checker, const QString& text)
    : TEditorDialog(owner, "frmSpellCorrection", _("Rechtschreibprüfung")),
      memText(NewControl<QTextEdit>("memText")),
      edtWord(NewControl<QLineEdit>("edtWord")),
      lstSuggestions(NewControl<QListWidget>("lstSuggestions")),
      FChecker(checker),
      FCorrection(checker, text) {
  setFixedWidth(520);
  memText->setReadOnly(true);
  memText->setFocusPolicy(Qt::NoFocus);
  memText->setFixedHeight(96);
  lstSuggestions->setFixedHeight(164);
  auto* columns = new QHBoxLayout;
  auto *choice = new QVBoxLayout, *actions = new QVBoxLayout;
  Body->addWidget(memText);
  Body->addLayout(columns);
  columns->addLayout(choice, 1);
  columns->addLayout(actions);
  choice->setSpacing(8);
  choice->addWidget(edtWord);
  choice->addWidget(lstSuggestions);
  actions->setSpacing(6);
  btnChange =
      NewAction(*actions, "btnChange", "&Ändern", "Ändern Sie die Rechtschreibung des aktuellen Worts",
                [this] { FCorrection.Change(edtWord->text(), false); });
  btnChangeAll =
      NewAction(*actions, "btnChangeAll", "&Alle ändern", "Ändern Sie die Rechtschreibung aller Wörter",
                [this] { FCorrection.Change(edtWord->text(), true); });
  btnIgnore =
      NewAction(*actions, "btnIgnore", "&Ignorieren", "Ignorieren aktuellen Rechtschreibprüfung Fehler",
                [this] { FCorrection.Ignore(false); });
  btnIgnoreAll =
      NewAction(*actions, "btnIgnoreAll", "Alle i&gnorieren",
                "Ignorieren Sie alle Rechtschreibprüfung Fehler", [this] { FCorrection.Ignore(true); });
  btnAdd = NewAction(*actions, "btnAdd", "&Hinzufügen", "Neues Wort hinzufügen zu Wortliste",
                     [this] { AddWord(); });
  SetSkinSection(*btnChange, "BUTTONPREF");
  btnChange->setDefault(true);

  auto* steps = new QHBoxLayout;
  Footer->insertLayout(0, steps);
  btnPrevious = NewAction(*steps, "btnPrevious", "&Vorherige", "Zum vorherigen Rechtschreibprüfung Fehler",
                          [this] { FCorrection.Previous(); });
  btnNext = NewAction(*steps, "btnNext", "&Nächste", "Zum nächsten Rechtschreibprüfung Fehler",
                      [this] { FCorrection.Next(); });
  AddButton("btnClose", _("Schließen"), mrCancel);

  connect(lstSuggestions, &QListWidget::currentTextChanged, edtWord, &QLineEdit::setText);
  connect(lstSuggestions, &QListWidget::itemDoubleClicked, btnChange, &QPushButton::click,
          Qt::QueuedConnection);
}

QPushButton* TfrmSpellCorrection::NewAction(QLayout& place, const QString& name, const QString& caption,
                                            const QString& hint, const std::function<void()>& work) {
  auto* button = NewControl<QPushButton>(name, _(caption));
  button->setToolTip(_(hint));
  place.addWidget(button);
  connect(button, &QPushButton::clicked, this, [this, work] {
    if (!FCorrection.IsDone()) work();
    ShowFault();
  });
  return button;
}

void TfrmSpellCorrection::BeforeShow() {
  TEditorDialog::BeforeShow();
  ShowFault();
}

void TfrmSpellCorrection::ShowFault() {
  if (FCorrection.IsDone()) return SetModalResult(mrOk);
  memText->setPlainText(FCorrection.Text());
  QTextEdit::ExtraSelection mark{memText->textCursor(), {}};
  mark.cursor.setPosition(FCorrection.Fault().Start);
  memText->setTextCursor(mark.cursor);
  mark.cursor.setPosition(FCorrection.Fault().Start + FCorrection.Fault().Length, QTextCursor::KeepAnchor);
  mark.format.setForeground(Qt::white);
  mark.format.setBackground(SpellingColor(false));
  memText->setExtraSelections({mark});

  lstSuggestions->clear();
  edtWord->setText(FCorrection.Word());
  lstSuggestions->addItems(FChecker.Suggestions(FCorrection.Word()));
  lstSuggestions->setCurrentRow(0);
  edtWord->selectAll();
  edtWord->setFocus();
  btnPrevious->setEnabled(FCorrection.HasPrevious());
  btnNext->setEnabled(FCorrection.HasNext());
}

void TfrmSpellCorrection::AddWord() {
  TfrmSpellNewWord question(this, FCorrection.Word());
  if (question.ShowModal() != mrOk) return;
  const QString word = question.edtWord->text();
  try {
    FChecker.Add(word);
  } catch (const EFileError& error) {
    LogExceptAction("TfrmSpellCorrection", "AddWord", error, eaRemoved, {}, llWarn);
    MainApp.GetUIServices()->ShowWarningMessage(_("Das Wort konnte nicht im Wörterbuch gespeichert werden."));
  }
  FCorrection.Change(word, true);
}
