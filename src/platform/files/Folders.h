#pragma once

#include "platform/text/DateTime.h"

#include <QString>
#include <QStringList>

#include <vector>

/// What these do with a folder never follows a link out of it, and an empty name is refused (false).
/// Lists come in case-insensitive name order; hidden files count. Masks ("*.jpg", "*.*" for every file,
/// several joined by ";") ignore case. What answers false leaves the reason in errno.

struct TFolderEntry {
  QString Name;
  bool IsFile = false, IsFolder = false;  ///< also of what a link points to
  bool IsLink = false;
};
/// Files and folders directly in the folder; none where there is no folder.
std::vector<TFolderEntry> ListEntries(const QString& folder);

/// Names of the files directly in the folder; none where there is no folder.
QStringList ListFiles(const QString& folder, const QString& mask = "*.*");
QStringList ListFolders(const QString& folder);
/// Full paths, files of subfolders before those of their parent.
QStringList ListFilesDeep(const QString& folder, const QString& mask = "*.*");
bool MatchesMask(QStringView name, QStringView mask);

/// Keeps the modification time. An existing target is replaced only where told so, and then safely.
bool CopyFileTo(const QString& source, const QString& target, bool replace = true);
/// A second name for the same content, which takes neither time nor room; a copy where the volume knows no
/// such thing. Only for files that are replaced when they change, and never written into.
bool LinkFileTo(const QString& source, const QString& target);
/// Across volumes it copies first and deletes then; an original that cannot be deleted stays. The case of a
/// name can be changed so, too.
bool MoveFileTo(const QString& source, const QString& target, bool replace = false);
bool RemoveFile(const QString& file);  ///< true when no such file is left

bool CreateFolder(const QString& folder);  ///< with all parents; true when it exists
/// The folder of a file that is about to be written. Raises EFileError, for the file's own failure would no
/// longer tell that the disk is full.
void CreateFolderFor(const QString& file);
/// What happens to a file that the target has already: the copy fails, replaces it or leaves it.
enum class TExisting { Refuse, Replace, Keep };
/// Into the target, which may exist. A link in the tree is copied as a link.
bool CopyFolder(const QString& source, const QString& target, TExisting existing = TExisting::Refuse);
/// The target must not exist yet. Across volumes it copies first and deletes then, as with a file.
bool MoveFolder(const QString& source, const QString& target);
/// True when no such folder is left. A link in the tree is deleted itself; what it points to stays.
bool RemoveFolder(const QString& folder);
/// Removes the folder `name` that lies directly in `parent`; refuses a name that leads elsewhere.
bool RemoveChildFolder(const QString& parent, const QString& name);

TDateTime FileTime(const QString& file);   ///< of the last change; 0 without a file
qint64 FileSize(const QString& file);      ///< -1 without a file
qint64 FolderSize(const QString& folder);  ///< of all files below it
/// False also for an empty file, for so a synchronised folder shows what is still to come.
bool HasContent(const QString& file);

/// Tells without reading whether a file is still the same. The time counts, too: a file can have its full
/// length before its content.
struct TFileStamp {
  qint64 Size = -1;  ///< -1 without a file
  qint64 Time = 0;   ///< of the last change, in nanoseconds
  bool operator==(const TFileStamp&) const = default;
};
TFileStamp FileStamp(const QString& file);
