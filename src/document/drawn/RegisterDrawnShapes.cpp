/*
 * Ties the drawn shape classes, and the plain effect, to the names by which they are created when
 * a document is read.
 */
#include "document/drawn/RegisterDrawnShapes.h"

#include "document/drawn/dtpEffectClasses.h"
#include "document/drawn/dtpExposedMetafile.h"
#include "document/drawn/dtpFreehandShape.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/drawn/dtpLineShape.h"
#include "document/drawn/dtpOutlinedShapes.h"
#include "document/shapes/dtpShapeClasses.h"

// The names are given as text, apart from the C++ types. Whoever renames a class must leave its
// text as it is, or documents that carry the old name no longer find it.
void RegisterDrawnShapes() {
  RegisterShapeClass<TdtpEffectShape>("TdtpEffectShape");
  RegisterShapeClass<TdtpGroupShape>("TdtpGroupShape");
  RegisterShapeClass<TdtpPolygonShape>("TdtpPolygonShape");
  RegisterShapeClass<TdtpEllipseShape>("TdtpEllipseShape");
  RegisterShapeClass<TdtpRectangleShape>("TdtpRectangleShape");
  RegisterShapeClass<TdtpRoundRectShape>("TdtpRoundRectShape");
  RegisterShapeClass<TdtpLineShape>("TdtpLineShape");
  RegisterShapeClass<TdtpFreehandShape>("TdtpFreehandShape");
  RegisterShapeClass<TdtpExposedMetafile>("TdtpExposedMetafile");
  RegisterEffectClass<TdtpEffect>("TdtpEffect", false);
}
