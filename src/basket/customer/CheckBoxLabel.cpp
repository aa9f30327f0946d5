#include "basket/customer/CheckBoxLabel.h"

#include <QCheckBox>
#include <QMouseEvent>

TCheckBoxLabel::TCheckBoxLabel(QCheckBox& box) : FBox(box) {
  connect(this, &THtmlLabel::LinkActivated, this, [this] { FWasLink = true; });
}

void TCheckBoxLabel::mousePressEvent(QMouseEvent* event) {
  THtmlLabel::mousePressEvent(event);
  event->accept();
}

void TCheckBoxLabel::mouseReleaseEvent(QMouseEvent* event) {
  FWasLink = false;
  THtmlLabel::mouseReleaseEvent(event);
  if (!FWasLink && event->button() == Qt::LeftButton && rect().contains(event->position().toPoint()))
    FBox.click();
}
