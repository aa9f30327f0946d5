/*
 * Covers long work with a window that the user cannot close, and holds a wait cursor meanwhile.
 * PleaseWait creates and releases the one shared window, ShowWaitProgress moves its bar, and
 * TPleaseWait ties both ends to a scope. The shared state is frmPleaseWait and Cursor; an empty
 * frmPleaseWait means that no window is open, which is how a nested scope recognises an outer one.
 */
#include "shell/dialogs/PleaseWait.h"

#include "platform/application/Messages.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QDeadlineTimer>
#include <QKeyEvent>
#include <QLabel>
#include <QProgressBar>
#include <QThread>
#include <QWindow>

#include <optional>

// Turns null by itself when the window is deleted, for instance together with its owner.
QPointer<TfrmPleaseWait> frmPleaseWait;

namespace {
constexpr int PatienceMilliseconds = 500;  // a window that is minimised never shows

// Showing and hiding are separate calls, so the cursor is kept here between them. It is only made
// when there is none, so showing twice still needs one hide.
std::optional<TWaitCursor> Cursor;
}  // namespace

TWaitForm::TWaitForm(QWidget* owner) : TForm(owner) {
  // CustomizeWindowHint drops the default title bar buttons; only the title is asked for again.
  setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
}

void TWaitForm::PaintAtOnce() {
  const TCallScope scope;
  const QDeadlineTimer patience(PatienceMilliseconds);
  // Ends when the window is exposed or hidden, or after the 500 milliseconds. The events handled
  // inside are what lets the exposure arrive.
  while (isVisible() && !windowHandle()->isExposed() && !patience.hasExpired()) {
    ProcessMessagesWithoutInput();
    QThread::msleep(1);
  }
  // Paints now; update would wait for an event loop that the work ahead may not run.
  repaint();
}

/// Desktops have keys that close any window.
void TWaitForm::closeEvent(QCloseEvent* event) { event->ignore(); }

void TWaitForm::hideEvent(QHideEvent* event) {
  TForm::hideEvent(event);
  // A spontaneous hide comes from the window system, such as minimising, and does not mean that
  // the wait is over.
  if (!event->spontaneous()) ForgetInput();
}

void TWaitForm::keyPressEvent(QKeyEvent* event) {
  // Escape stops here, so that the base class cannot take it as a wish to close.
  if (event->key() != Qt::Key_Escape) TForm::keyPressEvent(event);
}

TfrmPleaseWait::TfrmPleaseWait(QWidget* owner)
    : TWaitForm(owner),
      lblCaption(new QLabel(_("Bitte warten..."), this)),
      pgbPleaseWait(new QProgressBar(this)) {
  setObjectName("frmPleaseWait");
  setWindowTitle(ProgramTitle());
  setFixedWidth(400);
  lblCaption->setObjectName("lblCaption");
  lblCaption->setAlignment(Qt::AlignCenter);
  lblCaption->setWordWrap(true);
  pgbPleaseWait->setObjectName("pgbPleaseWait");
  pgbPleaseWait->setTextVisible(false);
  pgbPleaseWait->setValue(0);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(28, 26, 28, 28);
  rows->setSpacing(16);
  rows->addWidget(lblCaption);
  rows->addWidget(pgbPleaseWait);
}

void TfrmPleaseWait::BeforeShow() { LoadDesign(*this); }

void PleaseWait(bool show, bool withProgressBar, QWidget* owner) {
  if (!show) {
    if (owner) owner->setEnabled(true);
    Cursor.reset();
    if (auto* form = frmPleaseWait.data()) {
      // Cleared first, so that code running during the release already finds no window.
      frmPleaseWait = nullptr;
      ReleaseWindow(*form);
    }
    return;
  }
  try {
    if (!Cursor) Cursor.emplace();
    if (!frmPleaseWait) frmPleaseWait = new TfrmPleaseWait(owner);
    frmPleaseWait->pgbPleaseWait->setVisible(withProgressBar);
    frmPleaseWait->adjustSize();
    if (owner) owner->setEnabled(false);
    // A disabled owner would disable its window too.
    frmPleaseWait->setEnabled(true);
    frmPleaseWait->ShowForm();
    frmPleaseWait->PaintAtOnce();
  } catch (...) {
    // Undoes a half-finished start: the owner is enabled, and cursor and window go.
    PleaseWait(false, false, owner);
    throw;
  }
}

void ShowWaitProgress(int done, int total) {
  if (!frmPleaseWait) return;
  // The range comes first because the bar ignores a value outside its range. A total of 0 turns it
  // into Qt's busy indicator.
  frmPleaseWait->pgbPleaseWait->setRange(0, total);
  frmPleaseWait->pgbPleaseWait->setValue(done);
}

// The test runs before the window is made. An inner scope therefore sees the outer window, shows
// nothing and leaves the hiding to the outer one.
TPleaseWait::TPleaseWait(QWidget* owner, bool withProgressBar) : FIsOutermost(!frmPleaseWait), FOwner(owner) {
  if (FIsOutermost) PleaseWait(true, withProgressBar, owner);
}

TPleaseWait::~TPleaseWait() {
  if (FIsOutermost) PleaseWait(false);
}
