#pragma once

#include "foundation/core/LoggedObject.h"

/// Between pixels and lengths at a resolution.
class IUnitConverter : public IBaseInterface {
 public:
  virtual double PixelToCm(double Pixel, double Dpi) = 0;
  virtual double PixelToMm(double Pixel, double Dpi) = 0;
  virtual double CmToPixel(double Cm, double Dpi) = 0;
  virtual double MmToPixel(double Mm, double Dpi) = 0;
};

/// A resolution that no picture can have raises EInvalidParamException.
class TUnitConverter : public TLoggedInterfacedObject, public IUnitConverter {
  LOGGED_CLASS(TUnitConverter)
 public:
  double PixelToCm(double Pixel, double Dpi) override;
  double PixelToMm(double Pixel, double Dpi) override;
  double CmToPixel(double Cm, double Dpi) override;
  double MmToPixel(double Mm, double Dpi) override;
};
