#include "projects/files/LateFiles.h"

#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/ImageTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/xml/Xml.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectPaths.h"

bool IsLatePhoto(const QString& ownFolder, const QString& listed) {
  const QString own = ownFolder + FileNameOf(listed);
  return !ImageTools::IsValidBitmapFile(FileExists(own) ? own : listed);
}

QStringList EmptyFilesIn(const QString& folder) {
  QStringList names = ListFiles(folder);
  names.removeIf([&folder](const QString& name) { return HasContent(folder + name); });
  return names;
}

bool HasLateFiles(const QString& projectFile) try {
  const QString folder = ProjectPaths::ProjectFolderOf(projectFile);
  const qint64 pages = FileSize(ProjectPaths::DatFileOf(projectFile));
  if (!HasContent(projectFile) || pages == 0) return true;
  for (const char* pictures : {"Thumbnails/", "Images/"})
    if (!EmptyFilesIn(folder + pictures).isEmpty()) return true;
  const auto project = TXmlDocument::FromFile(projectFile);
  for (const TXmlNode image : project->Root().Find("images"))
    if (IsLatePhoto(folder + "Thumbnails/", image.AttributeOr("thumbnail")) ||
        IsLatePhoto(folder + "Images/", image.AttributeOr("duplicate")))
      return true;

  bool isOfPrints = false;
  for (const TXmlNode print : project->Root().Find("sections"))
    if (const QString id = print.AttributeOr("file"); !id.isEmpty()) {
      if (IsLatePhoto(folder + "Images/", id + ".JPG")) return true;
      isOfPrints = true;
    }
  return !isOfPrints && pages < 0;
} catch (const std::exception& error) {
  // A damaged list names nothing.
  LogExceptAction("LateFiles", "HasLateFiles", error, eaRemoved, projectFile, llWarn);
  return IsPassingFailure(error);
}
