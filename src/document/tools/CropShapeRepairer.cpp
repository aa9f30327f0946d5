/*
 * Tests whether the crop of a photo box still lies inside the full photo and replaces it where it
 * does not. The box stores its crop in pixels of the working copy, so both files have to exist and
 * be measured before the two can be compared. A box that passes keeps its crop and the result is
 * false.
 */
#include "document/tools/CropShapeRepairer.h"

#include "document/tools/FullPhotoCrop.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

namespace {

QSize FullSize(const QString& file) {
  const TImageFileInfo info = ReadImageInfo(file);
  return {info.Width, info.Height};
}

QSize Measure(const QString& file, const QString& document, QSize (*sizeOf)(const QString&)) {
  QSize size;
  try {
    size = sizeOf(file);
  } catch (const std::exception& error) {
    // Whatever the reader throws becomes EInvalidImageData naming both image and document, so
    // callers have one type to handle.
    Raise(EInvalidImageData(
        Format("An Exception %s occured on loading the referenced Image \"%s\" in Project %s",
               {ExceptionClassName(error), file, document}),
        TSource(file)));
  }
  // isEmpty holds as soon as one side is 0 or less, which also catches a reader that fails without
  // throwing.
  if (size.isEmpty())
    Raise(EInvalidImageData(
        Format("Image \"%s\" in project \"%s\" could not be loaded or width and height are invalid",
               {file, document}),
        TSource(file)));
  return size;
}

QString Text(const TCropRect& crop) {
  return Format("left=%d|top=%d|right=%d|bottom=%d",
                {qint64{crop.Left}, qint64{crop.Top}, qint64{crop.Right}, qint64{crop.Bottom}});
}

}  // namespace

bool TDtpCropShapeRepairer::RepairShape(const QString& datFilename, TdtpCropBitmap& cropBitmap) {
  const QString document = FileNameOf(datFilename), workingCopy = cropBitmap.Image().GetFileName();
  if (workingCopy.isEmpty())
    Raise(EInvalidImageData(Format("Document %s contains Shape without Filename", {document}),
                            TSource(datFilename)));
  const QString photo = PrintedPhotoOf(cropBitmap, FolderOf(datFilename) + "Images/");
  // Comes before the test for existing files: a photo of another type is passed over even if it is
  // missing.
  if (!SameText(ExtensionOf(photo), u".JPG")) return false;
  for (const QString& file : {workingCopy, photo})
    if (!FileExists(file)) Raise(EFileNotExists(Format("File \"%s\" not found", {file}), TSource(file)));

  const QSize full = Measure(photo, document, FullSize),
              working = Measure(workingCopy, document, WorkingCopySize);
  cropBitmap.TakePictureSize(working);  // what was never cut needs no repair
  // Read after TakePictureSize, which may still affect the crop. `carriedOver` is in pixels of the
  // full photo, `old` in those of the working copy.
  const TCropRect old = cropBitmap.CropRect(), carriedOver = CarriedOver(old, working, full);
  if (LiesInside(carriedOver, full)) return false;

  const QString place = QualifiedName("RepairShape", this);
  GetLogger()->Warn(
      place, Format("Shape (%s) needs crop-repair. ImageCropRect: Left=%d Top=%d Right=%d "
                    "Bottom=%d ImageSizeInPixel: Width=%d Height=%d",
                    {photo, qint64{carriedOver.Left}, qint64{carriedOver.Top}, qint64{carriedOver.Right},
                     qint64{carriedOver.Bottom}, qint64{full.width()}, qint64{full.height()}}));
  // Made from the size of the working copy, not of the full photo, because that is the unit in
  // which the box keeps its crop.
  const TCropRect crop = DefaultCropRect(working, cropBitmap.DocWidth(), cropBitmap.DocHeight());
  cropBitmap.SetCropRect(crop);
  cropBitmap.SetModified(true);
  // Both rectangles here are in working copy pixels and cannot be compared directly with the
  // numbers of the first warning.
  GetLogger()->Warn(place,
                    Format("Cropvalues repaired in Document \"%s\" for image \"%s\". Old cropRect: %s | "
                           "New cropRect: %s",
                           {datFilename, photo, Text(old), Text(crop)}));
  return true;
}
