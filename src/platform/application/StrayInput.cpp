#include "platform/application/StrayInput.h"

#include "platform/application/Messages.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWidget>

#include <utility>

namespace {
/// A click beside an open list reaches the list, but closes it only: the next one is for what lies there.
const QObject* MeantBy(const QMouseEvent& press, const QWidget& receiver) {
  const bool isInside = receiver.rect().contains(press.position().toPoint());
  return isInside ? &receiver : QApplication::widgetAt(press.globalPosition().toPoint());
}
}  // namespace

TStrayInput::TStrayInput() {
  FRounds.callOnTimeout(&FRounds, [this] {
    if (--FRoundsLeft == 0) FRounds.stop();
    WakeUpLoop();
  });
}

/// The web pane's objects come without type information, which the sanitizer takes for damage.
[[gnu::no_sanitize("vptr")]] bool TStrayInput::IsStray(const QObject& receiver, QEvent& event) {
  if (!event.isInputEvent()) return false;
  // What a hand does comes to the window first, which then gives it to one of its controls.
  if (receiver.isWindowType()) return FRoundsLeft > 0 && IsForgotten(event);
  return receiver.isWidgetType() && event.spontaneous() && IsMeantForAnother(receiver, event);
}

/// Releases go on: what was pressed before must not stay so, and after a forgotten press they meet nobody.
bool TStrayInput::IsForgotten(QEvent& event) {
  switch (event.type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      NotePress(nullptr, static_cast<const QMouseEvent&>(event));
      [[fallthrough]];
    case QEvent::KeyPress:
    case QEvent::ShortcutOverride:  // once it is accepted, the key calls no shortcut
      event.accept();
      return true;
    default:
      return false;
  }
}

/// The first press of a double click may have changed the window below the second one.
bool TStrayInput::IsMeantForAnother(const QObject& receiver, const QEvent& event) {
  const QEvent::Type type = event.type();
  if (type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick) {
    const auto& press = static_cast<const QMouseEvent&>(event);
    FDropsRelease =
        type == QEvent::MouseButtonDblClick && press.timestamp() < FDoubleClickEnd && FPressed != &receiver;
    NotePress(MeantBy(press, static_cast<const QWidget&>(receiver)), press);
    return FDropsRelease;
  }
  if (type == QEvent::MouseButtonRelease) return std::exchange(FDropsRelease, false);
  return type == QEvent::MouseMove && FDropsRelease && static_cast<const QMouseEvent&>(event).buttons();
}

void TStrayInput::NotePress(const QObject* receiver, const QInputEvent& press) {
  FPressed = receiver;
  FDoubleClickEnd = press.timestamp() + static_cast<quint64>(QApplication::doubleClickInterval());
}

void TStrayInput::ForgetQueue(int rounds) {
  FRoundsLeft = rounds;
  FRounds.start(0);
  WakeUpLoop();
}
