/*
 * Compares boxes with a tolerance for rounding and computes the aspect ratio of photos.
 */
#include "catalogue/types/LayoutRecords.h"

#include "foundation/core/Exceptions.h"

#include <cstdlib>

bool TBounds::IsNear(const TBounds& other) const {
  // Each edge is judged alone, so nearness does not carry over: a left edge of 10 is near 11, and
  // 11 near 12, but 10 is not near 12.
  return std::abs(Left - other.Left) <= 1 && std::abs(Top - other.Top) <= 1 &&
         std::abs(Right - other.Right) <= 1 && std::abs(Bottom - other.Bottom) <= 1;
}

double TInputImage::AspectRatio() const {
  if (Height == 0) Raise(EDivisionByZero("Cannot calculate aspect-ratio"));
  // The cast keeps the fraction: 3 by 2 gives 1.5, where whole numbers would give 1.
  return static_cast<double>(Width) / Height;
}

bool TLayoutBoxInfo::operator==(const TLayoutBoxInfo& other) const {
  return Angle == other.Angle && Bounds.IsNear(other.Bounds) && InputImageId == other.InputImageId;
}

bool TImageBoxInfo::operator==(const TImageBoxInfo& other) const {
  return Angle == other.Angle && Bounds.IsNear(other.Bounds) && Filename == other.Filename;
}
