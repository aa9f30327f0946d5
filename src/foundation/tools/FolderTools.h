#pragma once

#include <QString>
#include <QStringList>

/// Folders for callers that check a result and want no object. IFolderOperation is the full service.
namespace FolderTools {
void GetDirectoryList(const QString& folder, QStringList& list);
int CountFilesInDir(const QString& folder, const QString& mask, bool includeSubfolders);
/// What cannot be deleted stays.
void DelDirectory(const QString& folder);
bool DelDir(const QString& folder);
/// Copies into the target what it lacks; does nothing unless both folders exist. False when a copy failed.
bool CompareDir(const QString& source, const QString& target);
/// Replaces what the target has already.
bool CopyDir(const QString& source, const QString& target);
qint64 GetDirSize(const QString& folder, bool includeSubfolders);
}  // namespace FolderTools
