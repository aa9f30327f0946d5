#pragma once

#include <QString>

/// The files of one project lie at known places: "{id}.prj" in the projects folder, and the folder "{id}"
/// beside it, with the page document "{id}.dat" and the copies of both in "Backup".
namespace ProjectPaths {
QString IdOf(const QString& projectFile);
QString ProjectFolderOf(const QString& projectFile);  ///< with a trailing "/"
QString DatFileOf(const QString& projectFile);
QString ProjectFileOf(const QString& datFile);
QString BackupFolderOf(const QString& datFile);  ///< with a trailing "/"

/// Whether a project with this id lies in a folder of its own, and nowhere else.
bool IsProjectId(const QString& id);
}  // namespace ProjectPaths
