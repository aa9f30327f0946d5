#include "ordering/generation/ImageHandler.h"

#include "document/storage/dtpRasterFormats.h"
#include "foundation/imaging/ImageEnTools.h"
#include "foundation/imaging/ImagingTypes.h"
#include "foundation/imaging/PhotoFile.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Stretch.h"
#include "platform/images/Exif.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Format.h"

namespace {

/// For the page engine, which reduces a JPEG down to the size that it is given.
constexpr QSize NeverReduced(100'000, 100'000), ReducedMost(1, 1);

QString LoadErrorText(const std::exception& error, const QString& file) {
  return Format("Error \"%s\" while trying to load file \"%s\"", {ExceptionMessage(error), file});
}

}  // namespace

TBaseOrderImageHandler::TBaseOrderImageHandler(const TBaseImageHandlerParam& param)
    : FParam(param),
      FIsEngraved(param.ProjectReference.GetItem() &&
                  param.ProjectReference.GetItem()->GetModule() == prmLaser) {}

bool TBaseOrderImageHandler::Validate() const {
  const QString& source = FParam.SourceFilename;
  if (!FileExists(source)) {
    LogError(Format("File \"%s\" not found", {source}));
    return false;
  }
  try {
    if (const TImageFileInfo info = ReadImageInfo(source); info.Width > 0 && info.Height > 0) return true;
    LogError(Format("File \"%s\" not valid", {source}));
  } catch (const std::exception& error) {
    LogError(LoadErrorText(error, source));
  }
  return false;
}

TOrderIssue TBaseOrderImageHandler::Failure() const {
  return {itFailed, CustomersFileName(FParam.ProjectReference, FParam.SourceFilename),
          &FParam.ProjectReference, FParam.Page, FParam.PageCount};
}

void TBaseOrderImageHandler::Execute() const {
  if (!FIsEngraved) return CopySource();
  constexpr TColor black{0}, allButWhite{0xFFFFFE};
  TBitmap32 image = LoadSource();
  ImageEnTools::CastColorRange(image, allButWhite, black, black);
  SaveImageFile(image, FParam.DestFilename, KeptFrom(ReadImageInfo(FParam.SourceFilename), UsualQuality));
}

qint64 TBaseOrderImageHandler::Footprint() const try {
  constexpr qint64 bytesOfSourceAndResult = 2 * sizeof(quint32);
  if (!FileExists(FParam.SourceFilename)) return 0;
  const TImageFileInfo info = ReadImageInfo(FParam.SourceFilename);
  return bytesOfSourceAndResult * info.Width * info.Height;
} catch (const std::exception&) {
  return 0;  // the work itself will tell what is wrong
}

TBitmap32 TBaseOrderImageHandler::LoadSource() const try {
  return TdtpImageFiler::LoadDib(FParam.SourceFilename, NeverReduced);
} catch (const std::exception&) {
  Raise(EInvalidImageData(Format("File \"%s\" could not be loaded", {FParam.SourceFilename}),
                          TSource(FParam.SourceFilename)));
}

bool TBaseOrderImageHandler::CanLoadSource() const try {
  return !TdtpImageFiler::LoadDib(FParam.SourceFilename, ReducedMost).IsEmpty();
} catch (const std::exception& error) {
  LogError(LoadErrorText(error, FParam.SourceFilename));
  return false;
}

void TBaseOrderImageHandler::CopySource() const {
  if (!CopyFileTo(FParam.SourceFilename, FParam.DestFilename))
    Raise(EFileException(
        Format("Could not copy image from \"%s\" to \"%s\"", {FParam.SourceFilename, FParam.DestFilename}),
        TSource(FParam.SourceFilename)));
}

void TBaseOrderImageHandler::SaveImage(const TBitmap32& image, int quality) const {
  const QString file = FolderOf(FParam.DestFilename) + FileNameOf(FParam.DestFilename).toUpper();
  try {
    TJpegOptions options = KeptFrom(ReadImageInfo(FParam.SourceFilename), quality);
    // It lies as the page shows it, and must not be turned once more.
    options.Exif = WithExifOrientation(options.Exif, 1);
    WriteFileSafely(file, EncodeJpeg(image, options));
  } catch (const std::exception&) {
    Raise(EFileException(Format("File \"%s\" could not be saved", {file}), TSource(FParam.SourceFilename)));
  }
}

void TBaseOrderImageHandler::LogError(const QString& text) const {
  GetLogger()->Error(QualifiedName("Validate", this), text);
}

TBitmap32 TBaseOrderImageHandler::PartInSize(const TBitmap32& image, const QRect& part, QSize size) {
  TBitmap32 result;
  result.SetSize(size.width(), size.height());
  StretchBitmap(result, result.Bounds(), image, part, TStretchFilter::Lanczos);
  return result;
}

EInvalidCrop TBaseOrderImageHandler::InvalidCropError(const QString& file, QPoint cropEnd, QSize image) {
  return EInvalidCrop(Format(
      "Crop-values of shape with filename \"%s\" are invalid. CropRight: %d. CropBottom: %d. "
      "ImageWidth: %d. ImageHeight: %d",
      {file, qint64{cropEnd.x()}, qint64{cropEnd.y()}, qint64{image.width()}, qint64{image.height()}}));
}
