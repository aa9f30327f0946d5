#pragma once

#include "platform/xml/Xml.h"

/// What the list does to a saved project, which is named by its file.
namespace ProjectChanges {

/// Raises, and the file stays as it was.
void Rename(const QString& projectFile, const QString& title);
/// Gives the file of the copy, which needs nothing of the original. Raises, and leaves nothing of the copy.
QString Duplicate(const QString& projectFile, const QString& title);
bool Delete(const QString& projectFile);

/// A photo without a copy in the project keeps the place that its entry names, or, where that cannot be
/// trusted, gets the one where its copy would lie.
enum class TWithoutCopy { Keep, Confine };
/// Points the photos of a project file at the project's own copies. These lie in `presentFolder` now, and in
/// `finalFolder` once the project is in its place; both end with a slash.
void Settle(TXmlNode project, const QString& presentFolder, const QString& finalFolder,
            TWithoutCopy withoutCopy);

}  // namespace ProjectChanges
