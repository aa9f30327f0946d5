#include "basket/customer/CheckBoxLabel.h"

#include <QCheckBox>
#include <QMouseEvent>

TCheckBoxLabel::TCheckBoxLabel(QCheckBox& box) : FBox(box) {}

void TCheckBoxLabel::mousePressEvent(QMouseEvent* event) {
  THtmlLabel::mousePressEvent(event);
  event->accept();
}

void TCheckBoxLabel::mouseReleaseEvent(QMouseEvent* event) {
  event->accept();
  THtmlLabel::mouseReleaseEvent(event);
  const bool wasLink = event->isAccepted();
  event->accept();
  if (!wasLink && event->button() == Qt::LeftButton && rect().contains(event->position().toPoint()))
    FBox.click();
}
