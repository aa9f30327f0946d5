#include "operations/upgrade/PhotoChecks.h"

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
  enum TFinding { Usable, BadPhoto, BadThumbnail };

  explicit TPhotoFolders(const QString& projectFile)
      : Project(ProjectPaths::ProjectFolderOf(projectFile)),
        Images(Project + "Images/"),
        Thumbnails(Project + "Thumbnails/") {}

  bool CanBeRead() const {
    return UpgradeTools::CanReadFolder(Project) &&
           (UpgradeTools::CanReadFolder(Images) || !FolderExists(Images));
  }

  /// Makes the thumbnail anew where needed, and deletes the project's own files of a photo that is of no use.
  TFinding Examine(const QString& photo, const QString& thumbnail) const {
    if (IsLocked(photo)) return Usable;
    if (!ImageTools::IsValidBitmap(photo)) return Discard(photo, thumbnail, BadPhoto);
    if (IsLocked(thumbnail) || ImageTools::IsValidBitmap(thumbnail)) return Usable;
    CreateFolder(Thumbnails);
    if (!LiesIn(thumbnail, Thumbnails)) return BadThumbnail;
    if (ImageTools::GetThumbnailImageEnAdv(photo, thumbnail, ThumbnailSide, ThumbnailSide) &&
        ImageTools::IsValidBitmap(thumbnail))
      return Usable;
    // A full disk must not cost a photo.
    if (ImageTools::IsValidBitmapFile(photo)) throw EFileError(thumbnail, "cannot be written", EIO);
    return Discard(photo, thumbnail, BadThumbnail);
  }

  const QString Project, Images, Thumbnails;

 private:
  static bool IsLocked(const QString& file) {
    return FileExists(file) && !QFile(ResolvePath(file)).open(QIODevice::ReadOnly);
  }

  static bool LiesIn(const QString& file, const QString& folder) {
    return IsPlainName(FileNameOf(file)) && IsSameFolder(FolderOf(file), folder);
  }

  TFinding Discard(const QString& photo, const QString& thumbnail, TFinding finding) const {
    if (LiesIn(photo, Images)) RemoveFile(photo);
    if (LiesIn(thumbnail, Thumbnails)) RemoveFile(thumbnail);
    return finding;
  }
};

QString ComparablePath(const QString& path) { return NativePath(path).toCaseFolded(); }
}  // namespace

void PortalTools::CheckImagePool(TXmlDocument& project, const QString& file) {
  if (!project.Root())
    return UpgradeTools::LogWarning("CheckImagePool",
                                    Format("xmlProject.Root is nil. Filename:\"%s\"", {file}));
  const TPhotoFolders folders(file);
  bool isChanged = false;
  for (TXmlNode image : project.Root().Find("images")) {
    const QString photo = image.AttributeOr("duplicate"), thumbnail = image.AttributeOr("thumbnail");
    const QString ownPhoto = folders.Images + FileNameOf(photo),
                  ownThumbnail = folders.Thumbnails + FileNameOf(thumbnail);
    const bool isInPlace = photo == ownPhoto && thumbnail == ownThumbnail;
    if (isInPlace || (FileSize(photo) > 0 && FileSize(thumbnail) > 0) || FileSize(ownPhoto) <= 0) continue;
    image.SetAttribute("duplicate", ownPhoto);
    image.SetAttribute("thumbnail", ownThumbnail);
    isChanged = true;
  }
  if (isChanged) CreativeEditorTools::SaveProjectFile(project, file, "PortalTools.CheckImagePool");
}

void PortalTools::CheckImagesAndThumbnails(TXmlDocument& project, const QString& file) {
  const auto warn = [](const QString& message) {
    UpgradeTools::LogWarning("CheckImagesAndThumbnails", message);
  };
  const TPhotoFolders folders(file);
  TXmlNode images = project.Root().Find("images");
  if (!images || !folders.CanBeRead()) return;

  QSet<QString> listed;
  for (TXmlNode image = images.FirstChild(), next; image; image = next) {
    next = image.Next();
    if (image.Name().compare("image", Qt::CaseInsensitive) != 0) continue;
    const QString photo = image.AttributeOr("duplicate");
    if (!FileExists(photo)) continue;
    const auto finding = folders.Examine(photo, image.AttributeOr("thumbnail"));
    if (finding == TPhotoFolders::Usable) {
      listed += ComparablePath(photo);
      continue;
    }
    images.Remove(image);
    warn((finding == TPhotoFolders::BadPhoto ? "Invalid Bitmap in prj-File:"
                                             : "Invalid Thumbnail in prj-File:") +
         photo);
  }

  for (const QString& name : ListFiles(folders.Images)) {
    const QString photo = folders.Images + name, thumbnail = folders.Thumbnails + name;
    if (!name.startsWith("IMG") || listed.contains(ComparablePath(photo))) continue;
    const auto finding = folders.Examine(photo, thumbnail);
    if (finding == TPhotoFolders::BadPhoto) warn("Invalid Image:" + photo);
    if (finding == TPhotoFolders::BadThumbnail) warn("Invalid Thumbnail:" + thumbnail);
  }
}
