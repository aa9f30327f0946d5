/*
 * Puts a widget into a frameless scroll area, which takes ownership of it, and lets the ground
 * behind show through.
 */
#include "platform/controls/PlainScroller.h"

#include <QScrollArea>

QScrollArea* NewPlainScroller(QWidget& content) {
  auto* area = new QScrollArea;
  area->setFrameShape(QFrame::NoFrame);
  area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  area->setWidgetResizable(true);
  area->setWidget(&content);
  // Has to follow setWidget, which turns the filling on.
  content.setAutoFillBackground(false);
  area->viewport()->setAutoFillBackground(false);
  return area;
}
