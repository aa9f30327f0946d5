/*
 * Lets a widget that is no button react to mouse clicks, through an event filter that lives as
 * long as the widget and calls a handler.
 */
#include "basket/ui/OnClick.h"

#include "platform/forms/ClickTracker.h"

#include <QAbstractButton>

namespace {

class TClickWatcher : public QObject {
 public:
  TClickWatcher(QWidget& control, std::function<void()> handler)
      : QObject(&control), FControl(control), FHandler(std::move(handler)) {
    control.installEventFilter(this);
  }

 protected:
  bool eventFilter(QObject*, QEvent* event) override {
    const TClickStep step = FClicks.Follow(FControl, *event);
    if (step == csClick) FHandler();
    // Each event that counts as a step of a click ends here and does not reach the control.
    return step != csNone;
  }

 private:
  QWidget& FControl;
  const std::function<void()> FHandler;
  TClickTracker FClicks;
};

}  // namespace

void OnClick(QWidget& control, std::function<void()> handler) {
  new TClickWatcher(control, std::move(handler));
}

void ClickAlong(QWidget& control, QAbstractButton& button) {
  OnClick(control, [&button] {
    // The button takes the focus first, as it would after a click of its own.
    button.setFocus(Qt::MouseFocusReason);
    button.click();
  });
}
