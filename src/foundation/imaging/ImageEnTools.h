#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QString>
#include <QStringList>

/// From -100 to 100; 0 changes nothing.
struct TImageCorrection {
  int Contrast = 0, Brightness = 0, Saturation = 0;
};

/// The largest part with the picture's own proportions that shows no empty corner after a turn.
struct TRotatedSize {
  double Width = 0, Height = 0;     ///< of that part
  double CenterX = 0, CenterY = 0;  ///< in the box around the turned picture
};

/// Turning and correcting photos.
namespace ImageEnTools {

/// Saves the photo turned clockwise. Its pixels are upright then, so the camera's note that it lies on its
/// side goes. Errors are logged and give false.
bool JpegRotate(const QString& source, const QString& target, float degrees);

/// Counter-clockwise, without the empty corners.
TBitmap32 RotateAndCrop(int degrees, const TBitmap32& bitmap);
TRotatedSize ImageSizeAfterRotateAndCrop(int degrees, double width, double height);

/// Contrast spreads the channels around their medians, brightness moves them, saturation leaves hue and
/// lightness.
void ApplyAct(TBitmap32& image, const TImageCorrection& correction);

/// By its camera data: a photo without any counts as edited, then the software's name decides (upper and
/// lower case are the same), then whether it was changed after it was taken.
bool IsImageEdited(const QString& file, const QStringList& programs, const QStringList& ignoredPrograms);

/// Gives every pixel from one colour to the other, both included, the target colour. Colours are ordered by
/// their number, $00BBGGRR.
void CastColorRange(TBitmap32& image, TColor rangeBegin, TColor rangeEnd, TColor target);

}  // namespace ImageEnTools
