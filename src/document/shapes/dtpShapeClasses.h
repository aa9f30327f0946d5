#pragma once

#include "document/storage/dtpClassRegistry.h"

class TdtpShape;

using TdtpShapeFactory = TdtpClassRegistry<TdtpShape>::TFactory;

/// The shapes that documents name. Each room has one plain function that registers its own; whoever opens
/// documents calls them first.
TdtpClassRegistry<TdtpShape>& ShapeClasses();

template <class T>
void RegisterShapeClass(const QString& name) {
  ShapeClasses().Register(name, TdtpClassRegistry<TdtpShape>::Make<T>);
}
/// Exact name; null when there is none.
inline TdtpShapeFactory RetrieveShapeClass(const QString& name) { return ShapeClasses().Retrieve(name); }

/// Registers the plain shape.
void RegisterBaseShapes();
