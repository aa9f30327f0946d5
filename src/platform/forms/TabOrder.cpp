/*
 * Collects the tab stops of a panel depth first, a widget before its children, and chains each
 * stop to the one before it.
 */
#include "platform/forms/TabOrder.h"

#include <QLayout>
#include <QWidget>

namespace {
QWidgetList WidgetsOf(const QLayout& layout) {
  QWidgetList widgets;
  for (int index = 0; index < layout.count(); ++index) {
    QLayoutItem& item = *layout.itemAt(index);
    if (item.widget()) widgets << item.widget();
    if (item.layout()) widgets << WidgetsOf(*item.layout());
  }
  return widgets;
}

QWidgetList TabStopsOf(QWidget& widget) {
  // Children in the layout come first, in its order; those outside any layout follow in the order
  // of findChildren. Windows among these are passed over, as they have a tab order of their own.
  QWidgetList stops, children = widget.layout() ? WidgetsOf(*widget.layout()) : QWidgetList();
  if ((widget.focusPolicy() & Qt::TabFocus) != 0 && !widget.focusProxy()) stops << &widget;
  for (QWidget* child : widget.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
    if (!child->isWindow() && !children.contains(child)) children << child;
  for (QWidget* child : children) stops << TabStopsOf(*child);
  return stops;
}
}  // namespace

void SetTabOrderByLayout(QWidget& panel) {
  const QWidgetList stops = TabStopsOf(panel);
  for (qsizetype index = 1; index < stops.size(); ++index)
    QWidget::setTabOrder(stops[index - 1], stops[index]);
}
