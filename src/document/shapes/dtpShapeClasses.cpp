/*
 * Keeps the one registry of shape classes, built at the first call.
 */
#include "document/shapes/dtpShapeClasses.h"

#include "document/shapes/dtpShape.h"

TdtpClassRegistry<TdtpShape>& ShapeClasses() {
  static TdtpClassRegistry<TdtpShape> classes;
  return classes;
}

void RegisterBaseShapes() { RegisterShapeClass<TdtpShape>("TdtpShape"); }
