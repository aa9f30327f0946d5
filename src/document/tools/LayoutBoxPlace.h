#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "document/shapes/ShapeAnchors.h"

#include <QtMath>

/// Where the shape for a layout's box goes, in millimetres. The box turns about its middle, a shape about its
/// left top corner.
inline TShapePlace PlaceOfLayoutBox(const TBounds& box, double degrees) {
  const double width = (box.Right - box.Left) / 10.0, height = (box.Bottom - box.Top) / 10.0;
  const double cos = std::cos(qDegreesToRadians(degrees)), sin = std::sin(qDegreesToRadians(degrees));
  return {static_cast<float>(box.Left / 10.0 + (width - cos * width - sin * height) / 2),
          static_cast<float>(box.Top / 10.0 + (height - cos * height + sin * width) / 2),
          static_cast<float>(width), static_cast<float>(height)};
}
