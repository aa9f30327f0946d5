#pragma once

#include <QString>

#include <utility>

/// A new control under the name by which the portal's design knows it.
template <class T, class... TArguments>
T* NewControl(const QString& name, TArguments&&... arguments) {
  auto* control = new T(std::forward<TArguments>(arguments)...);
  control->setObjectName(name);
  return control;
}
