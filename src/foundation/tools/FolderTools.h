#pragma once

#include <QString>
#include <QStringList>

/// Folders for callers that want no object. Copying, deleting and measuring are in platform/files/Folders.h.
namespace FolderTools {
void GetDirectoryList(const QString& folder, QStringList& list);
/// Copies into the target what it lacks; does nothing unless both folders exist. False when a copy failed.
bool CompareDir(const QString& source, const QString& target);
}  // namespace FolderTools
