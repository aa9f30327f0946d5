#include "platform/forms/Form.h"

#include "platform/application/Messages.h"
#include "platform/forms/ControlLayout.h"
#include "platform/forms/MainWindow.h"
#include "platform/forms/ScreenRoom.h"

#include <QApplication>
#include <QCloseEvent>
#include <QEventLoop>
#include <QKeyEvent>
#include <QPointer>
#include <QPushButton>
#include <QScopeGuard>
#include <QScreen>
#include <QTimer>
#include <QWindow>

#include <algorithm>

namespace {
QPointer<QWidget>& Main() {
  static QPointer<QWidget> window;
  return window;
}

/// Some desktops else let the window vanish behind the one that must wait for it.
void StackAbove(QWidget& window, const QWidget* below) {
  if (!below || below == &window || !below->windowHandle()) return;
  window.winId();
  window.windowHandle()->setTransientParent(below->windowHandle());
}

void StandOver(QWidget& window, const QWidget* below) {
  if (window.parentWidget() || !below || below == &window || !below->windowHandle()) return;
  StackAbove(window, below);
  if (window.testAttribute(Qt::WA_Moved)) return;
  if (!window.testAttribute(Qt::WA_Resized)) window.adjustSize();
  QRect place = window.rect();
  place.moveCenter(below->geometry().center());
  // Its title bar must stay within reach.
  const int titleBar = below->geometry().top() - below->frameGeometry().top();
  const QRect screen = below->screen()->availableGeometry().adjusted(0, titleBar, 0, 0);
  window.move(std::max(screen.left(), std::min(place.left(), screen.right() + 1 - place.width())),
              std::max(screen.top(), std::min(place.top(), screen.bottom() + 1 - place.height())));
}

/// Some desktops give the keyboard to nobody when a wait window and the dialog below it go at the same
/// moment.
void TakeKeyboardBack(QWidget* owner) {
  constexpr int settledMs = 150;
  // The user may be busy in another program.
  if (!QGuiApplication::focusWindow()) return;
  QWidget* next = owner ? owner->window() : QApplication::activeModalWidget();
  if (!next || !next->isVisible()) next = MainWindow();
  if (!next) return;
  QTimer::singleShot(settledMs, next, [next] {
    if (!QGuiApplication::focusWindow() && next->isVisible()) next->activateWindow();
  });
}

/// A question in the middle of long work, whose wait window has disabled the owner and all that it owns.
void RiseOverWaitWindow(QWidget& window) {
  window.setEnabled(true);
  for (const TForm* other : window.parentWidget()->findChildren<TForm*>(Qt::FindDirectChildrenOnly))
    if (other->isWindow() && other->isVisible()) StackAbove(window, other);
}
}  // namespace

QWidget* MainWindow() { return Main(); }
void SetMainWindow(QWidget* window) { Main() = window; }

TForm::TForm(QWidget* owner) : QDialog(owner) { setWindowFlag(Qt::WindowContextHelpButtonHint, false); }

TModalResult TForm::ShowModal() {
  const TCallScope scope;
  FResult = mrNone;
  PrepareShow();
  if (FResult != mrNone) return FResult;
  StandOver(*this, MainWindow());
  const bool interruptsWork = parentWidget() && !parentWidget()->isEnabled();
  if (interruptsWork) {
    RiseOverWaitWindow(*this);
    QGuiApplication::setOverrideCursor(Qt::ArrowCursor);
  }
  const auto restoreCursor = qScopeGuard([interruptsWork] {
    if (interruptsWork) QGuiApplication::restoreOverrideCursor();
  });
  StackAbove(*this, QApplication::activeModalWidget());
  QEventLoop loop;
  FLoop = &loop;
  setWindowModality(Qt::ApplicationModal);
  const QPointer<TForm> self = this;
  show();
  if (isVisible()) loop.exec(QEventLoop::DialogExec);
  if (!self) return mrCancel;
  TakeKeyboardBack(parentWidget());
  FLoop = nullptr;
  return FResult == mrNone ? mrCancel : FResult;
}

void TForm::ShowForm() {
  PrepareShow();
  if (isWindow()) StandOver(*this, MainWindow());
  show();
}

void TForm::PrepareShow() {
  BeforeShow();
  // Enter in an edit field presses the default button, never just the first one of the window.
  for (auto* button : findChildren<QPushButton*>())
    if (!button->isDefault()) button->setAutoDefault(false);
  if (isWindow()) FitOnScreen(*this);
}

void TForm::SetModalResult(TModalResult result) {
  FResult = result;
  if (result == mrNone || !isVisible()) return;
  if (CanClose())
    QDialog::done(result);
  else
    FResult = mrNone;
}

void TForm::SetButtonResult(QAbstractButton& button, TModalResult result) {
  connect(&button, &QAbstractButton::clicked, this, [this, result] { SetModalResult(result); });
}

void TForm::Embed(QWidget& host) {
  setParent(&host, Qt::Widget);
  setAttribute(Qt::WA_Moved);
  ControlLayout::SetAlignment(*this, TAlign::Client);
}

bool TForm::CloseForm() {
  if (!CanClose()) return false;
  hide();
  emit Closed();
  if (FFreeOnClose) ReleaseWindow(*this);
  return true;
}

void TForm::done(int result) { SetModalResult(static_cast<TModalResult>(result)); }

void TForm::reject() { SetModalResult(mrCancel); }

void TForm::setVisible(bool visible) {
  // Qt would hand the focus to the window's next button, which a blank would then press.
  if (!visible && !isWindow() && isAncestorOf(window()->focusWidget())) parentWidget()->setFocus();
  QDialog::setVisible(visible);
  if (!visible && FLoop) FLoop->quit();
}

bool TForm::PreviewKey(QKeyEvent&) { return false; }

void TForm::SetKeyPreview(bool preview) {
  if (preview)
    qApp->installEventFilter(this);
  else
    qApp->removeEventFilter(this);
}

void TForm::closeEvent(QCloseEvent* event) {
  event->ignore();
  if (FLoop)
    SetModalResult(mrCancel);
  else if (CloseForm())
    event->accept();
}

void TForm::keyPressEvent(QKeyEvent* event) {
  if (event->key() == Qt::Key_Escape && FLoop && windowFlags().testFlag(Qt::WindowCloseButtonHint)) {
    close();
    return;
  }
  if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
    auto* button = qobject_cast<QAbstractButton*>(focusWidget());
    // A choice is made with the space bar, and Enter goes on.
    if (button && button->isCheckable() && !qobject_cast<QPushButton*>(button)) button = nullptr;
    if (!button)
      for (auto* other : findChildren<QPushButton*>())
        if (other->isDefault() && other->isVisible()) button = other;
    if (button && button->isEnabled()) {
      button->click();
      return;
    }
  }
  event->ignore();
}

bool TForm::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::KeyPress && isVisible()) {
    const auto* receiver = qobject_cast<QWidget*>(watched);
    // The key travels on to the parents when nobody takes it; it is ours only at its first stop.
    const bool is_first = receiver && receiver->window() == window() &&
                          (receiver == window()->focusWidget() || !window()->focusWidget());
    if (is_first && (receiver == this || isAncestorOf(receiver)) &&
        PreviewKey(*static_cast<QKeyEvent*>(event)))
      return true;
  }
  return QDialog::eventFilter(watched, event);
}
