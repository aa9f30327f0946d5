#include "foundation/imaging/ImageTools.h"

#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/PhotoFile.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Icc.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageFile.h"
#include "platform/images/Resolution.h"
#include "platform/images/Thumbnail.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr int FastQuality = 90;
constexpr int LargestForCameraThumbnail = 500;
constexpr char UnitName[] = "ImageTools";

/// A portrait is fitted to the height alone: in narrow boxes its preview is larger than the box.
QSize ThumbnailSize(QSize size, int maxWidth, int maxHeight) {
  if (size.width() <= maxWidth && size.height() <= maxHeight) return size;
  const double aspect = static_cast<double>(size.width()) / size.height();
  QSize fitted(maxWidth, static_cast<int>(Round(maxWidth / aspect)));
  if (aspect < 1 || fitted.height() > maxHeight)
    fitted = {static_cast<int>(Round(aspect * maxHeight)), maxHeight};
  return fitted.boundedTo(size).expandedTo({1, 1});
}

TBitmap32 Reduce(const QByteArray& photo, int maxWidth, int maxHeight, TStretchFilter filter) {
  return LoadReduced(
      photo, [=](QSize size) { return ThumbnailSize(size, maxWidth, maxHeight); }, filter);
}

/// Whether the small picture that the camera put into the file shows no more and no less than the photo does.
bool HasFittingThumbnail(const TImageFileInfo& photo) {
  if (photo.Thumbnail.isEmpty()) return false;
  const TImageFileInfo small = ReadImageInfo(photo.Thumbnail);
  const double difference =
      static_cast<double>(small.Width) / small.Height - static_cast<double>(photo.Width) / photo.Height;
  return std::abs(difference) < 0.02;
}

TBitmap32 MakeThumbnail(const QByteArray& photo, const TImageFileInfo& info, int maxWidth, int maxHeight,
                        ImageTools::TThumbnailFilter thumbnailFilter) {
  const TStretchFilter filter = thumbnailFilter == ImageTools::TThumbnailFilter::Lanczos
                                    ? TStretchFilter::Lanczos
                                    : TStretchFilter::Nearest;
  if (std::max(maxWidth, maxHeight) < LargestForCameraThumbnail) try {
      if (HasFittingThumbnail(info)) return Reduce(info.Thumbnail, maxWidth, maxHeight, filter);
    } catch (const EImageError&) {
      // Many cameras and programs cut it off; the photo itself serves.
    }
  return Reduce(photo, maxWidth, maxHeight, filter);
}
}  // namespace

namespace ImageTools {

double GetCmFromPixel(int pixels, TDpi dpi) {
  return static_cast<double>(pixels) / dpi.Value * CentimetresPerInch;
}

int GetPixelFromCm(TCentimetres length, TDpi dpi) {
  return static_cast<int>(Round(length.Value / CentimetresPerInch * dpi.Value));
}

TJpegScale ScaleJpegImage(QSize size, int maxWidth, int maxHeight) {
  const double ratio =
      std::min(static_cast<double>(size.width()) / maxWidth, static_cast<double>(size.height()) / maxHeight);
  return ratio < 2   ? TJpegScale::Full
         : ratio < 4 ? TJpegScale::Half
         : ratio < 8 ? TJpegScale::Quarter
                     : TJpegScale::Eighth;
}

void GetThumbnailFastFromJPG(const QString& source, const QString& target, int maxWidth, int maxHeight) {
  const QByteArray photo = ReadFile(source);
  const TJpegOptions options = KeptFrom(ReadImageInfo(photo), FastQuality);
  WriteFileSafely(target, EncodeJpeg(Reduce(photo, maxWidth, maxHeight, TStretchFilter::Linear), options));
}

void GetThumbnailImageEn(const QString& source, const QString& target, int maxWidth, int maxHeight,
                         TThumbnailFilter filter) {
  const QByteArray photo = ReadFile(source);
  const TImageFileInfo info = ReadImageInfo(photo);
  const TBitmap32 thumbnail = MakeThumbnail(photo, info, maxWidth, maxHeight, filter);
  try {
    SavePhoto(thumbnail, target, KeptFrom(info, BestQuality));
  } catch (const std::exception&) {
    TDefaultLogger::GetInstance()->Info(QualifiedName("GetThumbnailImageEn", UnitName),
                                        "corrupted File:" + target);
    std::throw_with_nested(EImageError("Error on creating PNG."));
  }
}

TBitmap32 GetThumbnailBitmap(const QString& source, int maxWidth, int maxHeight, TThumbnailFilter filter) {
  const QByteArray photo = ReadFile(source);
  return MakeThumbnail(photo, ReadImageInfo(photo), maxWidth, maxHeight, filter);
}

void WriteThumbnailImageEnAdv(const QString& source, const QString& target, int maxWidth, int maxHeight) {
  const QByteArray photo = ReadFile(source);
  SavePhoto(Reduce(photo, maxWidth, maxHeight, TStretchFilter::Linear), target,
            KeptFrom(ReadImageInfo(photo), BestQuality));
  CopyFileTime(source, target);
}

bool GetThumbnailImageEnAdv(const QString& source, const QString& target, int maxWidth, int maxHeight) {
  try {
    WriteThumbnailImageEnAdv(source, target, maxWidth, maxHeight);
    return true;
  } catch (const std::exception& error) {
    LogExceptAction(UnitName, "GetThumbnailImageEnAdv", error, eaRemoved, source);
    return false;
  }
}

QString ChangeFileFormat(const QString& file) {
  const QString changed = ChangeExtension(file, ".JPG");
  const QString old = ResolvePath(file);
  const QByteArray photo = ReadFile(old);
  WriteFileSafely(changed, EncodeJpeg(LoadImageBytes(photo), KeptFrom(ReadImageInfo(photo), BestQuality)));
  if (ResolvePath(changed) != old) RemoveFile(old);
  return changed;
}

bool ApplyIccProfile(const QString& source, const QString& target) {
  const QByteArray photo = ReadFile(source);
  const TImageFileInfo info = ReadImageInfo(photo);
  if (info.BitsPerPixel != 24) return false;
  TBitmap32 bitmap = LoadImageBytes(photo);
  const QString profile = ResourcesFolder() + "Icc/sRGB.icm";
  const QByteArray wanted = FileExists(profile) ? ReadFile(profile) : SrgbProfile();
  if (!info.IccProfile.isEmpty() && !ConvertColors(bitmap, info.IccProfile, wanted)) return false;
  TJpegOptions options = KeptFrom(info, BestQuality);
  options.IccProfile = wanted;
  WriteFileSafely(target, EncodeJpeg(bitmap, options));
  return true;
}

bool IsValidBitmap(const QString& file) {
  if (!FileExists(file)) return false;
  try {
    const TImageFileInfo info = ReadImageInfo(file);
    return info.Width != 0 && info.Height != 0;
  } catch (const std::exception& error) {
    LogExceptAction(UnitName, "IsValidBitmap", error, eaRemoved, file, llInfo);
    return false;
  }
}

bool IsValidBitmapFile(const QString& file) {
  try {
    return !LoadImageFile(file, TJpegScale::Eighth).IsEmpty();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Warn(QualifiedName("IsValidBitmapFile", UnitName),
                                        Format("File \"%s\" has an internal error.", {file}));
    LogExceptAction(UnitName, "IsValidBitmapFile", error, eaRemoved, file, llInfo);
    return false;
  }
}

}  // namespace ImageTools
