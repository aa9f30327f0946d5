/*
 * Puts mouse and key events into Qt's window system queue. Point and Click go through Mouse, which
 * stamps events with a clock of its own.
 */
#include "support/Hand.h"

#include <qpa/qwindowsysteminterface.h>

#include <QWidget>

namespace {
using TQueued = QWindowSystemInterface::AsynchronousDelivery;

// In milliseconds and shared by all callers; it moves by Rest alone, however fast a test runs.
ulong HandTime = 0;
}  // namespace

void Hand::Rest(int milliseconds) { HandTime += static_cast<ulong>(milliseconds); }

void Hand::Point(const QWidget& control, QPoint place) {
  Rest(2000);
  Mouse(control, place, QEvent::MouseMove, Qt::NoButton, {});
}

void Hand::Mouse(const QWidget& control, QPoint place, QEvent::Type type, Qt::MouseButton button,
                 Qt::MouseButtons held, Qt::KeyboardModifiers keys) {
  Rest(10);
  QWindowSystemInterface::handleMouseEvent<TQueued>(control.window()->windowHandle(), HandTime,
                                                    control.mapTo(control.window(), place),
                                                    control.mapToGlobal(place), held, button, type, keys);
}

void Hand::Click(const QWidget& control, QPoint place, Qt::MouseButton button, Qt::KeyboardModifiers keys) {
  // Two clicks in a row press 20 ms apart, near enough for a double click. The held buttons are
  // those after the event, hence none on release.
  Mouse(control, place, QEvent::MouseButtonPress, button, button, keys);
  Mouse(control, place, QEvent::MouseButtonRelease, button, {}, keys);
}

void Hand::Key(const QWidget& window, QKeyCombination key, const QString& text) {
  for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease})
    QWindowSystemInterface::handleKeyEvent<TQueued>(window.windowHandle(), type, key.key(),
                                                    key.keyboardModifiers(), text);
}
