/*
 * Loads a picture for showing, preferring an "@2x" file on dense screens when there is one.
 */
#include "platform/ui/PictureFile.h"

#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"

#include <QGuiApplication>

QImage LoadPicture(const QString& file) {
  if (qGuiApp && qGuiApp->devicePixelRatio() > 1) {
    if (const QString fine = ChangeExtension(file, "@2x" + ExtensionOf(file)); FileExists(fine)) {
      QImage image = LoadImageFile(ResolvePath(fine)).AsImage().copy();
      // 200x100 pixels then show as 100x50.
      image.setDevicePixelRatio(2);
      return image;
    }
  }
  return LoadImageFile(ResolvePath(file)).AsImage().copy();
}
