#include "operations/pool/CorrectedCopy.h"

#include "foundation/imaging/PhotoFile.h"
#include "operations/pool/OutsideConverter.h"
#include "operations/pool/PhotoWorkers.h"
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
        FColorSpace(ColorSpaceOf(FInfo)),
        FProfileName(ProfileNameOf(FInfo)) {}

  QSize Run() {
    // Whoever turns or prints it holds it twice, at four bytes a pixel.
    CheckRoomFor(qint64{FInfo.Width} * FInfo.Height, 8);
    if (FInfo.Format == TImageFormat::Jpeg) LogProperties();
    const QSize size = NeedsNothing() ? Copy() : Convert();
    if (IsPngWanted()) CreativeEditorTools::CorrectPngImage(FTarget);
    CopyFileTime(FPhoto, FTarget);
    return size;
  }

 private:
  bool IsPngWanted() const { return SameText(ExtensionOf(FTarget), u".PNG"); }
  bool HasOtherProfile() const { return !FProfileName.startsWith("sRGB", Qt::CaseInsensitive); }
  bool NeedsTurn() const { return FRules.Rotate && QuarterTurnsUpright(FInfo.Orientation) != 0; }
  bool NeedsNothing() const {
    if (HasOtherProfile() || NeedsTurn()) return false;
    if (IsPngWanted()) return FInfo.Format == TImageFormat::Png;
    return FInfo.Format == TImageFormat::Jpeg && !FRules.EncodeAnew && !FInfo.IsProgressive &&
           FColorSpace == "RGB";
  }

  void LogProperties() const {
    TDefaultLogger::GetInstance()->Info(
        CopyModule,
        Format("Image-properties: Width: %d. Height: %d. DPI: %d. ColorSpace: %s. ICCProfile: %s. "
               "ExifOrientation: %d. Progressive: %s",
               {qint64{FInfo.Width}, qint64{FInfo.Height}, Round(FInfo.DpiX), FColorSpace, FProfileName,
                qint64{FInfo.Orientation}, QString(FInfo.IsProgressive ? "True" : "False")}));
  }

  QSize Copy() const {
    if (!CopyFileTo(FPhoto, FTarget)) RaiseSystemError(FTarget);
    return {FInfo.Width, FInfo.Height};
  }

  QSize Convert() {
    const TPixelClaim claim(FInfo, FStop);
    CheckNotStopped(FStop);
    TJpegOptions options = KeptFrom(FInfo, BestQuality);
    // A TIFF has no block to pass on, and pool and assistant order photos by their copies' dates.
    if (options.Exif.isEmpty() && FInfo.DateTimeOriginal != 0)
      options.Exif = ExifWithDateOfTaking(FromDateTime(FInfo.DateTimeOriginal));
    TBitmap32 picture = LoadImageFile(FPhoto);
    CheckNotStopped(FStop);
    // The decoder of JPEGs has turned inks into sRGB already.
    const bool isConverted = FInfo.Format == TImageFormat::Jpeg && FColorSpace == "CMYK";
    if (HasOtherProfile() && !isConverted) {
      const QByteArray wanted = SrgbProfile();
      if (ConvertColors(picture, FInfo.IccProfile, wanted) || ConvertOutside(picture))
        options.IccProfile = wanted;
      else
        TDefaultLogger::GetInstance()->Warn(CopyModule,
                                            Format("Applying ICC-profile for file \"%s\" failed", {FPhoto}));
      CheckNotStopped(FStop);
    }
    if (NeedsTurn()) {
      const int turns = QuarterTurnsUpright(FInfo.Orientation);
      (turns == 1 ? TurnRight : turns == 2 ? TurnAround : TurnLeft)(picture);
      options.Exif = WithExifOrientation(options.Exif, 1);
      CheckNotStopped(FStop);
    }
    if (IsPngWanted()) {
      WriteFileSafely(FTarget, EncodePng(picture, options.Dpi, TPngCompression::Fast, options.Exif));
    } else {
      if (FInfo.Format != TImageFormat::Jpeg) LayOnWhite(picture);
      WriteFileSafely(FTarget, EncodeJpeg(picture, options));
    }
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
  const QString FColorSpace, FProfileName;
};
}  // namespace

QSize MakeCorrectedCopy(const QString& photo, const QString& target, TCopyRules rules,
                        TOutsideConverter& converter, const std::stop_token& stop) {
  if (!CreateFolder(FolderOf(target)) || !RemoveFile(target)) RaiseSystemError(target);
  return TCorrection(photo, target, rules, converter, stop).Run();
}

void MoveCopy(const QString& tempFile, const QString& target) {
  if (!MoveFileTo(tempFile, target)) RaiseSystemError(target);
}
