#include "operations/pool/CorrectedCopy.h"

#include "foundation/imaging/PhotoFile.h"
#include "operations/pool/OutsideConverter.h"
#include "operations/pool/PhotoWorkers.h"
#include "operations/pool/PictureMark.h"
#include "operations/shapes/PictureNames.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Turn.h"
#include "platform/images/Exif.h"
#include "platform/images/Icc.h"
#include "platform/images/ImageFile.h"
#include "platform/images/MemoryRoom.h"
#include "platform/images/PixelClaim.h"
#include "platform/images/Png.h"
#include "platform/images/Upright.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

#include <QScopeGuard>

#include <algorithm>
#include <cerrno>

namespace {
constexpr char CopyModule[] = "CorrectedCopy.MakeCorrectedCopy";

[[noreturn]] void RaiseSystemError(const QString& file) {
  const int reason = errno;
  throw EFileError(file, qt_error_string(reason), reason);
}

QString ColorSpaceOf(const TImageFileInfo& info) {
  if (info.Format == TImageFormat::Jpeg) {
    const bool hasInks = info.ColorSpace == TJpegColorSpace::Cmyk || info.ColorSpace == TJpegColorSpace::Ycck;
    return hasInks ? "CMYK" : info.ColorSpace == TJpegColorSpace::Grey ? "GRAY" : "RGB";
  }
  // Of other kinds only the head of the profile tells.
  const QByteArray named = info.IccProfile.mid(16, 4);
  return named == "CMYK" || named == "GRAY" ? named : "RGB";
}

/// A damaged profile counts as none.
QString ProfileNameOf(const TImageFileInfo& info) {
  const QString name = IccDescription(info.IccProfile);
  return name.isEmpty() ? "sRGB" : name;
}

bool HasOtherProfile(const TImageFileInfo& info) {
  return !ProfileNameOf(info).startsWith("sRGB", Qt::CaseInsensitive);
}

bool NeedsTurn(const TImageFileInfo& info, TCopyRules rules) {
  return rules.Rotate && QuarterTurnsUpright(info.Orientation) != 0;
}

bool IsPngName(const QString& file) { return SameText(ExtensionOf(file), u".PNG"); }

/// Whether the photo becomes its copy byte for byte.
bool NeedsNothing(const TImageFileInfo& photo, const QString& copy, TCopyRules rules) {
  if (HasOtherProfile(photo) || NeedsTurn(photo, rules)) return false;
  if (IsPngName(copy)) return photo.Format == TImageFormat::Png;
  return photo.Format == TImageFormat::Jpeg && !rules.EncodeAnew && !photo.IsProgressive &&
         ColorSpaceOf(photo) == "RGB";
}

/// 1 for a picture that lies across, -1 for one that stands upright.
int LieOf(const TImageFileInfo& info, int quarterTurns) {
  const int across = (info.Width > info.Height) - (info.Width < info.Height);
  return quarterTurns % 2 == 0 ? across : -across;
}

/// Of a copy that names no source: one that is its photo byte for byte never does, and of earlier versions
/// none did. In doubt it is the photo's, which else would come into the project again.
bool MayBeMadeFrom(const TImageFileInfo& photo, const QString& photoFile, const TImageFileInfo& copy,
                   const QString& copyFile) {
  const TCopyRules rules{.EncodeAnew = !SameText(ExtensionOf(photoFile), u".JPG")};
  if (NeedsNothing(photo, copyFile, rules)) return false;
  if (copy.Format == TImageFormat::Jpeg && !copy.HasBestQuality) return false;
  // A TIFF that was not to be turned has lost the note that it lies on its side.
  return LieOf(photo, QuarterTurnsUpright(photo.Orientation)) ==
             LieOf(copy, QuarterTurnsUpright(copy.Orientation)) ||
         (photo.Format == TImageFormat::Other && LieOf(photo, 0) == LieOf(copy, 0));
}

bool IsOpaque(const TBitmap32& picture) {
  return std::ranges::all_of(picture.Pixels(), [](quint32 pixel) { return pixel >= 0xFF000000; });
}

void LayOnWhite(TBitmap32& picture) {
  if (IsOpaque(picture)) return;
  TBitmap32 paper(picture.Width(), picture.Height(), TColor32::FromArgb(255, 255, 255, 255));
  DrawBitmap(paper, {}, picture, TDrawMode::Blend);
  picture = std::move(paper);
}

/// One photo on its way to its copy.
class TCorrection {
 public:
  TCorrection(const QString& photo, const QString& target, TCopyRules rules, TOutsideConverter& converter,
              const std::stop_token& stop)
      : FPhoto(photo),
        FTarget(target),
        FRules(rules),
        FConverter(converter),
        FStop(stop),
        FInfo(ReadImageInfo(photo)),
        FColorSpace(ColorSpaceOf(FInfo)) {}

  QSize Run() {
    // Whoever turns or prints it holds it twice, at four bytes a pixel.
    CheckRoomFor(qint64{FInfo.Width} * FInfo.Height, 8);
    if (FInfo.Format == TImageFormat::Jpeg) LogProperties();
    const QSize size = NeedsNothing(FInfo, FTarget, FRules) ? Copy() : Convert();
    if (IsPngName(FTarget)) CreativeEditorTools::CorrectPngImage(FTarget);
    CopyFileTime(FPhoto, FTarget);
    return size;
  }

 private:
  void LogProperties() const {
    TDefaultLogger::GetInstance()->Info(
        CopyModule,
        Format(
            "Image-properties: Width: %d. Height: %d. DPI: %d. ColorSpace: %s. ICCProfile: %s. "
            "ExifOrientation: %d. Progressive: %s",
            {qint64{FInfo.Width}, qint64{FInfo.Height}, Round(FInfo.DpiX), FColorSpace, ProfileNameOf(FInfo),
             qint64{FInfo.Orientation}, QString(FInfo.IsProgressive ? "True" : "False")}));
  }

  QSize Copy() const {
    if (!CopyFileTo(FPhoto, FTarget)) RaiseSystemError(FTarget);
    return {FInfo.Width, FInfo.Height};
  }

  QSize Convert() {
    const TPixelClaim claim(FInfo, FStop);
    CheckNotStopped(FStop);
    const QByteArray mark = PictureMark(FPhoto, FInfo);
    TJpegOptions options = KeptFrom(FInfo, BestQuality);
    // A TIFF has no block to pass on, and pool and assistant order photos by their copies' dates.
    if (options.Exif.isEmpty() && FInfo.DateTimeOriginal != 0)
      options.Exif = ExifWithDateOfTaking(FromDateTime(FInfo.DateTimeOriginal));
    TBitmap32 picture = LoadImageFile(FPhoto);
    CheckNotStopped(FStop);
    // The decoder of JPEGs has turned inks into sRGB already.
    const bool isConverted = FInfo.Format == TImageFormat::Jpeg && FColorSpace == "CMYK";
    if (HasOtherProfile(FInfo) && !isConverted) {
      const QByteArray wanted = SrgbProfile();
      if (ConvertColors(picture, FInfo.IccProfile, wanted) || ConvertOutside(picture))
        options.IccProfile = wanted;
      else
        TDefaultLogger::GetInstance()->Warn(CopyModule,
                                            Format("Applying ICC-profile for file \"%s\" failed", {FPhoto}));
      CheckNotStopped(FStop);
    }
    if (NeedsTurn(FInfo, FRules)) {
      const int turns = QuarterTurnsUpright(FInfo.Orientation);
      (turns == 1 ? TurnRight : turns == 2 ? TurnAround : TurnLeft)(picture);
      options.Exif = WithExifOrientation(options.Exif, 1);
      CheckNotStopped(FStop);
    }
    const bool isPng = IsPngName(FTarget);
    if (!isPng && FInfo.Format != TImageFormat::Jpeg) LayOnWhite(picture);
    QByteArray copy = isPng ? EncodePng(picture, options.Dpi, TPngCompression::Fast, options.Exif)
                            : EncodeJpeg(picture, options);
    WriteFileSafely(FTarget, WithMarkOfSource(std::move(copy), mark));
    return picture.Bounds().size();
  }

  /// False, and the picture stays as it was decoded, when the outside program cannot help.
  bool ConvertOutside(TBitmap32& picture) const {
    // The program writes beside its input, so it never gets the customer's file. Its output loses nothing.
    const QString input = ChangeExtension(FTarget, ".tmp");
    const QString output = ChangeExtension(FTarget, IsOpaque(picture) ? ".ppm" : ".rgb.png");
    const auto cleanUp = qScopeGuard([&] {
      for (const QString& file : {input, output, ChangeExtension(input, ".icc")}) RemoveFile(file);
    });
    if (!CopyFileTo(FPhoto, input)) RaiseSystemError(input);
    try {
      if (FConverter.ConvertToRgb(FColorSpace, input, output, FStop))
        if (TBitmap32 converted = LoadImageFile(output); converted.Bounds() == picture.Bounds()) {
          picture = std::move(converted);
          return true;
        }
    } catch (const EImportStopped&) {
      throw;
    } catch (const std::exception& error) {
      LogExceptAction("CorrectedCopy", "MakeCorrectedCopy", error, eaRemoved, FPhoto);
    }
    TDefaultLogger::GetInstance()->Warn(
        CopyModule, Format("Image-Magick failed to convert color-profile of image \"%s\"", {FPhoto}));
    return false;
  }

  const QString FPhoto, FTarget;
  const TCopyRules FRules;
  TOutsideConverter& FConverter;
  const std::stop_token FStop;
  const TImageFileInfo FInfo;
  const QString FColorSpace;
};
}  // namespace

QSize MakeCorrectedCopy(const QString& photo, const QString& target, TCopyRules rules,
                        TOutsideConverter& converter, const std::stop_token& stop) {
  if (!CreateFolder(FolderOf(target)) || !RemoveFile(target)) RaiseSystemError(target);
  return TCorrection(photo, target, rules, converter, stop).Run();
}

bool IsCopyOf(const QString& copy, const QString& photo) {
  try {
    const TImageFileInfo photoInfo = ReadImageInfo(photo), copyInfo = ReadImageInfo(copy);
    const QByteArray mark = PictureMark(photo, photoInfo);
    if (PictureMark(copy, copyInfo) == mark) return true;
    const QByteArray source = ReadMarkOfSource(copy);
    return source.isEmpty() ? MayBeMadeFrom(photoInfo, photo, copyInfo, copy) : source == mark;
  } catch (const std::exception&) {
    return true;
  }
}

void MoveCopy(const QString& tempFile, const QString& target) {
  if (!MoveFileTo(tempFile, target)) RaiseSystemError(target);
}
