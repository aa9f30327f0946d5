#include "editors/creative/poolwindow/PoolLists.h"

#include "editors/creative/context/UseCounts.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/photolist/PhotoList.h"
#include "operations/pool/PoolImages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"
#include "shell/thumbnails/ThumbnailAlbum.h"

#include <QFileInfo>

#include <cmath>

namespace {
QString OpenProjectFolder(const QString& name) {
  return Variables::Project.GetPatch() + Variables::Project.GetName() + '/' + name + '/';
}

void DeleteInsideProject(const QString& file) {
  const auto realFolder = [](const QString& folder) {
    return QFileInfo(ResolvePath(folder)).canonicalFilePath();
  };
  const QString folder = realFolder(FolderOf(file));
  if (folder.isEmpty()) return;
  if (folder == realFolder(OpenProjectFolder("Images")) ||
      folder == realFolder(OpenProjectFolder("Thumbnails")))
    RemoveFile(file);
}

QString PoolImageHint(const TPoolImage& image) {
  QStringList lines = {FileNameOf(image.GetOriginalFilename()),
                       GetDimensionsText({image.GetWidth(), image.GetHeight()}),
                       GetFileSizeText(image.GetImagesFilename())};
  lines.removeAll(QString());
  return lines.join('\n');
}
}  // namespace

void FillPoolList(TPhotoList& list, const TPoolImages& images) {
  list.Clear();
  list.RootFolder = OpenProjectFolder("Thumbnails");
  for (const auto& image : images.GetItems())
    list.AddPhoto(image->GetThumbnailsFilename(), image->GetOriginalFilename());
  list.SetHints([&images](const TThumbnailItem& item) {
    const auto image = images.GetItemByThumbnailsFilename(item.FileName);
    return image ? PoolImageHint(*image) : QString();
  });
  TMustangPeakHelper(ProgramFolder()).LoadThumbnailsAlbum(&list);
  list.UpdateHintVisibility();
  list.SortPhotos();
}

void TakeOverPhotoTimes(const TPoolImages& images) {
  constexpr double Minute = 1.0 / (24 * 60);  // some volumes note no seconds
  for (const auto& image : images.GetItems()) {
    const QString &photo = image->GetImagesFilename(), &thumbnail = image->GetThumbnailsFilename();
    // Touched while it is empty, it would count as newer than the copy that is still to come.
    if (!HasContent(thumbnail)) continue;
    const TDateTime taken = FileTime(photo);
    if (taken != 0 && std::abs(taken - FileTime(thumbnail)) > Minute) CopyFileTime(photo, thumbnail);
  }
}

bool ConfirmRemoval(const TPhotoList& list) {
  const auto count = static_cast<qint64>(list.Selection().size());
  return count == 1 ||
         (count > 1 &&
          MainApp.GetUIServices()->GetUserConfirmation(Format(
              _("Wollen Sie die %d markierten Fotos aus der Bildauswahl entfernen?"), {count})) == ctYes);
}

void DeleteUnusedPoolFiles(const TPoolImage& image, const TUseCounts* useCounts) {
  if (useCounts && useCounts->IsNeeded(image.GetThumbnailsFilename())) return;
  DeleteInsideProject(image.GetImagesFilename());
  DeleteInsideProject(image.GetThumbnailsFilename());
}
