/*
 * Shows progress with an optional way to stop, in two modes. With OnCallback set, the window is
 * shown modally and starts the job itself; without it, a TPleaseWaitProgress scope shows the
 * window while the caller's own code works. Stopping is a request: the button or the close box
 * sets Err, and the job has to look at it. Scopes share one window through frmPleaseWaitProgress,
 * and the outermost releases it.
 */
#include "shell/dialogs/PleaseWaitProgress.h"

#include "platform/application/Messages.h"
#include "shell/dialogs/HintLabel.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

#include <algorithm>

QPointer<TfrmPleaseWaitProgress> frmPleaseWaitProgress;

TfrmPleaseWaitProgress::TfrmPleaseWaitProgress(QWidget* owner)
    : TWaitForm(owner),
      lblPleaseWait(new QLabel(this)),
      lblPosition(new QLabel(this)),
      lblHint(new THintLabel(2, this)),
      pgbPleaseWait(new QProgressBar(this)),
      btnAbort(new QPushButton(_("Abbrechen"), this)) {
  setObjectName("frmPleaseWaitProgress");
  setWindowTitle(_(" Bitte warten..."));
  // Brings back the close box that TWaitForm leaves out; closeEvent decides what it does.
  setWindowFlag(Qt::WindowCloseButtonHint);
  setFixedWidth(460);
  lblPleaseWait->setObjectName("lblPleaseWait");
  lblPleaseWait->setWordWrap(true);
  lblPosition->setObjectName("lblPosition");
  lblPosition->setAlignment(Qt::AlignRight);
  lblHint->setObjectName("lblHint");
  pgbPleaseWait->setObjectName("pgbPleaseWait");
  pgbPleaseWait->setValue(0);
  btnAbort->setObjectName("btnAbort");
  // A key that is still held down must not stop the job.
  setFocusPolicy(Qt::StrongFocus);
  setFocus();

  auto* last = new QHBoxLayout;
  last->addWidget(lblHint, 1);
  last->addWidget(btnAbort);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(28, 24, 28, 24);
  rows->setSpacing(10);
  rows->addWidget(lblPleaseWait);
  rows->addWidget(pgbPleaseWait);
  rows->addWidget(lblPosition);
  rows->addLayout(last);
  connect(btnAbort, &QPushButton::clicked, this, [this] {
    Err = true;
    // While the job runs, a click only leaves its mark in Err. If the job has returned and the
    // window is still open, the click closes it.
    if (OnCallback && !FIsRunning) SetModalResult(mrCancel);
  });
}

void TfrmPleaseWaitProgress::SetMax(int value) {
  // Read before the maximum changes, because a bar whose value falls outside the new range resets
  // itself. At 80 of 100, SetMax(50) ends at 50 of 50.
  const int position = GetPosition();
  FMax = std::max(value, 0);
  pgbPleaseWait->setMaximum(std::max(FMax, 1));  // without a range the bar would run to and fro
  SetPosition(position);
}

int TfrmPleaseWaitProgress::GetPosition() const { return pgbPleaseWait->value(); }

// Clamped to FMax and not to the bar's own maximum: with FMax 0 the bar runs to 1 but stays empty.
void TfrmPleaseWaitProgress::SetPosition(int value) { pgbPleaseWait->setValue(std::clamp(value, 0, FMax)); }

void TfrmPleaseWaitProgress::BeforeShow() {
  LoadDesign(*this);
  if (!OnCallback) return;
  // The job begins once the window can be seen.
  PostTo(*this, [this] { RunCallback(); });
}

void TfrmPleaseWaitProgress::RunCallback() {
  // Set before PaintAtOnce handles events, so that closing already counts as a request to stop and
  // does not end the window under the job.
  const TBusyFlag running(FIsRunning);
  PaintAtOnce();
  OnCallback(*this);
}

void TfrmPleaseWaitProgress::closeEvent(QCloseEvent* event) {
  // With a callback that is not running there is nothing to protect, and the window closes
  // normally.
  if (OnCallback && !FIsRunning) {
    TForm::closeEvent(event);
    return;
  }
  event->ignore();
  // Without a visible button the job cannot be stopped, so the close box has no effect.
  if (btnAbort->isVisible()) Err = true;
}

// An inner scope takes over the outer window and overwrites its text, maximum and position; they
// are not restored when it ends.
TPleaseWaitProgress::TPleaseWaitProgress(QWidget* owner, const QString& text, int maximum, bool canAbort)
    : FIsOutermost(!frmPleaseWaitProgress) {
  if (FIsOutermost) frmPleaseWaitProgress = new TfrmPleaseWaitProgress(owner);
  auto& form = *frmPleaseWaitProgress;
  form.lblPleaseWait->setText(text);
  form.SetMax(maximum);
  form.SetPosition(0);
  // An inner scope that cannot be stopped changes nothing more, so a button offered by the outer
  // one stays.
  if (!FIsOutermost && !canAbort) return;
  for (auto* part : std::initializer_list<QWidget*>{form.lblPosition, form.lblHint, form.btnAbort})
    part->setVisible(canAbort);
  if (canAbort) {
    form.Err = false;
    form.hide();  // only a hidden window can become modal
    form.setWindowModality(Qt::ApplicationModal);
    form.setWindowFlag(Qt::WindowStaysOnTopHint);
    form.setEnabled(true);  // a disabled owner would disable its window too
  }
  try {
    form.ShowForm();
    form.PaintAtOnce();
  } catch (...) {
    // The destructor does not run after a throwing constructor, so the window is released here.
    // That holds for an inner scope too; the outer one then finds the pointer empty and does
    // nothing.
    ReleaseWindow(form);
    frmPleaseWaitProgress = nullptr;
    throw;
  }
}

TPleaseWaitProgress::~TPleaseWaitProgress() {
  if (!FIsOutermost || !frmPleaseWaitProgress) return;
  ReleaseWindow(*frmPleaseWaitProgress);
  frmPleaseWaitProgress = nullptr;
}

void TPleaseWaitProgress::SetMax(int maximum) {
  if (frmPleaseWaitProgress) frmPleaseWaitProgress->SetMax(maximum);
}

// Also handles pending events, so the window is redrawn; ShowPosition only moves the bar.
void TPleaseWaitProgress::SetPosition(int position) {
  ShowPosition(position);
  ProcessMessagesWithoutInput();
}

void TPleaseWaitProgress::ShowPosition(int position) {
  if (frmPleaseWaitProgress) frmPleaseWaitProgress->SetPosition(position);
}

void TPleaseWaitProgress::ShowNextStep() {
  // A step past the end stays at the maximum, since the form clamps the value.
  if (frmPleaseWaitProgress) ShowPosition(frmPleaseWaitProgress->GetPosition() + 1);
}
