#pragma once

#include "foundation/core/LoggedObject.h"

/// Between pixels and lengths at a resolution.
/// A resolution that no picture can have raises EInvalidParamException.
class TUnitConverter : public TLoggedInterfacedObject {
  LOGGED_CLASS(TUnitConverter)
 public:
  double PixelToCm(double Pixel, double Dpi);
  double PixelToMm(double Pixel, double Dpi);
  double CmToPixel(double Cm, double Dpi);
  double MmToPixel(double Mm, double Dpi);
};
