/*
 * Offers folder calls as plain functions; the listing borrows a temporary TFolderOperation that
 * lives for that one call.
 */
#include "foundation/tools/FolderTools.h"

#include "foundation/tools/FolderServices.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

void FolderTools::GetDirectoryList(const QString& folder, QStringList& list) {
  TFolderOperation().GetDirectoryList(folder, list);
}

bool FolderTools::CompareDir(const QString& source, const QString& target) {
  // The order matters: a missing folder ends the test with true before CopyFolder can run.
  return !FolderExists(source) || !FolderExists(target) || CopyFolder(source, target, TExisting::Keep);
}
