#include "foundation/app/FormTools.h"

#include <QWidget>

void FormTools::CheckResize(QWidget& control) {
  const QWidget* const parent = control.parentWidget();
  if (!parent) return;
  const int furthest = parent->width() - control.width();
  if (control.x() > furthest) control.move(furthest, control.y());
}
