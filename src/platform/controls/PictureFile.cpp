/*
 * Chooses between a picture and its finer twin, loads it and notes its pixel ratio, so that a twin
 * of double size takes the same room.
 */
#include "platform/controls/PictureFile.h"

#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"

#include <QGuiApplication>

QImage LoadPicture(const QString& file) {
  const QString fine = ChangeExtension(file, "@2x" + ExtensionOf(file));
  const bool isFine = qGuiApp && qGuiApp->devicePixelRatio() > 1 && FileExists(fine);
  if (!isFine && !FileExists(file)) return {};
  try {
    // The copy has pixels of its own and does not depend on the loaded object, which ends with
    // this line.
    QImage image = LoadImageFile(ResolvePath(isFine ? fine : file)).AsImage().copy();
    image.setDevicePixelRatio(isFine ? 2 : 1);
    return image;
  } catch (const std::exception& error) {
    qWarning("%s: %s", qUtf8Printable(file), error.what());
    return {};
  }
}
