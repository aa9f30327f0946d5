/*
 * Derives the places of a project's files from a single path: "P/7.prj" leads to the folder "P/7/"
 * and to the document "P/7/7.dat".
 */
#include "projects/files/ProjectPaths.h"

#include "platform/files/Paths.h"
#include "projects/files/ProjectSwap.h"

QString ProjectPaths::IdOf(const QString& projectFile) {
  return ChangeExtension(FileNameOf(projectFile), "");
}

QString ProjectPaths::ProjectFolderOf(const QString& projectFile) {
  return ChangeExtension(projectFile, "") + '/';
}

QString ProjectPaths::DatFileOf(const QString& projectFile) {
  return ProjectFolderOf(projectFile) + IdOf(projectFile) + ".dat";
}

// Goes by the folder and not by the document's own name: "P/7/7.dat" gives "P/7/", then "P/7" and
// "P/7.prj".
QString ProjectPaths::ProjectFileOf(const QString& datFile) { return FolderOf(datFile).chopped(1) + ".prj"; }

QString ProjectPaths::BackupFolderOf(const QString& datFile) { return FolderOf(datFile) + "Backup/"; }

bool ProjectPaths::IsProjectId(const QString& id) {
  return IsPlainName(id) && !ProjectSwap::IsWorkingName(id);
}
