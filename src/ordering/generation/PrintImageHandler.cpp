#include "ordering/generation/PrintImageHandler.h"

#include "ordering/generation/OrderErrors.h"
#include "platform/files/Paths.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

TPrintOrderImageHandler::TPrintOrderImageHandler(const TBaseImageHandlerParam& param,
                                                 const TPrintArticle& article)
    : TBaseOrderImageHandler(param),
      FPrint(article.GetBaseData()),
      FCorrection{.Contrast = article.GetEffects(ieContrast),
                  .Brightness = article.GetEffects(ieBrightness),
                  .Saturation = article.GetEffects(ieSaturation)} {}

bool TPrintOrderImageHandler::Validate() const {
  return TBaseOrderImageHandler::Validate() && CanLoadSource();
}

TOrderIssue TPrintOrderImageHandler::Failure() const {
  TOrderIssue issue = TBaseOrderImageHandler::Failure();
  if (issue.ErrorSource.isEmpty()) issue.ErrorSource = FileNameOf(FPrint.OriginalFilename);
  return issue;
}

void TPrintOrderImageHandler::Execute() const {
  TBitmap32 image = LoadSource();
  const TImageCrop& crop = FPrint.Crop;
  if (crop.Angle != 0) image = ImageEnTools::RotateAndCrop(crop.Angle, image);

  const int left = std::max(crop.Left, 0), top = std::max(crop.Top, 0);
  const int right = std::min(crop.Right, image.Width()), bottom = std::min(crop.Bottom, image.Height());
  if (right <= left || bottom <= top)
    Raise(InvalidCropError(FParam.SourceFilename, {crop.Right, crop.Bottom}, image.Bounds().size()));
  image = PartInSize(image, {left, top, right - left, bottom - top}, {right - left, bottom - top});

  if (FCorrection.Contrast != 0 || FCorrection.Brightness != 0 || FCorrection.Saturation != 0)
    ImageEnTools::ApplyAct(image, FCorrection);
  if (const QSize size = PrintSize(image.Bounds().size()); size != image.Bounds().size())
    image = Stretched(image, size, TStretchFilter::Lanczos);
  SaveImage(image, UsualQuality);
}

/// The height of a print is its shorter side, whichever way the photo lies.
QSize TPrintOrderImageHandler::PrintSize(QSize cropped) const {
  constexpr qint64 tenthsInInch = 254;
  const qint64 target = (qint64{FPrint.Dpi} * FPrint.Height + tenthsInInch - 1) / tenthsInInch;
  const int shorter = std::min(cropped.width(), cropped.height());
  if (target <= 0 || target >= shorter) return cropped;
  const auto reduced = [&](int side) {
    return static_cast<int>(Round(double(side) * double(target) / shorter));
  };
  return {reduced(cropped.width()), reduced(cropped.height())};
}
