#include "foundation/tools/FolderServices.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/system/Volumes.h"
#include "platform/text/Format.h"

#include <QFileInfo>

#include <cerrno>
#include <limits>

qint64 TFolderAttributeReader::GetSize(const QString& Dir, bool IncludeSubDirs) {
  if (IncludeSubDirs) return FolderSize(Dir);
  qint64 size = 0;
  for (const TFolderEntry& entry : ListEntries(Dir))
    if (entry.IsFile && !entry.IsLink) size += FileSize(WithTrailingSlash(Dir) + entry.Name);
  return size;
}

bool TFolderAttributeReader::GetDiskSpace(const QString& Directory, qint64& AvailableSpace,
                                          qint64& TotalSpace) {
  if (const auto space = VolumeSpace(Directory)) {
    AvailableSpace = space->Available;
    TotalSpace = space->Total;
    return true;
  }
  GetLogger()->Warn(QualifiedName("GetDiskSpace", this),
                    Format("Call to GetDiskFreeSpaceEx for directory \"%s\" failed. Windows-Error-Code: %d",
                           {Directory, errno}));
  return false;
}

bool TFolderOperation::DeleteDirectory(const QString& Dir) {
  if (!FolderExists(Dir) || RemoveFolder(Dir)) return true;
  GetLogger()->Warn(
      QualifiedName("DeleteDirectory", this),
      Format("Directory \"%s\" could not be deleted. Errorcode: %d", {WithTrailingSlash(Dir), errno}));
  return false;
}

bool TFolderOperation::CopyDirectory(const QString& FromDir, const QString& ToDir) {
  return FolderExists(FromDir) && CreateFolder(ToDir) && ListFilesDeep(ToDir).isEmpty() &&
         CopyFolder(FromDir, ToDir);
}

QStringList TFolderOperation::GetFilesFromDirectory(const QString& Directory, bool IncludeSubDirs,
                                                    const QString& Mask) {
  const QString folder = WithTrailingSlash(ResolvePath(Directory));
  if (!FolderExists(Directory))
    Raise(EDirectoryNotExists(Format("Directory \"%s\" does not exist", {folder}), TSource(folder)));
  if (IncludeSubDirs) return ListFilesDeep(folder, Mask);
  QStringList files = ListFiles(folder, Mask);
  for (QString& file : files) file.prepend(folder);
  return files;
}

bool TFolderOperation::ForceDirectories(const QString& Path) { return CreateFolder(Path); }

QString TFolderOperation::FindFile(const QString& BaseDir, const QString& FilenameWithoutPath,
                                   bool IncludeSubDirs) {
  return FindFile(BaseDir, FilenameWithoutPath, IncludeSubDirs ? std::numeric_limits<int>::max() : 0);
}

QString TFolderOperation::FindFile(const QString& BaseDir, const QString& FilenameWithoutPath,
                                   int RecursionDepth) {
  const QString folder = WithTrailingSlash(ResolvePath(BaseDir));
  for (const TFolderEntry& entry : ListEntries(BaseDir)) {
    if (entry.IsFile && entry.Name.compare(FilenameWithoutPath, Qt::CaseInsensitive) == 0)
      return folder + entry.Name;
    if (!entry.IsFolder || entry.IsLink || RecursionDepth <= 0) continue;
    const QString found = FindFile(folder + entry.Name, FilenameWithoutPath, RecursionDepth - 1);
    if (!found.isEmpty()) return found;
  }
  return {};
}

void TFolderOperation::GetDirectoryList(const QString& Directory, QStringList& FileList) {
  const QString folder = WithTrailingSlash(ResolvePath(Directory));
  const std::vector<TFolderEntry> entries = ListEntries(Directory);
  FileList << folder << QString(69, u'-');
  for (const TFolderEntry& entry : entries) {
    const QFileInfo details(folder + entry.Name);
    const QString kind = entry.IsFolder ? "-DIR-" : details.isWritable() ? "-rw- " : "-r-- ";
    const QString time = FormatDateTime("YYYY-MM-DD HH:NN:SS", ToDateTime(details.lastModified()));
    const QString size = QString::number(entry.IsFolder ? 0 : details.size());
    FileList << Format("%s       %s       %12s       %s", {time, kind, size, entry.Name});
  }
  FileList << QString() << QString();
  for (const TFolderEntry& entry : entries)
    if (entry.IsFolder && !entry.IsLink) GetDirectoryList(folder + entry.Name, FileList);
}

int TFolderOperation::CountFilesInDirMask(const QString& Directory, const QString& Mask,
                                          bool IncludeSubDirs) {
  const QString mask = Mask.isEmpty() ? "*.*" : Mask;
  int count = 0;
  for (const TFolderEntry& entry : ListEntries(Directory)) {
    if (!MatchesMask(entry.Name, mask)) continue;
    if (entry.IsFile)
      ++count;
    else if (entry.IsFolder && IncludeSubDirs && !entry.IsLink)
      count += CountFilesInDirMask(WithTrailingSlash(Directory) + entry.Name, mask, true);
  }
  return count;
}

std::shared_ptr<IFolderAttributeReader> TFolderToolsFactory::CreateFolderAttributeReader() {
  return std::make_shared<TFolderAttributeReader>();
}
std::shared_ptr<IFolderOperation> TFolderToolsFactory::CreateFolderOperation() {
  return std::make_shared<TFolderOperation>();
}
