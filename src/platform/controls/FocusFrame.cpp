/*
 * Draws two nested rounded outlines inside the edge of a control that has the focus, provided its
 * window has seen the focus moved by keyboard.
 */
#include "platform/controls/FocusFrame.h"

#include <QPainter>
#include <QWidget>

void PaintFocusFrame(QPainter& painter, const QWidget& control) {
  // Whoever works with the mouse needs no frame on what was clicked.
  if (!control.hasFocus() || !control.window()->testAttribute(Qt::WA_KeyboardFocusChange)) return;
  // The pen is 2 wide: inset 1 covers 0 to 2 from the edge and inset 3 covers 2 to 4, so the lines
  // touch.
  const auto line = [&](const QColor& color, qreal inset) {
    painter.setPen(QPen(color, 2));
    painter.drawRoundedRect(QRectF(control.rect()).adjusted(inset, inset, -inset, -inset), 6 - inset,
                            6 - inset);
  };
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setBrush(Qt::NoBrush);
  line(control.palette().color(QPalette::Highlight).darker(), 1);
  line(Qt::white, 3);
  painter.restore();
}
