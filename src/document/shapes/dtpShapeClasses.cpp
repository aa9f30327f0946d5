#include "document/shapes/dtpShapeClasses.h"

#include "document/shapes/dtpShape.h"

#include <QHash>

namespace {

QHash<QString, TdtpShapeFactory>& Classes() {
  static QHash<QString, TdtpShapeFactory> classes;
  return classes;
}

}  // namespace

void RegisterShapeClass(const QString& name, TdtpShapeFactory factory) {
  if (!Classes().contains(name)) Classes().insert(name, factory);
}

TdtpShapeFactory RetrieveShapeClass(const QString& name) { return Classes().value(name, nullptr); }

void RegisterBaseShapes() { RegisterShapeClass<TdtpShape>("TdtpShape"); }
