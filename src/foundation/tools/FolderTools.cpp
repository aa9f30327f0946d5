#include "foundation/tools/FolderTools.h"

#include "foundation/tools/FolderServices.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

void FolderTools::GetDirectoryList(const QString& folder, QStringList& list) {
  TFolderOperation().GetDirectoryList(folder, list);
}

int FolderTools::CountFilesInDir(const QString& folder, const QString& mask, bool includeSubfolders) {
  return TFolderOperation().CountFilesInDirMask(folder, mask, includeSubfolders);
}

void FolderTools::DelDirectory(const QString& folder) { DelDir(folder); }
bool FolderTools::DelDir(const QString& folder) { return RemoveFolder(folder); }

bool FolderTools::CompareDir(const QString& source, const QString& target) {
  return !FolderExists(source) || !FolderExists(target) || CopyFolder(source, target, TExisting::Keep);
}

bool FolderTools::CopyDir(const QString& source, const QString& target) {
  return CopyFolder(source, target, TExisting::Replace);
}

qint64 FolderTools::GetDirSize(const QString& folder, bool includeSubfolders) {
  return TFolderAttributeReader().GetSize(folder, includeSubfolders);
}
