/*
 * Shows progress with a button to abort, in two ways. With OnCallback set, showing the window
 * posts the job to the event loop, and RunCallback runs it while FIsRunning is set. Without it the
 * window stands beside a loop elsewhere. In both cases a wish to stop is only noted in Err, which
 * the job has to read itself.
 */
#include "shell/framework/PleaseWaitProgress.h"

#include "foundation/app/Translation.h"
#include "platform/application/Messages.h"
#include "shell/framework/DesignTools.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

QPointer<TfrmPleaseWaitProgress> frmPleaseWaitProgress;

TfrmPleaseWaitProgress::TfrmPleaseWaitProgress(QWidget* owner)
    : TWaitForm(owner),
      lblPleaseWait(new QLabel(this)),
      lblPosition(new QLabel(this)),
      lblHint(new QLabel(this)),
      pgbPleaseWait(new QProgressBar(this)),
      btnAbort(new QPushButton(_("Abbrechen"), this)) {
  setObjectName("frmPleaseWaitProgress");
  setWindowTitle(_(" Bitte warten..."));
  setWindowFlag(Qt::WindowCloseButtonHint);
  setFixedWidth(460);
  lblPleaseWait->setObjectName("lblPleaseWait");
  lblPleaseWait->setWordWrap(true);
  lblPosition->setObjectName("lblPosition");
  lblPosition->setAlignment(Qt::AlignRight);
  lblHint->setObjectName("lblHint");
  lblHint->setWordWrap(true);
  pgbPleaseWait->setObjectName("pgbPleaseWait");
  btnAbort->setObjectName("btnAbort");
  // A key that is still held down must not stop the job.
  setFocusPolicy(Qt::StrongFocus);
  setFocus();

  auto* last = new QHBoxLayout;
  last->addWidget(lblHint, 1);
  last->addWidget(btnAbort, 0, Qt::AlignBottom);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(28, 24, 28, 24);
  rows->setSpacing(10);
  rows->addWidget(lblPleaseWait);
  rows->addWidget(pgbPleaseWait);
  rows->addWidget(lblPosition);
  rows->addLayout(last);
  connect(btnAbort, &QPushButton::clicked, this, [this] {
    Err = true;
    // While the job runs, Err alone is set and the window stays until the job reacts. If a
    // callback is set but not running, nobody would read Err, so the dialog ends at once with
    // mrCancel.
    if (OnCallback && !FIsRunning) SetModalResult(mrCancel);
  });
}

void TfrmPleaseWaitProgress::BeforeShow() {
  LoadDesign(*this);
  // Without a callback another loop does the work, so nothing is started here.
  if (!OnCallback) return;
  // The job begins once the window can be seen.
  PostTo(*this, [this] { RunCallback(); });
}

void TfrmPleaseWaitProgress::RunCallback() {
  // The flag is bound to the scope, so it is also reset when the callback throws.
  const TBusyFlag running(FIsRunning);
  OnCallback(*this);
}

void TfrmPleaseWaitProgress::closeEvent(QCloseEvent* event) {
  if (!FIsRunning) {
    TWaitForm::closeEvent(event);
    return;
  }
  // Ignoring the event keeps the window open, since the callback still works with it.
  event->ignore();
  // Where the abort button is not on show, the job offers no way to stop, and the close box then
  // has no effect either.
  if (btnAbort->isVisible()) Err = true;
}
