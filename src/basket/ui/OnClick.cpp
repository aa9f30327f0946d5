#include "basket/ui/OnClick.h"

#include <QAbstractButton>
#include <QMouseEvent>

namespace {

class TClickWatcher : public QObject {
 public:
  TClickWatcher(QWidget& control, std::function<void()> handler)
      : QObject(&control), FControl(control), FHandler(std::move(handler)) {
    control.installEventFilter(this);
  }

 protected:
  bool eventFilter(QObject*, QEvent* event) override {
    const QEvent::Type type = event->type();
    if (type != QEvent::MouseButtonPress && type != QEvent::MouseButtonDblClick &&
        type != QEvent::MouseButtonRelease)
      return false;
    const auto& mouse = static_cast<const QMouseEvent&>(*event);
    if (mouse.button() != Qt::LeftButton || !FControl.isEnabled()) return false;
    const bool wasPressed = std::exchange(FIsPressed, type != QEvent::MouseButtonRelease);
    if (wasPressed && !FIsPressed && FControl.rect().contains(mouse.position().toPoint())) FHandler();
    return true;
  }

 private:
  QWidget& FControl;
  const std::function<void()> FHandler;
  bool FIsPressed = false;
};

}  // namespace

void OnClick(QWidget& control, std::function<void()> handler) {
  new TClickWatcher(control, std::move(handler));
}

void ClickAlong(QWidget& control, QAbstractButton& button) {
  OnClick(control, [&button] {
    button.setFocus(Qt::MouseFocusReason);
    button.click();
  });
}
