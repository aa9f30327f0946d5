#include "foundation/imaging/ImageMagickTools.h"

#include "foundation/core/Context.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/imaging/PhotoFile.h"
#include "foundation/tools/OsTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Icc.h"

#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>

namespace {
QString FindProgram(const QString& wanted) {
  if (!wanted.isEmpty()) return IsPlainName(wanted) ? QStandardPaths::findExecutable(wanted) : wanted;
  const QString current = QStandardPaths::findExecutable("magick");
  return current.isEmpty() ? QStandardPaths::findExecutable("convert") : current;
}

QString Geometry(const QRect& rect) {
  return QString("%1x%2+%3+%4").arg(rect.width()).arg(rect.height()).arg(rect.left()).arg(rect.top());
}

/// The edges leave out the last column and row, as the log has always told them.
int Right(const QRect& rect) { return rect.left() + rect.width(); }
int Bottom(const QRect& rect) { return rect.top() + rect.height(); }
}  // namespace

TImageMagickTools::TImageMagickTools(const QString& PrgDirectory, const QString& Program,
                                     std::shared_ptr<IOsTools> OsTools)
    : FImageMagickFilename(FindProgram(Program)),
      FPathIccProfiles(PrgDirectory + "Resources/Icc/"),
      FOsTools(std::move(OsTools)) {}

IOsTools& TImageMagickTools::GetOsTools() {
  if (!FOsTools) FOsTools = std::make_shared<TOsTools>(TContext<IPlatformTools>::GetInstance());
  return *FOsTools;
}

/// The program counts as successful whatever it did, so it writes under a fresh name: an old output can never
/// pass for a new one. Both files get plain names, because the program takes some letters in names for
/// orders.
bool TImageMagickTools::Run(const QString& input, const QStringList& parameters, const QString& output) {
  const QString linked = FWorkFolder.filePath("input" + ExtensionOf(input));
  const QString fresh = FWorkFolder.filePath("output" + ExtensionOf(output));
  RemoveFile(linked);
  RemoveFile(fresh);
  QFile::link(QFileInfo(ResolvePath(input)).absoluteFilePath(), linked);
  const QStringList all = QStringList(linked) + parameters + QStringList(fresh);
  if (!GetOsTools().ShellOpenAndWait(FImageMagickFilename, all, smHide)) return false;
  if (HasContent(fresh)) return MoveFileTo(fresh, output, true);
  GetLogger()->Warn(
      QualifiedName("Run", this),
      Format("ShellOpenAndWait returned true but output-file \"%s\" does not exist. False will be returned",
             {output}));
  return false;
}

bool TImageMagickTools::Refuse(const QString& method, const QString& pattern,
                               std::initializer_list<TFormatValue> values) {
  GetLogger()->Warn(QualifiedName(method, this), Format(pattern, values));
  return false;
}

bool TImageMagickTools::ConvertToRgb(const QString& ColorSpace, const QString& InputFilename,
                                     const QString& OutputFilename) {
  const QString input = ResolvePath(InputFilename), embedded = GetEmbeddedProfile(ColorSpace, input);
  QStringList parameters;
  if (!embedded.isEmpty()) parameters << "-profile" << embedded;
  parameters << "-profile" << GetDefaultProfile("RGB") << "-colorspace"
             << "sRGB"
             << "-type"
             << "truecolor";
  GetLogger()->Info(
      QualifiedName("ConvertToRgb", this),
      Format("Calling \"%s\" with parameters \"%s\"", {FImageMagickFilename, parameters.join(' ')}));
  if (!Run(input, parameters, OutputFilename))
    return Refuse("ConvertToRgb",
                  "Convert color-space \"%s\" of image \"%s\" or saving file to \"%s\" failed",
                  {ColorSpace, InputFilename, OutputFilename});
  CopyFileTime(input, OutputFilename);
  return true;
}

QString TImageMagickTools::GetEmbeddedProfile(const QString& colorSpace, const QString& input) {
  const QString profile = ChangeExtension(input, ".icc"), module = QualifiedName("GetEmbeddedProfile", this);
  GetLogger()->Info(module, Format("Calling file \"%s\" with with parameters \"%s\"",
                                   {FImageMagickFilename, input + ' ' + profile}));
  if (Run(input, {}, profile)) return profile;
  const QString standard = GetDefaultProfile(colorSpace);
  GetLogger()->Warn(
      module,
      Format("Call failed or file \"%s\" does not exist. Returning default embedded icc-profile \"%s\"",
             {profile, standard}));
  return standard;
}

QString TImageMagickTools::GetDefaultProfile(const QString& colorSpace) {
  using TMake = QByteArray (*)();
  const std::pair<const char*, TMake> profiles[] = {
      {"RGB", SrgbProfile}, {"GRAY", GreyProfile}, {"CMYK", PrintProfile}};
  for (const auto& [name, make] : profiles) {
    if (colorSpace != name) continue;
    const QString shipped = ResolvePath(FPathIccProfiles + name + ".icc"),
                  own = FWorkFolder.filePath(QString(name) + ".icc");
    if (FileExists(shipped)) return shipped;
    if (!FileExists(own)) WriteFileSafely(own, make());
    return own;
  }
  return {};
}

bool TImageMagickTools::Crop(const QString& InputFilename, const QString& OutputFilename,
                             const QRect& CropRect) {
  const qint64 left = CropRect.left(), top = CropRect.top(), right = Right(CropRect),
               bottom = Bottom(CropRect);
  if (CropRect.isEmpty())
    return Refuse("Crop",
                  "Wrong crop-values of image \"%s\". Left=%d|Top=%d|Right=%d|Bottom=%d. False is returned",
                  {InputFilename, left, top, right, bottom});
  return Run(InputFilename, {"-crop", Geometry(CropRect)}, OutputFilename) ||
         Refuse("Crop",
                "Cropping image \"%s\" or saving image to \"%s\" failed. Left=%d|Top=%d|Right=%d|Bottom=%d",
                {InputFilename, OutputFilename, left, top, right, bottom});
}

bool TImageMagickTools::Resize(const QString& InputFilename, const QString& OutputFilename, int Width,
                               int Height) {
  if (Width < 1 || Height < 1)
    return Refuse("Resize", "Wrong target-size of image \"%s\". Width=%d|Height=%d. False is returned",
                  {InputFilename, qint64{Width}, qint64{Height}});
  return Run(InputFilename, {"-resize", QString("%1x%2").arg(Width).arg(Height)}, OutputFilename) ||
         Refuse("Resize",
                "Resizing image \"%s\" or saving image to \"%s\" failed. TargetWidth=%d|TargetHeight=%d",
                {InputFilename, OutputFilename, qint64{Width}, qint64{Height}});
}

bool TImageMagickTools::CropAndResize(const QString& InputFilename, const QString& OutputFilename,
                                      const QRect& CropRect, int TargetWidth, int TargetHeight) {
  const qint64 left = CropRect.left(), top = CropRect.top(), right = Right(CropRect),
               bottom = Bottom(CropRect);
  const qint64 width = TargetWidth, height = TargetHeight;
  if (CropRect.isEmpty() || TargetWidth < 1 || TargetHeight < 1)
    return Refuse(
        "CropAndResize",
        "Wrong parameters for image \"%s\". CropLeft=%d|CropTop=%d|CropRight=%d|CropBottom=%d|TargetWidth=%d|"
        "TargetHeight=%d. False is returned",
        {InputFilename, left, top, right, bottom, width, height});
  return Run(InputFilename,
             {"-crop", Geometry(CropRect), "-resize", QString("%1x%2").arg(TargetWidth).arg(TargetHeight)},
             OutputFilename) ||
         Refuse("CropAndResize",
                "Cropping and resizing image \"%s\" or saving image to \"%s\" failed. "
                "Left=%d|Top=%d|Right=%d|Bottom=%d|TargetWidth=%d|TargetHeight=%d",
                {InputFilename, OutputFilename, left, top, right, bottom, width, height});
}
