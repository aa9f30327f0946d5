#pragma once

#include "basket/customer/FormControls.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/NewControl.h"

#include <QLabel>

/// Further controls of the basket's windows, with the names by which the portal's design finds them.

template <class T>
T* WithSkin(const char* section, T* control) {
  SetSkinSection(*control, section);
  return control;
}

inline QLabel* NewWrappingLabel(const char* name, const QString& text = {}, const QString& skinSection = {}) {
  QLabel* label = FormControls::NewLabel(name, text, skinSection);
  label->setWordWrap(true);
  return label;
}
