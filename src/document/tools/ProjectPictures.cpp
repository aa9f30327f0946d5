#include "document/tools/ProjectPictures.h"

#include "foundation/imaging/ImageTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"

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

/// That of a working copy in another project lies beside it; every other picture is its own.
QString FullPhotoOf(const QString& file) {
  const QString folder = FolderOf(file).chopped(1);
  const bool isWorkingCopy = SameText(FileNameOf(folder), u"Thumbnails") && ResourceName(file).isEmpty();
  return isWorkingCopy ? FolderOf(folder) + "Images/" + FileNameOf(file) : file;
}

/// Half a picture would stay so in its copy. A photo needs its full one, too; others need not have any.
bool IsWhole(const QString& file, TProjectPictures::TUse use) {
  const QString full = FullPhotoOf(file);
  const bool needsFull = use == TProjectPictures::TUse::Photo || FileExists(full);
  return ImageTools::IsValidBitmapFile(file) && (!needsFull || ImageTools::IsValidBitmapFile(full));
}

}  // namespace

TProjectPictures::TProjectPictures(const QString& projectsFolder, const QString& projectId)
    : FProjectsFolder(WithTrailingSlash(projectsFolder)), FProjectFolder(FProjectsFolder + projectId) {}

bool TProjectPictures::MustMend(const QString& file) const {
  if (!HasContent(file)) return true;
  return ResourceName(file).isEmpty() ? !LiesInProject(file) : !LiesBelow(file, FProjectsFolder);
}

bool TProjectPictures::LiesInProject(const QString& file) const { return LiesBelow(file, FProjectFolder); }

bool TProjectPictures::IsOfProgram(const QString& file) const {
  const auto liesIn = [&file](const QString& folder) {
    const QString relative = NativePath(file).mid(NativePath(folder).size());
    return LiesBelow(file, folder) && !PathInside(folder, relative).isEmpty();
  };
  return liesIn(FProjectsFolder) || liesIn(ResourcesFolder());
}

std::optional<QString> TProjectPictures::FindPicture(const QString& file, TUse use) {
  const QString name = FileNameOf(file), resource = ResourceName(file);
  if (!IsPlainName(name)) return QString();
  if (const QString shipped = PathInside(ProgramFolder(), resource); FileExists(shipped))
    return ResolvePath(shipped);
  // What is late in the project itself will come there, and nothing else may take its place.
  if (FileExists(WorkingCopy(name)) || FileExists(FullCopy(name)))
    return MakeWorkingCopy(name) ? WorkingCopy(name) : QString();
  const bool isHere = HasContent(file);
  if (!isHere && resource.isEmpty()) return QString();
  // What is late elsewhere will come to where the page finds it now, and then both are copied.
  if (isHere && !IsWhole(file, use)) return QString();
  const bool isCopied = isHere ? CopyIntoProject(file, FullPhotoOf(file)) : LoadFromServer(name);
  return isCopied ? std::optional(WorkingCopy(name)) : std::nullopt;
}

QString TProjectPictures::ConfinedPlace(const QString& file) const {
  const QString resource = ResourceName(file).section('/', 1), name = FileNameOf(file);
  if (const QString shipped = PathInside(ResourcesFolder(), resource);
      !resource.isEmpty() && !shipped.isEmpty())
    return shipped;
  return WorkingCopy(IsPlainName(name) ? name : "lost");
}

/// Never the other way round: a small photo in the place of a late full one would be printed, and a
/// synchronised folder might keep it for good. Of half a photo nothing is made, for that would stay so.
bool TProjectPictures::MakeWorkingCopy(const QString& name) const {
  const QString working = WorkingCopy(name);
  // Crops count the pixels of the working copy, so the new one must be as large as the old one was.
  return HasContent(working) ||
         (CreateFolder(FolderOf(working)) &&
          ImageTools::GetThumbnailImageEnAdv(FullCopy(name), working, WorkingCopySide, WorkingCopySide));
}

/// Masks and cliparts have no full picture.
bool TProjectPictures::CopyIntoProject(const QString& picture, const QString& fullPicture) const {
  const QString working = WorkingCopy(FileNameOf(picture)), full = FullCopy(FileNameOf(picture));
  const bool hasFull =
      !FileExists(fullPicture) || (CreateFolder(FolderOf(full)) && CopyFileTo(fullPicture, full));
  return hasFull && CreateFolder(FolderOf(working)) && CopyFileTo(picture, working);
}

bool TProjectPictures::LoadFromServer(const QString& name) {
  const QString loaded = ProgramFolder() + "Temp/" + name;
  if (!CreateFolder(FolderOf(loaded)) || !FServer.LoadImageFromServer(FProjectsFolder, name, loaded))
    return false;
  const bool isCopied = CopyIntoProject(loaded, loaded);
  RemoveFile(loaded);
  return isCopied;
}

QString TProjectPictures::CopyShipped(const QString& folder, const QString& file) const {
  const QString name = FileNameOf(file), shipped = ResourcesFolder() + folder + '/' + name;
  const QString copy = WorkingCopy(name);
  // Where the project's folder is away, it will bring its own copy back.
  const bool isWanted = IsPlainName(name) && FileExists(shipped) && FolderExists(FolderOf(copy));
  return isWanted && CopyFileTo(shipped, copy) ? copy : QString();
}
