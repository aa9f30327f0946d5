#pragma once

#include <QString>

/// The files of one project lie at known places: "{id}.prj" in the projects folder, and the folder "{id}"
/// beside it, with the page document "{id}.dat" and the copies of both in "Backup".
namespace ProjectPaths {
QString DatFileOf(const QString& projectFile);
QString ProjectFileOf(const QString& datFile);
QString BackupFolderOf(const QString& datFile);  ///< with a trailing "/"
}  // namespace ProjectPaths
