/*
 * Builds a floating panel with a grip on the left and, beside it, a column of rows that ends in
 * the command buttons. A press notes which spot of the panel is held, and each move with only the
 * left button down reports the corner that would keep this spot under the pointer. The panel never
 * moves itself; whoever hears the signal must place it.
 */
#include "editors/creative/interaction/ToolBox.h"

#include "editors/creative/context/EditorButtons.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMouseEvent>

TToolBox::TToolBox(QWidget* parent, const QString& name)
    : TPanel(parent), FRows(new QVBoxLayout), FButtons(new QHBoxLayout) {
  setObjectName(name);
  setProperty("skin", "TOOLBOX");
  auto* grip = new QLabel(this);
  grip->setPixmap(EditorIcon("grip").pixmap(QSize(24, 24), devicePixelRatioF()));
  grip->setAlignment(Qt::AlignCenter);
  grip->setFixedWidth(14);
  grip->setToolTip(_("Toolbox verschieben"));
  grip->setCursor(Qt::SizeAllCursor);
  FButtons->setSpacing(0);
  FRows->setSpacing(3);
  FRows->addLayout(FButtons);

  auto* columns = new QHBoxLayout(this);
  columns->setContentsMargins(3, 4, 5, 4);
  columns->setSpacing(1);
  // The layout dictates the size, so an owner has only the corner to choose.
  columns->setSizeConstraint(QLayout::SetFixedSize);
  columns->addWidget(grip);
  columns->addLayout(FRows);
  hide();
}

void TToolBox::AddButton(const QString& name, QAction& command) {
  FButtons->addWidget(NewCommandButton(this, name, command));
}

void TToolBox::AddControls(QWidget* row, QWidget* buttons) {
  FRows->insertWidget(0, row);
  FButtons->insertWidget(0, buttons, 1);
}

void TToolBox::mousePressEvent(QMouseEvent* event) { FHeldAt = event->pos(); }

// A box at (100, 50), held at (5, 5) with the pointer now at (25, 10) inside it, asks for (120,
// 55).
void TToolBox::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons() == Qt::LeftButton) emit Dragged(mapToParent(event->pos()) - FHeldAt);
}
