/*
 * Finds the lowest sibling that is not a picture, label or image button and puts the control
 * directly beneath it. The control must have a parent.
 */
#include "platform/controls/GraphicControl.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"

#include <QLabel>

namespace {
bool IsGraphic(const QObject& control) {
  const auto* type = control.metaObject();
  return type->inherits(&TPicture::staticMetaObject) || type->inherits(&QLabel::staticMetaObject) ||
         type->inherits(&THtmlLabel::staticMetaObject) || type->inherits(&TImageButton::staticMetaObject);
}
}  // namespace

void PlaceAsGraphic(QWidget& control) {
  // Children are listed from the bottom up, so graphics placed earlier stay below the new one.
  for (auto* sibling : control.parent()->children()) {
    if (!sibling->isWidgetType() || IsGraphic(*sibling)) continue;
    control.stackUnder(static_cast<QWidget*>(sibling));
    return;
  }
}
