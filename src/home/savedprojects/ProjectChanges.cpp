#include "home/savedprojects/ProjectChanges.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectSwap.h"

#include <QDateTime>
#include <QScopeGuard>

namespace {
constexpr char DuplicatePlace[] = "frmProjects.btnDuplicateClick";

QString FreeIdLike(const QString& id, const QString& projectsFolder) {
  for (QDateTime stamp = QDateTime::currentDateTime();; stamp = stamp.addSecs(1)) {
    const QString candidate = id.left(4) + stamp.toString("yyMMddHHmmss");
    if (!FileExists(projectsFolder + candidate + ".prj") && !FolderExists(projectsFolder + candidate))
      return candidate;
  }
}

/// Under their old names the copy could never be repaired.
void RenameBackups(const QString& folder, const QString& oldId, const QString& newId) {
  const auto log = TDefaultLogger::GetInstance();
  if (!FolderExists(folder))
    return log->Info(DuplicatePlace,
                     Format("Backup-dir \"%s\" does not exist. Backup-files are not renamed.", {folder}));
  log->Info(DuplicatePlace, "Renaming duplicated backup-files");
  for (const QString& name : ListFiles(folder, "*DAT;*PRJ")) {
    const qsizetype place = name.indexOf(oldId);
    if (place < 0)
      log->Warn(DuplicatePlace,
                Format("Filename of file \"%s\" does not contain the project number of original "
                       "project. File is not renamed",
                       {folder + name}));
    else if (const QString newName = QString(name).replace(place, oldId.size(), newId);
             !MoveFileTo(folder + name, folder + newName))
      log->Warn(DuplicatePlace,
                Format("Could not rename file \"%s\" to \"%s\" in dir \"%s\"", {name, newName, folder}));
  }
}

void SettlePhotos(TXmlNode images, const QString& presentFolder, const QString& finalFolder,
                  ProjectChanges::TWithoutCopy withoutCopy) {
  for (TXmlNode image = images.FirstChild(), next; image; image = next) {
    next = image.Next();
    const bool isTrusted = withoutCopy == ProjectChanges::TWithoutCopy::Keep;
    bool isSettled = true;
    for (const auto& [attribute, folder] :
         {std::pair("duplicate", "Images/"), {"thumbnail", "Thumbnails/"}}) {
      const QString name = FileNameOf(image.AttributeOr(attribute));
      const QString copy = presentFolder + folder + name;
      if (IsPlainName(name) && (FileExists(copy) || !isTrusted))
        image.SetAttribute(attribute, finalFolder + folder + name);
      else
        isSettled = isTrusted;
    }
    if (!isSettled) images.Remove(image);
  }
}

void SettleCopy(const QString& source, const QString& target, const QString& presentFolder,
                const QString& finalFolder, const QString& title) {
  const auto project = TXmlDocument::FromFile(source);
  ProjectChanges::Settle(project->Root(), presentFolder, finalFolder, ProjectChanges::TWithoutCopy::Keep);
  project->Root().SetAttribute("description", title);
  project->Root().RemoveAttribute("transmitted");
  // The boxes lie in the basket with the original, and the copy may never come there.
  project->Root().Child("crosssellings").Clear();
  project->SaveToFile(target);
}
}  // namespace

void ProjectChanges::Rename(const QString& projectFile, const QString& title) {
  const auto project = TXmlDocument::FromFile(projectFile);
  project->Root().SetAttribute("description", title);
  project->SaveToFile(projectFile);
}

QString ProjectChanges::Duplicate(const QString& projectFile, const QString& title) {
  const QString projects = FolderOf(projectFile), oldId = ProjectPaths::IdOf(projectFile);
  ProjectSwap::Finish(projects);
  const auto clearAway = qScopeGuard([&] { ProjectSwap::Finish(projects); });
  const QString newId = FreeIdLike(oldId, projects), copy = ProjectSwap::IncomingFolderOf(projects) + newId;
  TDefaultLogger::GetInstance()->Info(DuplicatePlace,
                                      "CopyDirFrom:" + projects + oldId + "|CopyDirTo:" + projects + newId);
  if (!CreateFolder(copy) || !CopyFolder(projects + oldId, copy) ||
      !MoveFileTo(copy + '/' + oldId + ".dat", copy + '/' + newId + ".dat") || !FlushTree(copy))
    throw EFileError(copy, qt_error_string(errno), errno);
  const QString backups = copy + "/Backup/", finalFolder = projects + newId + '/';
  RenameBackups(backups, oldId, newId);
  // Or a repair would bring back the original's title, and its photos, which may be deleted by then.
  for (const QString& name : ListFiles(backups, "*PRJ")) try {
      SettleCopy(backups + name, backups + name, copy + '/', finalFolder, title);
    } catch (const EXmlSyntaxError&) {
      TDefaultLogger::GetInstance()->Warn(DuplicatePlace, Format("Backup-file \"%s\" is damaged", {name}));
    }
  SettleCopy(projectFile, copy + ".prj", copy + '/', finalFolder, title);
  ProjectSwap::SwapIn(projects, newId);
  return projects + newId + ".prj";
}

bool ProjectChanges::Delete(const QString& projectFile) {
  const QString id = ProjectPaths::IdOf(projectFile);
  return ProjectPaths::IsProjectId(id) && RemoveChildFolder(FolderOf(projectFile), id) &&
         RemoveFile(projectFile);
}

void ProjectChanges::Settle(TXmlNode project, const QString& presentFolder, const QString& finalFolder,
                            TWithoutCopy withoutCopy) {
  // Some readers heed the case of its name: a second list must not slip past.
  for (const TXmlNode list : project)
    if (SameText(list.Name(), u"images")) SettlePhotos(list, presentFolder, finalFolder, withoutCopy);
}
