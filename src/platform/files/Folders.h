#pragma once

#include <QString>
#include <QStringList>

/// What these do with a folder never follows a link out of it, and an empty name is refused (false).
/// Lists come in case-insensitive name order; hidden files count. Masks ("*.jpg", "*.*" for every file,
/// several joined by ";") ignore case.

/// Names of the files directly in the folder.
QStringList ListFiles(const QString& folder, const QString& mask = "*.*");
QStringList ListFolders(const QString& folder);
/// Full paths, files of subfolders before those of their parent.
QStringList ListFilesDeep(const QString& folder, const QString& mask = "*.*");

/// Keeps the modification time. An existing target is replaced only where told so, and then safely.
bool CopyFileTo(const QString& source, const QString& target, bool replace = true);
/// Across volumes it copies first and deletes then.
bool MoveFileTo(const QString& source, const QString& target, bool replace = false);
bool RemoveFile(const QString& file);

bool CreateFolder(const QString& folder);  ///< with all parents; true when it exists
bool CopyFolder(const QString& source, const QString& target);
/// A link in the tree is deleted itself; what it points to stays.
bool RemoveFolder(const QString& folder);
/// Removes the folder `name` that lies directly in `parent`; refuses a name that leads elsewhere.
bool RemoveChildFolder(const QString& parent, const QString& name);

qint64 FileSize(const QString& file);  ///< -1 without a file
qint64 FolderSize(const QString& folder);
