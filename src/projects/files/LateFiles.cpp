/*
 * Decides whether files of a project may still be on their way to this disk. HasLateFiles goes
 * from cheap looks at sizes and empty pictures to loading the project file, whose photos then go
 * through IsLatePhoto one by one; the first late file ends the search. A picture is opened only
 * while HasRested finds it younger than a month.
 */
#include "projects/files/LateFiles.h"

#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/ImageTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/xml/Xml.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectSwap.h"

#include <QFileInfo>

bool HasRested(const QString& place, const QDateTime& now) {
  constexpr int DaysOfRest = 30;
  return QFileInfo(ResolvePath(place)).metadataChangeTime() < now.addDays(-DaysOfRest);
}

bool IsLatePhoto(const QString& ownFolder, const QString& listed, const QDateTime& now) {
  const QString own = ownFolder + FileNameOf(listed), photo = FileExists(own) ? own : listed;
  // Age excuses just a photo with content: one that is empty stays late after thirty days too.
  return !HasContent(photo) || (!HasRested(photo, now) && !ImageTools::IsValidBitmapFile(photo));
}

QStringList EmptyFilesIn(const QString& folder) {
  QStringList names = ListFiles(folder);
  // What a killed program was writing is never finished.
  names.removeIf([&folder](const QString& name) {
    return HasContent(folder + name) || ProjectSwap::IsWorkingName(name);
  });
  return names;
}

bool HasLateFiles(const QString& projectFile, const QDateTime& now) try {
  const QString folder = ProjectPaths::ProjectFolderOf(projectFile);
  const qint64 pages = FileSize(ProjectPaths::DatFileOf(projectFile));
  // An empty page document is late at once. A negative size, for none at all, has to wait until
  // the sections are read, as a project of prints may do without.
  if (!HasContent(projectFile) || pages == 0) return true;
  for (const char* pictures : {"Thumbnails/", "Images/"})
    if (!EmptyFilesIn(folder + pictures).isEmpty()) return true;
  const auto project = TXmlDocument::FromFile(projectFile);
  for (const TXmlNode image : project->Root().Find("images"))
    if (IsLatePhoto(folder + "Thumbnails/", image.AttributeOr("thumbnail"), now) ||
        IsLatePhoto(folder + "Images/", image.AttributeOr("duplicate"), now))
      return true;

  bool isOfPrints = false;
  for (const TXmlNode print : project->Root().Find("sections"))
    if (const QString id = print.AttributeOr("file"); !id.isEmpty()) {
      if (IsLatePhoto(folder + "Images/", id + ".JPG", now)) return true;
      isOfPrints = true;
    }
  return !isOfPrints && pages < 0;
} catch (const std::exception& error) {
  // A damaged list names nothing.
  LogExceptAction("LateFiles", "HasLateFiles", error, eaRemoved, projectFile, llWarn);
  // A locked file may be read another day and counts as late; a damaged one does not.
  return IsPassingFailure(error);
}
