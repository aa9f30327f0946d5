#pragma once

#include "foundation/core/LoggedObject.h"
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

/// The same routines for whoever wants to be given them.
class IImageEnTools : public IBaseInterface {
 public:
  virtual bool EnJpegRotate(const QString& aSource, const QString& aDest, float aRound) = 0;
  virtual TBitmap32 EnRotateAndCrop(int angle, const TBitmap32& bmp) = 0;
  virtual void EnImgRotateAndCrop(int angle, TBitmap32& Image) = 0;
  virtual TRotatedSize EnImageSizeAfterRotateAndCrop(int angle, double width, double height) = 0;
  virtual void EnApplyAct(const TImageCorrection& correction, TBitmap32& Image) = 0;
  virtual bool EnIsImageEdited(const QString& Filename, const QStringList& Progs,
                               const QStringList& Ignoreprogs) = 0;
  virtual void CastColorRange(TBitmap32& ImageEn, TColor RangeBeginColor, TColor RangeEndColor,
                              TColor TargetColor) = 0;
};

class TLegacyImageEnTools : public TLoggedInterfacedObject, public IImageEnTools {
  LOGGED_CLASS(TLegacyImageEnTools)
 public:
  bool EnJpegRotate(const QString& aSource, const QString& aDest, float aRound) override;
  TBitmap32 EnRotateAndCrop(int angle, const TBitmap32& bmp) override;
  void EnImgRotateAndCrop(int angle, TBitmap32& Image) override;
  TRotatedSize EnImageSizeAfterRotateAndCrop(int angle, double width, double height) override;
  void EnApplyAct(const TImageCorrection& correction, TBitmap32& Image) override;
  bool EnIsImageEdited(const QString& Filename, const QStringList& Progs,
                       const QStringList& Ignoreprogs) override;
  void CastColorRange(TBitmap32& ImageEn, TColor RangeBeginColor, TColor RangeEndColor,
                      TColor TargetColor) override;
};
