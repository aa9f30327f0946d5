/*
 * Prints tags below 10000 or from 20000 on, plus 10099 and 11099, except placeholders and cut
 * marks.
 */
#include "document/shapes/ShapeTags.h"

bool TDtpShapeHelper::IsShapePrintable(int tag, const QString& name) {
  constexpr int otherPrintedComponentTag = 11099;
  if (tag == PlaceholderTag || name == "CUTMARK") return false;
  return tag < FurnitureTag || tag >= NeverFilledTag || tag == PrintedComponentTag ||
         tag == otherPrintedComponentTag;
}
