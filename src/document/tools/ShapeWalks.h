#pragma once

#include "document/shapes/dtpShape.h"

/// The shapes of a page or group, back to front. A copy: they may be deleted while it is walked.
inline std::vector<TdtpShape*> ShapesOf(const TdtpShape& parent) {
  std::vector<TdtpShape*> shapes;
  for (int i = 0; i < parent.GetShapeCount(); ++i) shapes.push_back(parent.GetShapes(i));
  return shapes;
}
