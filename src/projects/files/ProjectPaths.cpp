#include "projects/files/ProjectPaths.h"

#include "platform/files/Paths.h"

QString ProjectPaths::DatFileOf(const QString& projectFile) {
  const QString folder = ChangeExtension(projectFile, "");
  return folder + '/' + FileNameOf(folder) + ".dat";
}

QString ProjectPaths::ProjectFileOf(const QString& datFile) { return FolderOf(datFile).chopped(1) + ".prj"; }

QString ProjectPaths::BackupFolderOf(const QString& datFile) { return FolderOf(datFile) + "Backup/"; }
