/*
 * Reports modifier keys by asking for their present state, and Escape or Pause by remembering
 * presses in an application-wide event filter. The flag outlives the key press until a caller
 * takes it, so long work can ask now and then, provided events are still delivered meanwhile.
 */
#include "foundation/tools/KeyboardTools.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QPointer>

#include <utility>

namespace {
/// Sees every key before any window does.
class TEscapeWatch : public QObject {
 public:
  explicit TEscapeWatch(QObject* application) : QObject(application) {
    application->installEventFilter(this);
  }

  // Reads and clears in one step, so one press is reported once.
  bool TakePressed() { return std::exchange(FIsPressed, false); }

 protected:
  bool eventFilter(QObject* receiver, QEvent* event) override {
    if (event->type() == QEvent::KeyPress) {
      const int key = static_cast<QKeyEvent*>(event)->key();
      FIsPressed = FIsPressed || key == Qt::Key_Escape || key == Qt::Key_Pause;
    }
    // The base class returns false, so the key still reaches its receiver.
    return QObject::eventFilter(receiver, event);
  }

 private:
  bool FIsPressed = false;
};

TEscapeWatch& Watch() {
  static QPointer<TEscapeWatch> watch;
  // The application owns the watch. QPointer turns null when it is destroyed, and the next call
  // makes a new one; an application object must exist by then.
  if (!watch) watch = new TEscapeWatch(qGuiApp);
  return *watch;
}
}  // namespace

Qt::KeyboardModifiers KeyboardTools::GetShiftState() {
  return QGuiApplication::queryKeyboardModifiers() &
         (Qt::ShiftModifier | Qt::AltModifier | Qt::ControlModifier);
}

bool KeyboardTools::CtrlPressed() { return GetShiftState().testFlag(Qt::ControlModifier); }
bool KeyboardTools::EscPressed() { return Watch().TakePressed(); }
void KeyboardTools::ResetEscPressed() { Watch().TakePressed(); }
