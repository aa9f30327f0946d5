/*
 * Fills itself with its own colour when one is set; otherwise it asks the style for the ground,
 * since a QWidget subclass has to paint style sheet backgrounds itself.
 */
#include "platform/controls/Panel.h"

#include <QPainter>
#include <QStyle>
#include <QStyleOption>

TPanel::TPanel(QWidget* parent) : QWidget(parent) {}

void TPanel::SetColor(std::optional<TColor> color) {
  FColor = color;
  update();
}

void TPanel::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  if (FColor) {
    painter.fillRect(rect(), ToQColor(ResolveColor(*FColor)));
    return;
  }
  QStyleOption option;
  option.initFrom(this);
  style()->drawPrimitive(QStyle::PE_Widget, &option, &painter, this);
}
