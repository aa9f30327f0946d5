#include "document/tools/ProjectPictures.h"

#include "foundation/tools/ImageTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

namespace {

constexpr int WorkingCopySide = 1024;

/// "Resources/..." of a path that leads through a folder of that name; empty for others.
QString ResourceName(const QString& file) {
  const QString path = NativePath(file);
  const qsizetype slash = path.lastIndexOf("/Resources/", -1, Qt::CaseInsensitive);
  return slash < 0 ? QString() : path.mid(slash + 1);
}

bool LiesBelow(const QString& file, const QString& folder) {
  return NativePath(file).startsWith(NativePath(WithTrailingSlash(folder)), Qt::CaseInsensitive);
}

}  // namespace

TProjectPictures::TProjectPictures(const QString& projectsFolder, const QString& projectId)
    : FProjectsFolder(WithTrailingSlash(projectsFolder)), FProjectFolder(FProjectsFolder + projectId) {}

bool TProjectPictures::MustMend(const QString& file) const {
  if (!FileExists(file)) return true;
  return ResourceName(file).isEmpty() ? !LiesBelow(file, FProjectFolder) : !LiesBelow(file, FProjectsFolder);
}

std::optional<QString> TProjectPictures::FindPicture(const QString& file) {
  const QString name = FileNameOf(file), resource = ResourceName(file);
  if (!IsPlainName(name)) return QString();
  if (const QString shipped = PathInside(ProgramFolder(), resource); FileExists(shipped))
    return ResolvePath(shipped);
  const bool isLost = !FileExists(WorkingCopy(name)) && !FileExists(FullCopy(name));
  if (isLost && resource.isEmpty()) return QString();
  if (!(isLost ? LoadFromServer(name) : CompleteCopies(name))) return std::nullopt;
  return WorkingCopy(name);
}

/// Makes the copy that is missing of the other one.
bool TProjectPictures::CompleteCopies(const QString& name) const {
  const QString working = WorkingCopy(name), full = FullCopy(name);
  if (!CreateFolder(FolderOf(working)) || !CreateFolder(FolderOf(full))) return false;
  if (FileExists(working)) return FileExists(full) || CopyFileTo(working, full);
  // Crops count the pixels of the working copy, so the new one must be as large as the old one was.
  return ImageTools::GetThumbnailImageEnAdv(full, working, WorkingCopySide, WorkingCopySide) ||
         CopyFileTo(full, working);
}

bool TProjectPictures::LoadFromServer(const QString& name) {
  const QString loaded = ProgramFolder() + "Temp/" + name;
  if (!CreateFolder(FolderOf(loaded)) || !FServer.LoadImageFromServer(FProjectsFolder, name, loaded))
    return false;
  bool isCopied = true;
  for (const QString& copy : {WorkingCopy(name), FullCopy(name)})
    isCopied = CreateFolder(FolderOf(copy)) && CopyFileTo(loaded, copy) && isCopied;
  RemoveFile(loaded);
  return isCopied;
}

QString TProjectPictures::CopyShippedMask(const QString& file) {
  const QString name = FileNameOf(file), shipped = ResourcesFolder() + "Masks/" + name;
  const QString copy = WorkingCopy(name);
  const bool isThere = IsPlainName(name) && FileExists(shipped);
  return isThere && CreateFolder(FolderOf(copy)) && CopyFileTo(shipped, copy) ? copy : QString();
}
