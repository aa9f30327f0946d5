#include "platform/forms/ActionLink.h"

#include "platform/forms/ClickTracker.h"

#include <QAbstractButton>
#include <QAction>
#include <QGraphicsOpacityEffect>
#include <QKeyEvent>
#include <QPointer>
#include <QScopeGuard>

namespace {
QPointer<QWidget>& Component() {
  static QPointer<QWidget> component;
  return component;
}

class TLink : public QObject {
 public:
  TLink(QWidget& control, QAction& action) : QObject(&control), FControl(control), FAction(&action) {
    setObjectName(Name);
    connect(&action, &QAction::changed, this, [this] { TakeOver(); });
    if (auto* button = qobject_cast<QAbstractButton*>(&control)) {
      connect(button, &QAbstractButton::clicked, this, [this] { Run(); });
    } else {
      control.installEventFilter(this);
      if (control.focusPolicy() == Qt::NoFocus) control.setFocusPolicy(Qt::TabFocus);
    }
    TakeOver();
  }

  bool eventFilter(QObject*, QEvent* event) override {
    if (const TClickStep step = FClicks.Follow(FControl, *event); step != csNone) {
      if (step == csClick) Run();
      return true;
    }
    if (event->type() == QEvent::KeyPress) {
      const int key = static_cast<QKeyEvent*>(event)->key();
      if (key != Qt::Key_Return && key != Qt::Key_Enter && key != Qt::Key_Space) return false;
      Run();
      return true;
    }
    return false;
  }

  static constexpr const char* Name = "actionLink";

 private:
  void Run() {
    if (!FAction) return;
    Component() = &FControl;
    const auto reset = qScopeGuard([] { Component() = nullptr; });
    FAction->trigger();
  }

  void TakeOver() {
    FControl.setEnabled(FAction->isEnabled());
    if (!qobject_cast<QAbstractButton*>(&FControl)) Fade(!FAction->isEnabled());
    if (FControl.isHidden() == FAction->isVisible()) FControl.setVisible(FAction->isVisible());
    // An action without a hint of its own answers with its caption.
    FControl.setToolTip(FAction->toolTip() == FAction->iconText() ? QString() : FAction->toolTip());
  }

  /// Pictures, and labels with a colour of their own, would look as if a click did something.
  void Fade(bool isFaded) {
    if (isFaded == (FControl.graphicsEffect() != nullptr)) return;
    auto* effect = isFaded ? new QGraphicsOpacityEffect : nullptr;
    if (effect) effect->setOpacity(Faded);
    FControl.setGraphicsEffect(effect);
  }

  static constexpr double Faded = 0.4;

  QWidget& FControl;
  QPointer<QAction> FAction;
  TClickTracker FClicks;
};
}  // namespace

void LinkAction(QWidget& control, QAction* action) {
  delete control.findChild<QObject*>(TLink::Name, Qt::FindDirectChildrenOnly);
  if (action) new TLink(control, *action);
}

QWidget* ActionComponent() { return Component(); }
