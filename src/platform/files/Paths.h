#pragma once

#include <QString>

/// Stored paths come from Windows: backslashes, drives, names in whatever case. They stay as they are in
/// the files that hold them, and pass through here where a file is opened.

/// The folder of the executable, with a trailing "/". "Resources", "Projects", "Temp" and "Log" lie in it.
QString ProgramFolder();
/// For tests: another program folder.
void SetProgramFolder(const QString& folder);
QString ResourcesFolder();  ///< with a trailing "/"

/// A path with this system's own slashes, doubled ones collapsed; a relative path stays relative.
QString NativePath(const QString& path);

/// The spelling under which the file or folder exists, whatever the case of its parts. Of a path that does
/// not exist yet, the folders that do exist: so a new file goes where the old ones lie.
QString ResolvePath(const QString& path);

/// True for an existing regular file (never for a folder or an empty name), whatever its case.
bool FileExists(const QString& path);
bool FolderExists(const QString& path);

/// The last part of a path of any system: "C:\Users\Anna\IMG1.JPG" gives "IMG1.JPG".
QString FileNameOf(const QString& path);
/// Up to and with the last slash of either kind; "" without one.
QString FolderOf(const QString& path);
/// From the last dot of the file name, with it: "x.20240301DAT" gives ".20240301DAT"; "" without one.
QString ExtensionOf(const QString& path);
/// Replaces or removes (with "") the extension.
QString ChangeExtension(const QString& path, const QString& extension);
QString WithTrailingSlash(const QString& folder);

/// Not empty, no slash of either kind, no ":", not "." or "..": safe to append to a folder.
bool IsPlainName(const QString& name);
/// The path that `relative` names below `folder`, or "" when it would lead out of it.
QString PathInside(const QString& folder, const QString& relative);
