#pragma once

#include <QString>

#include <source_location>
#include <string_view>

/// From the compiler's text of a function, "void shop::TBasket::Load(const QString&)": "TBasket.Load".
QString FunctionName(std::string_view signature);

/// The name that a type has in logs and messages: as it is written, without its namespaces.
QString CleanTypeName(std::string_view name);

template <class T>
QString TypeName() {
  // "QString TypeName() [with T = TSettings]"
  std::string_view text = __PRETTY_FUNCTION__;
  const std::string_view before = "T = ";
  text.remove_prefix(text.find(before) + before.size());
  return CleanTypeName(text.substr(0, text.find_last_of(']')));
}

/// "TSettings.Load": the module text of a log line and the place that an exception was raised in.
inline QString QualifiedName(const QString& method, const QString& typeName) {
  return typeName + u'.' + method;
}

template <class T>
requires std::is_class_v<T> QString QualifiedName(const QString& method, const T* object) {
  if constexpr (requires { object->ClassName(); })
    return QualifiedName(method, object->ClassName());
  else
    return QualifiedName(method, TypeName<T>());
}

template <class T>
QString QualifiedName(const QString& method) {
  return QualifiedName(method, TypeName<T>());
}
