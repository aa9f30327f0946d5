/*
 * Has the parent delete the shape; without a parent nothing happens.
 */
#include "document/shapes/ShapeHost.h"

#include "document/shapes/dtpShape.h"

void ShapeHost::ShapeRemove(TdtpShape& shape) {
  if (TdtpShape* parent = shape.Parent()) parent->ShapeRemove(&shape);
}
