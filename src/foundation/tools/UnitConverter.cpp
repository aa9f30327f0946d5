/*
 * Converts between pixels and lengths by way of inches: pixels over dots per inch, times the inch
 * in the wanted unit, or the reverse. The four methods differ only in direction, inch constant and
 * the method name handed on for an exception.
 */
#include "foundation/tools/UnitConverter.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

namespace {
constexpr double CmPerInch = 2.54, MmPerInch = 25.4;

double FromPixel(double pixel, double dpi, double inch, const QString& method) {
  // Written so that a resolution that is no number fails, too.
  if (!(dpi > 0))
    Raise(EInvalidParamException(Format("Dpi must be positive but was %f", {dpi}), TParamName("Dpi")),
          TRaisedIn(method));
  // 600 pixels at 300 dpi are 2 inches, so 5.08 cm.
  return pixel / dpi * inch;
}

double ToPixel(double length, double dpi, double inch, const QString& method) {
  // Zero passes here because dpi is only a factor: 10 cm then give 0 pixels. FromPixel divides by
  // it and must refuse it.
  if (!(dpi >= 0))
    Raise(EInvalidParamException(Format("Dpi must not be negative but was %f", {dpi}), TParamName("Dpi")),
          TRaisedIn(method));
  return length * dpi / inch;
}
}  // namespace

double TUnitConverter::PixelToCm(double Pixel, double Dpi) {
  return FromPixel(Pixel, Dpi, CmPerInch, QualifiedName("PixelToCm", this));
}
double TUnitConverter::PixelToMm(double Pixel, double Dpi) {
  return FromPixel(Pixel, Dpi, MmPerInch, QualifiedName("PixelToMm", this));
}
double TUnitConverter::CmToPixel(double Cm, double Dpi) {
  return ToPixel(Cm, Dpi, CmPerInch, QualifiedName("CmToPixel", this));
}
double TUnitConverter::MmToPixel(double Mm, double Dpi) {
  return ToPixel(Mm, Dpi, MmPerInch, QualifiedName("MmToPixel", this));
}
