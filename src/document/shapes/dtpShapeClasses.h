#pragma once

#include <QString>

#include <memory>

class TdtpShape;

using TdtpShapeFactory = std::unique_ptr<TdtpShape> (*)();

/// The classes that documents name. Each room has one plain function that registers its own; whoever opens
/// documents calls them first. The first registration of a name stays.
void RegisterShapeClass(const QString& name, TdtpShapeFactory factory);
/// Exact name; null when there is none.
TdtpShapeFactory RetrieveShapeClass(const QString& name);

template <class T>
void RegisterShapeClass(const QString& name) {
  RegisterShapeClass(name, [] { return std::unique_ptr<TdtpShape>(std::make_unique<T>()); });
}

/// Registers the plain shape.
void RegisterBaseShapes();
