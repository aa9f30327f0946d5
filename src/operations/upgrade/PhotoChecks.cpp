/*
 * Checks the photos a project lists in two separate passes, both of which take their folders from
 * a TPhotoFolders built from the project file's path. CheckImagePool changes only the paths in the
 * document and saves it, while CheckImagesAndThumbnails leaves the document alone and writes only
 * thumbnail files. The second works with the paths it finds, so an entry that still points outside
 * the project's own "Thumbnails" gets no new thumbnail from it.
 */
#include "operations/upgrade/PhotoChecks.h"

#include "document/tools/ProjectPictures.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/FolderPlaces.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "projects/files/ProjectPaths.h"

#include <QFile>
#include <QSet>

#include <cerrno>

namespace {
constexpr int ThumbnailSide = 1024;

/// The two folders in which a project keeps its photos.
class TPhotoFolders {
 public:
  explicit TPhotoFolders(const QString& projectFile)
      : Project(ProjectPaths::ProjectFolderOf(projectFile)),
        Images(Project + "Images/"),
        Thumbnails(Project + "Thumbnails/") {}

  // A missing "Images" folder passes, but one that exists and cannot be read does not.
  bool CanBeRead() const {
    return UpgradeTools::CanReadFolder(Project) &&
           (UpgradeTools::CanReadFolder(Images) || !FolderExists(Images));
  }

  /// Makes it anew where that is needed and the photo allows it.
  void CheckThumbnail(const QString& photo, const QString& thumbnail) const {
    // A thumbnail that cannot be opened cannot be judged either, so it is left alone rather than
    // replaced.
    if (IsLocked(thumbnail) || ImageTools::IsValidBitmap(thumbnail) || !ImageTools::IsValidBitmap(photo))
      return;
    CreateFolder(Thumbnails);
    // The thumbnail path may come from the project file and lead anywhere, so nothing is written
    // unless it names a file directly in this project's folder.
    const bool isOwn = IsPlainName(FileNameOf(thumbnail)) && IsSameFolder(FolderOf(thumbnail), Thumbnails);
    if (!isOwn || ImageTools::GetThumbnailImageEnAdv(photo, thumbnail, ThumbnailSide, ThumbnailSide)) return;
    // On a full disk the next start tries again. The rest of half a photo may still come.
    if (ImageTools::IsValidBitmapFile(photo)) throw EFileError(thumbnail, "cannot be written", EIO);
  }

  // The order of declaration matters: Project is initialised first, and the other two are built
  // from it.
  const QString Project, Images, Thumbnails;

 private:
  static bool IsLocked(const QString& file) {
    return FileExists(file) && !QFile(ResolvePath(file)).open(QIODevice::ReadOnly);
  }
};

QString ComparablePath(const QString& path) { return NativePath(path).toCaseFolded(); }

bool LiesInOtherProject(const QString& photo, const TPhotoFolders& folders) {
  // Without its last slash "D:/Books/12/" gives the parent "D:/Books", so a photo below
  // "D:/Books/13/" counts as another project's and one below "D:/Books/12/" does not.
  const QString projects = FolderOf(folders.Project.chopped(1)), place = ComparablePath(photo);
  return place.startsWith(ComparablePath(projects)) && !place.startsWith(ComparablePath(folders.Project));
}
}  // namespace

void PortalTools::CheckImagePool(TXmlDocument& project, const QString& file) {
  if (!project.Root())
    return UpgradeTools::LogWarning("CheckImagePool",
                                    Format("xmlProject.Root is nil. Filename:\"%s\"", {file}));
  const TPhotoFolders folders(file);
  TProjectPictures pictures(FolderOf(file), ProjectPaths::IdOf(file));
  bool isChanged = false;
  for (TXmlNode image : project.Root().Find("images")) {
    const QString photo = image.AttributeOr("duplicate"), thumbnail = image.AttributeOr("thumbnail");
    const QString ownPhoto = folders.Images + FileNameOf(photo),
                  ownThumbnail = folders.Thumbnails + FileNameOf(thumbnail);
    const bool isInPlace = photo == ownPhoto && thumbnail == ownThumbnail;
    if (isInPlace) continue;
    // The late photos of a book that was split come to its folder, and a move would leave them there.
    const bool isElsewhere = LiesInOtherProject(photo, folders);
    // The result is not read: whether the own copy is there shows in the HasContent test that
    // follows.
    if (isElsewhere) pictures.FindPicture(thumbnail, TProjectPictures::TUse::Photo);
    // Only the own photo must have content. Its thumbnail may be missing, since
    // CheckImagesAndThumbnails can make it from the photo.
    if ((!isElsewhere && HasContent(photo) && HasContent(thumbnail)) || !HasContent(ownPhoto)) continue;
    image.SetAttribute("duplicate", ownPhoto);
    image.SetAttribute("thumbnail", ownThumbnail);
    isChanged = true;
  }
  if (isChanged) CreativeEditorTools::SaveProjectFile(project, file, "PortalTools.CheckImagePool");
}

void PortalTools::CheckImagesAndThumbnails(const TXmlDocument& project, const QString& file) {
  const TPhotoFolders folders(file);
  const TXmlNode images = project.Root().Find("images");
  if (!images || !folders.CanBeRead()) return;

  QSet<QString> listed;
  for (const TXmlNode image : images) {
    const QString photo = image.AttributeOr("duplicate");
    listed += ComparablePath(photo);
    folders.CheckThumbnail(photo, image.AttributeOr("thumbnail"));
  }
  // Photos named "IMG..." that no entry lists get a thumbnail under their own file name.
  for (const QString& name : ListFiles(folders.Images))
    if (const QString photo = folders.Images + name;
        name.startsWith("IMG") && !listed.contains(ComparablePath(photo)))
      folders.CheckThumbnail(photo, folders.Thumbnails + name);
}
