/*
 * Builds the form in which a drive is chosen and the burning begun, and locks its controls during
 * a run. SetBurningDevices gives the drives the ids "1", "2" and so on, which the caller turns
 * back into the device number for the burner. It ends with SetBurning(false), which enables the
 * burn button if a drive is chosen. The constructor passes an empty list through the same path, so
 * the form begins without drives.
 */
#include "ordering/disc/frmCDBurning.h"

#include "basket/customer/FormControls.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

TfrmCDBurning::TfrmCDBurning(QWidget* owner)
    : TTransferForm(owner),
      cbbRecorder(NewControl<TChoiceBox>("cbbRecorder")),
      btnBurn(FormControls::NewButton("btnBurn", "Brennen", "BUTTONPREF")),
      btnCancel(FormControls::NewButton("btnCancel", "Abbrechen")) {
  setObjectName("frmCDBurning");
  for (QPushButton* button : {btnBurn, btnCancel}) {
    // An auto-default button in a dialog is pressed by Enter when it has the focus.
    button->setAutoDefault(false);
    button->setMinimumWidth(140);
  }
  cbbRecorder->setMinimumWidth(300);
  auto* panel = WithSkin("FOOTER", NewControl<TPanel>("pnlBurning"));
  // The panel can take the focus and stands in for the form, so setFocus() in SetBurning puts it
  // on neither button.
  panel->setFocusPolicy(Qt::ClickFocus);
  setFocusProxy(panel);

  auto* recorder = new QHBoxLayout;
  recorder->setSpacing(12);
  recorder->addWidget(FormControls::NewLabel("lblRecorder", "CD/DVD Brenner:"));
  recorder->addWidget(cbbRecorder);
  recorder->addWidget(btnBurn);
  recorder->addStretch();
  auto* grid = new QGridLayout(panel);
  grid->setContentsMargins(32, 20, 32, 24);
  grid->setHorizontalSpacing(24);
  grid->setColumnStretch(1, 1);
  // Neither button stands where "Kaufen" was: its second click must do nothing here.
  grid->addWidget(btnCancel, 2, 0, 2, 1, Qt::AlignBottom);
  // The picture spans the four rows of hint, drive choice, status and progress bar.
  grid->addWidget(NewControl<TPicture>("imgDisc"), 0, 2, 4, 1, Qt::AlignVCenter);
  grid->addWidget(
      FormControls::NewLabel("lblRecorderHint",
                             "Bitte wählen Sie Ihr CD/DVD-Laufwerk und klicken Sie auf \"Brennen\".",
                             "DIALOGSTRONG"),
      0, 1);
  grid->addLayout(recorder, 1, 1);
  grid->addLayout(NewStatusRow(), 2, 1);
  grid->addWidget(pgbProgress, 3, 1);
  layout()->addWidget(panel);
  SetBurningDevices({});
}

void TfrmCDBurning::SetBurningDevices(const QStringList& deviceNames) {
  cbbRecorder->clear();
  // The id is taken before the line is added: with two lines present, the next one gets "3".
  for (const QString& name : deviceNames)
    cbbRecorder->AddLine(name, QString::number(cbbRecorder->count() + 1));
  cbbRecorder->Choose("1");
  SetBurning(false);
}

void TfrmCDBurning::SetBurning(bool isBurning) {
  // The focus would go on to "Abbrechen", and a second blank would stop the run.
  setFocus();
  // "Abbrechen" is left out on purpose, as it must stay usable during a run.
  const bool canBegin = !isBurning && cbbRecorder->HasChoice();
  btnBurn->setEnabled(canBegin);
  cbbRecorder->setEnabled(canBegin);
}
