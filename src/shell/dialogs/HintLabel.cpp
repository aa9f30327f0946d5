#include "shell/dialogs/HintLabel.h"

#include <QPainter>
#include <QTextOption>

THintLabel::THintLabel(int lines, QWidget* parent) : QLabel(parent), FLines(lines) {}

QSize THintLabel::minimumSizeHint() const { return {0, FLines * fontMetrics().lineSpacing()}; }

void THintLabel::paintEvent(QPaintEvent*) {
  QTextOption option(Qt::AlignVCenter);
  option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
  // Less than the lines hold, for words that move on to the next one.
  const int room = width() - 2 + (FLines - 1) * width() * 3 / 5;
  QPainter painter(this);
  painter.setPen(palette().color(foregroundRole()));
  painter.drawText(QRectF(rect()), fontMetrics().elidedText(text(), Qt::ElideMiddle, room), option);
}
