#include "platform/forms/ClickTracker.h"

#include <QMouseEvent>
#include <QWidget>

#include <utility>

TClickStep TClickTracker::Follow(const QWidget& control, const QEvent& event) {
  const QEvent::Type type = event.type();
  if (type != QEvent::MouseButtonPress && type != QEvent::MouseButtonDblClick &&
      type != QEvent::MouseButtonRelease)
    return csNone;
  const auto& mouse = static_cast<const QMouseEvent&>(event);
  if (mouse.button() != Qt::LeftButton || !control.isEnabled()) return csNone;
  const bool wasPressed = std::exchange(FIsPressed, type == QEvent::MouseButtonPress);
  const bool isClick =
      wasPressed && type == QEvent::MouseButtonRelease && control.rect().contains(mouse.position().toPoint());
  return isClick ? csClick : csPart;
}
