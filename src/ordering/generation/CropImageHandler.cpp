/*
 * Cuts the part of a photo that a box shows, reduces it to the pixels needed for print and saves
 * it. TBoxPrint::Of collects the box's data beforehand, with the crop counted in pixels of the
 * working copy; CropIn carries it over to the size of the source photo. Validate logs a missing
 * working copy or a crop outside the photo, and Execute raises for such a crop itself. A source
 * without a JPEG extension is copied as it is, without crop or scaling.
 */
#include "ordering/generation/CropImageHandler.h"

#include "document/tools/FullPhotoCrop.h"
#include "foundation/imaging/ImagingTypes.h"
#include "foundation/imaging/PhotoFile.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

namespace {

QString CropText(const QString& name, const TCropRect& crop) {
  return Format("%0:s.Left=%1:d|%0:s.Top=%2:d|%0:s.Right=%3:d|%0:s.Bottom=%4:d",
                {name, qint64{crop.Left}, qint64{crop.Top}, qint64{crop.Right}, qint64{crop.Bottom}});
}

}  // namespace

TBoxPrint TBoxPrint::Of(TdtpCropBitmap& box, int dpi) {
  const QString workingCopy = box.Image().GetFileName(), name = box.GetName();
  // Only a box with one of these three names can get the best quality, and not if its variant is
  // "img".
  const bool isBackground = name == "BACKGROUND" || name == "BACKGROUNDLEFT" || name == "BACKGROUNDRIGHT";
  // A missing working copy leaves an empty size, by which Validate and CropIn know that the crop
  // has no measure.
  return {.Crop = box.CropRect(),
          .WorkingCopy = FileExists(workingCopy) ? WorkingCopySize(workingCopy) : QSize(),
          .Width = box.DocWidth(),
          .Height = box.DocHeight(),
          .Dpi = dpi,
          .HasBestQuality = isBackground && box.TagVariant() != "img"};
}

bool HasJpegExtension(const QString& file) { return ExtensionToInputImageType(ExtensionOf(file)) == iitJpg; }

bool TCropOrderImageHandler::Validate() const {
  if (!TBaseOrderImageHandler::Validate() || !CanLoadSource()) return false;
  if (FBox.WorkingCopy.isEmpty()) {
    LogError("Image-file for cropbox not found");
    return false;
  }
  // Execute copies such a file without using the crop, so there is nothing to check.
  if (!HasJpegExtension(FParam.SourceFilename)) return true;
  const TImageFileInfo info = ReadImageInfo(FParam.SourceFilename);
  const QSize photo(info.Width, info.Height);
  const TCropRect crop = CropIn(photo);
  if (LiesInside(crop, photo)) return true;
  // Logs the text of the very error that Execute would raise.
  LogError(InvalidCropError(FParam.SourceFilename, {crop.Right, crop.Bottom}, photo).Message());
  return false;
}

void TCropOrderImageHandler::Execute() const {
  const QString files =
      Format("SourceFilename: \"%s\". DestFilename: \"%s\".", {FParam.SourceFilename, FParam.DestFilename});
  LogStage("Beginning with image. " + files);
  if (HasJpegExtension(FParam.SourceFilename)) {
    LogStage("Load image. " + files);
    TBitmap32 image = LoadSource();
    const QSize photo = image.Bounds().size();
    LogStage(Format("Original values of image: Width=%d|Height=%d",
                    {qint64{photo.width()}, qint64{photo.height()}}));
    // Worked out again from the loaded pixels, so the check below does not rest on what Validate
    // read.
    const TCropRect crop = CropIn(photo);
    LogStage(CropText("FCropRect", FBox.Crop));
    LogStage(CropText("ScaledCropRect", crop));
    if (!LiesInside(crop, photo))
      Raise(InvalidCropError(FParam.SourceFilename, {crop.Right, crop.Bottom}, photo));
    LogStage(Format("FDPI=%d|ShapeSize.X=%s|FShapeSize.Y=%s",
                    {qint64{FBox.Dpi}, FloatToText(FBox.Width), FloatToText(FBox.Height)}));

    const QRect part = crop.ToRect();
    const QSize size = PrintSize(part.size());
    // If the print size does not suit the box, the part is still cut out but keeps its own pixels.
    image = PartInSize(image, part, FitsBox(size) ? size : part.size());
    SaveImage(image, FBox.HasBestQuality ? BestQuality : UsualQuality);
  } else {
    CopySource();
  }
  LogStage("Finished");
}

/// Empty when nobody knows which pixels the crop counts.
TCropRect TCropOrderImageHandler::CropIn(QSize photo) const {
  return FBox.WorkingCopy.isEmpty() ? TCropRect() : CarriedOver(FBox.Crop, FBox.WorkingCopy, photo);
}

/// A photo is never enlarged.
QSize TCropOrderImageHandler::PrintSize(QSize cropped) const {
  // Millimetres become inches and then pixels: 100 mm at 300 dpi are 100 / 10 / 2.54 * 300 = 1181.
  const auto pixels = [this](double millimetres) { return Round(millimetres / 10 / 2.54 * FBox.Dpi); };
  const qint64 width = pixels(FBox.Width), height = pixels(FBox.Height);
  // One side that is not reduced is enough to keep both: for a wanted 1181 x 1181, a part of 2000
  // x 1000 stays 2000 x 1000.
  if (width >= cropped.width() || height >= cropped.height()) return cropped;
  return {static_cast<int>(width), static_cast<int>(height)};
}

/// Rounding may leave a thin box no pixels, or far too few on one side.
bool TCropOrderImageHandler::FitsBox(QSize image) const {
  constexpr double shortestSide = 0.001, largestDeviation = 1.5;
  // Keeps zero heights and widths away from the divisions below.
  if (!image.isEmpty() && FBox.Width >= shortestSide && FBox.Height >= shortestSide) {
    // Compares the proportions of image and box. For a box of 100 x 50, an image of 300 x 100
    // gives 3 / 2 = 1.5 and just passes. One of 100 x 100 gives 0.5, whose reciprocal 2 is too
    // much, so deviations count alike in both directions.
    const double deviation = double(image.width()) / image.height() / (double(FBox.Width) / FBox.Height);
    if (std::max(deviation, 1 / deviation) <= largestDeviation) return true;
  }
  // Logged under "Execute", since that is the method that calls this check.
  GetLogger()->Warn(
      QualifiedName("Execute", this),
      Format(
          "Image or image-box has invalid values: ImageWidth=%d|ImageHeight=%d|ShapeWidth=%f|ShapeHeight=%f",
          {qint64{image.width()}, qint64{image.height()}, double{FBox.Width}, double{FBox.Height}}));
  return false;
}

void TCropOrderImageHandler::LogStage(const QString& text) const {
  GetLogger()->Debug(QualifiedName("Execute", this), text);
}
