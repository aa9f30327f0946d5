/*
 * Builds the small widgets around photo lists, each owned by the parent it is given and named so
 * that it can be found by that name.
 */
#include "operations/photolist/PoolControls.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"

#include <QBoxLayout>
#include <QLabel>
#include <QToolButton>

QLabel* CreatePoolCaption(const QString& name, const QString& text, QWidget* parent) {
  auto* caption = new QLabel(text, parent);
  caption->setObjectName(name);
  SetSkinSection(*caption, "POOLCAPTION");
  return caption;
}

QWidget* CreatePoolBar(const QString& name, const QList<QWidget*>& controls, QWidget* parent) {
  auto* bar = new TPanel(parent);
  bar->setObjectName(name);
  bar->setFixedHeight(52);
  SetSkinSection(*bar, "POOLBAR");
  auto* row = new QHBoxLayout(bar);
  row->setContentsMargins(10, 1, 10, 0);
  row->setSpacing(2);
  // The layout makes the bar the parent of each control, whatever parent it was created with. A
  // null becomes a stretch, which pushes what follows to the right.
  for (QWidget* control : controls)
    control ? row->addWidget(control, 0, Qt::AlignVCenter) : row->addStretch();
  return bar;
}

QLabel* CreateCountLabel(const QString& name, QWidget* parent) {
  auto* label = new QLabel(parent);
  label->setObjectName(name);
  SetSkinSection(*label, "POOLCOUNT");
  return label;
}

QToolButton* CreateSignButton(const QString& name, const QString& hint, QWidget* parent) {
  auto* button = new QToolButton(parent);
  button->setObjectName(name);
  button->setToolTip(hint);
  // The button has no text, so a screen reader needs the hint as its name.
  button->setAccessibleName(hint);
  button->setIconSize({20, 20});
  button->setFixedSize(32, 32);
  // Reached by the Tab key, while a click leaves the focus where it was.
  button->setFocusPolicy(Qt::TabFocus);
  return button;
}
