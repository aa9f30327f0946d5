/*
 * Names and makes the turned copies of a photo. The suffix counts quarters clockwise, and
 * TurnedPhoto uses the same new name for image and thumbnail.
 */
#include "editors/creative/look/TurnedPhotos.h"

#include "foundation/imaging/ImageEnTools.h"
#include "operations/shapes/PictureStore.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

QString TurnedPhotoName(const QString& file, bool clockwise) {
  static const QStringList suffixes{"", "_090", "_180", "_270"};
  QString base = ChangeExtension(FileNameOf(file), {});
  const qsizetype underscore = base.indexOf('_');
  // An underscore followed by something else, as in "IMG_1234", counts as no turn and stays in the
  // name.
  const qsizetype quarters =
      underscore < 0 ? 0 : std::max<qsizetype>(0, suffixes.indexOf(base.mid(underscore, 4)));
  if (quarters > 0) base.truncate(underscore);
  // Three quarters forward are one back: "IMG1" turned anticlockwise gives "IMG1_270", and that
  // turned clockwise gives (3 + 1) % 4 = 0, "IMG1" again.
  return base + suffixes[(quarters + (clockwise ? 1 : 3)) % 4] + ".jpg";
}

std::optional<QString> TurnedPhoto(const TPictureStore& store, const QString& file, bool clockwise) {
  const QString name = FileNameOf(file), turned = TurnedPhotoName(file, clockwise);
  for (const auto fileOf : {&TPictureStore::ImageFile, &TPictureStore::ThumbnailFile}) {
    const QString source = ResolvePath((store.*fileOf)(name)), target = (store.*fileOf)(turned);
    // The first failure ends the loop, so a thumbnail is not tried without its image.
    if (!HasContent(target) && !ImageEnTools::JpegRotate(source, target, clockwise ? 90 : 270)) return {};
  }
  return ResolvePath(store.ThumbnailFile(turned));
}
