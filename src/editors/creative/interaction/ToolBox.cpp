#include "editors/creative/interaction/ToolBox.h"

#include "editors/creative/context/EditorButtons.h"
#include "foundation/app/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMouseEvent>

TToolBox::TToolBox(QWidget* parent, const QString& name) : TPanel(parent), FButtons(new QHBoxLayout) {
  setObjectName(name);
  setProperty("skin", "TOOLBOX");
  auto* grip = new QLabel(this);
  grip->setPixmap(EditorIcon("grip").pixmap(QSize(24, 24), devicePixelRatioF()));
  grip->setAlignment(Qt::AlignCenter);
  grip->setFixedWidth(14);
  grip->setToolTip(_("Toolbox verschieben"));
  grip->setCursor(Qt::SizeAllCursor);
  FButtons->setSpacing(0);
  FButtons->addWidget(grip);
  FButtons->addStretch();

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(4, 3, 4, 3);
  rows->setSpacing(2);
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->addLayout(FButtons);
  hide();
}

void TToolBox::AddButton(const QString& name, QAction& command) {
  FButtons->insertWidget(FButtons->count() - 1, NewCommandButton(this, name, command));
}

void TToolBox::AddRow(QWidget* row) { layout()->addWidget(row); }

void TToolBox::mousePressEvent(QMouseEvent* event) { FHeldAt = event->pos(); }

void TToolBox::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons() == Qt::LeftButton) emit Dragged(mapToParent(event->pos()) - FHeldAt);
}
