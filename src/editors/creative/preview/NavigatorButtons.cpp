#include "editors/creative/preview/NavigatorButtons.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/dialogs/EditorDialog.h"

#include <QMouseEvent>
#include <QToolButton>

namespace {
constexpr int NavigatorSize = 30, NavigatorGap = 2, NavigatorInset = 8, NavigatorReach = 50;
}

TNavigatorButtons::TNavigatorButtons(QWidget& view, QWidget& mouseArea)
    : QObject(&view), FView(view), FMouseArea(mouseArea) {
  btnNavigatorLeftNext = NewButton("btnNavigatorLeftNext", 1);
  btnNavigatorLeftPrior = NewButton("btnNavigatorLeftPrior", -1);
  btnNavigatorRightNext = NewButton("btnNavigatorRightNext", 1);
  btnNavigatorRightPrior = NewButton("btnNavigatorRightPrior", -1);
  mouseArea.setMouseTracking(true);
  mouseArea.installEventFilter(this);
  view.installEventFilter(this);
  SetNavigatorButtons();
}

QToolButton* TNavigatorButtons::NewButton(const QString& name, int step) {
  QToolButton* button = NewIconButton(&FView, name, step > 0 ? "right" : "left",
                                      step > 0 ? "Zu nächster Seite" : "Zu vorheriger Seite");
  button->setIconSize({18, 18});
  SetSkinSection(*button, "NAVIGATOR");
  button->setFixedSize(NavigatorSize, NavigatorSize);
  button->setFocusPolicy(Qt::NoFocus);
  button->setCursor(Qt::ArrowCursor);
  button->hide();
  connect(button, &QToolButton::clicked, this, [this, step] { emit Turned(step); });
  return button;
}

void TNavigatorButtons::SetPage(int index, int pageCount) {
  FHasPages = pageCount > 1;
  for (QToolButton* prior : {btnNavigatorLeftPrior, btnNavigatorRightPrior}) prior->setEnabled(index > 0);
  for (QToolButton* next : {btnNavigatorLeftNext, btnNavigatorRightNext})
    next->setEnabled(index < pageCount - 1);
}

void TNavigatorButtons::SetNavigatorButtons() {
  const int right = FMouseArea.width() - NavigatorSize - NavigatorInset;
  const int next = FMouseArea.height() / 2 - NavigatorSize - NavigatorGap;
  const int prior = FMouseArea.height() / 2 + NavigatorGap;
  btnNavigatorLeftNext->move(FMouseArea.mapTo(&FView, QPoint(NavigatorInset, next)));
  btnNavigatorLeftPrior->move(FMouseArea.mapTo(&FView, QPoint(NavigatorInset, prior)));
  btnNavigatorRightNext->move(FMouseArea.mapTo(&FView, QPoint(right, next)));
  btnNavigatorRightPrior->move(FMouseArea.mapTo(&FView, QPoint(right, prior)));
}

void TNavigatorButtons::ShowPairs(bool left, bool right) {
  for (QToolButton* button : {btnNavigatorLeftNext, btnNavigatorLeftPrior}) button->setVisible(left);
  for (QToolButton* button : {btnNavigatorRightNext, btnNavigatorRightPrior}) button->setVisible(right);
}

bool TNavigatorButtons::eventFilter(QObject* watched, QEvent* event) {
  if (watched == &FMouseArea && event->type() == QEvent::Resize) SetNavigatorButtons();
  if (watched == &FView && event->type() == QEvent::Leave) ShowPairs(false, false);
  if (watched == &FMouseArea && event->type() == QEvent::MouseMove && FHasPages) {
    const double x = static_cast<QMouseEvent*>(event)->position().x();
    ShowPairs(x < NavigatorReach, FMouseArea.width() - x < NavigatorReach);
  }
  return false;
}
