#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/text/Format.h"

#include <QRect>
#include <QString>
#include <QStringList>
#include <QTemporaryDir>

class IOsTools;

/// Converts, crops and resizes picture files of any kind through an outside program. Nothing raises: what
/// went wrong is logged, and the answer is false.
class TImageMagickTools : public TLoggedInterfacedObject {
  LOGGED_CLASS(TImageMagickTools)
 public:
  /// `Program` is the setting "ImageProgram"; without one, "magick" and then "convert" of the system serve.
  /// Without `OsTools` it makes its own on the platform tools of the service registry.
  explicit TImageMagickTools(const QString& PrgDirectory, const QString& Program = {},
                             std::shared_ptr<IOsTools> OsTools = nullptr);

  /// Into sRGB, from the embedded profile or from that of the colour space ("RGB", "GRAY", "CMYK"). The
  /// profile that it came from is left beside the input, as ".icc". The output keeps the input's time of
  /// change.
  bool ConvertToRgb(const QString& ColorSpace, const QString& InputFilename, const QString& OutputFilename);
  bool Crop(const QString& InputFilename, const QString& OutputFilename, const QRect& CropRect);
  /// Fits the picture into the size; its proportions stay.
  bool Resize(const QString& InputFilename, const QString& OutputFilename, int Width, int Height);
  bool CropAndResize(const QString& InputFilename, const QString& OutputFilename, const QRect& CropRect,
                     int TargetWidth, int TargetHeight);

 private:
  IOsTools& GetOsTools();
  bool Run(const QString& input, const QStringList& parameters, const QString& output);
  QString GetEmbeddedProfile(const QString& colorSpace, const QString& input);
  /// The profile of the program folder, or our own where the folder has none.
  QString GetDefaultProfile(const QString& colorSpace);
  bool Refuse(const QString& method, const QString& pattern, std::initializer_list<TFormatValue> values);

  QString FImageMagickFilename, FPathIccProfiles;
  std::shared_ptr<IOsTools> FOsTools;
  QTemporaryDir FWorkFolder;
};
