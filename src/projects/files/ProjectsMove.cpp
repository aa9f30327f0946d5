#include "projects/files/ProjectsMove.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Flush.h"
#include "platform/files/FolderPlaces.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "projects/files/LateFiles.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectSwap.h"

#include <QScopeGuard>

#include <algorithm>
#include <cerrno>

namespace {
QStringList ProjectFilesIn(const QString& folder) { return ListFiles(folder, "*.prj"); }

/// Empty for a name such as "...prj", whose folder would be another one's.
QString PlainIdOf(const QString& projectFile) {
  const QString id = ProjectPaths::IdOf(projectFile);
  return ProjectPaths::IsProjectId(id) ? id : QString();
}

/// What systems and synchronising clients put into folders that belong to the customer.
bool IsNobodysContent(const QString& name) {
  static const QStringList Names = {"desktop.ini", "Thumbs.db", "System Volume Information", "$RECYCLE.BIN",
                                    "lost+found"};
  return name.startsWith('.') || Names.contains(name, Qt::CaseInsensitive);
}

bool LiesInProjectOf(const QString& folder, const QString& projects) {
  return std::ranges::any_of(ProjectFilesIn(projects), [&](const QString& file) {
    const QString id = PlainIdOf(file);
    return !id.isEmpty() && IsInsideFolder(folder, WithTrailingSlash(projects) + id);
  });
}

void DeleteMovedProject(const QString& projects, const QString& id) {
  if (!RemoveFile(projects + id + ".prj") || !RemoveChildFolder(projects, id))
    TDefaultLogger::GetInstance()->Warn("TProjectsMove.Run",
                                        "Project \"" + projects + id + "\" cannot be deleted");
}

/// Whether each file of the project lies in the other folder, too, with the same size.
bool HoldsCopy(const QString& folder, const QString& projects, const QString& id) {
  const QString original = WithTrailingSlash(ResolvePath(projects + id)), copy = folder + id + '/';
  return FileSize(folder + id + ".prj") == FileSize(projects + id + ".prj") &&
         std::ranges::all_of(ListFilesDeep(original), [&](const QString& file) {
           return FileSize(copy + file.mid(original.size())) == FileSize(file);
         });
}

void RequireMoveStep(bool isDone, const QString& file) {
  if (const int reason = errno; !isDone) throw EFileError(file, qt_error_string(reason), reason);
}
}  // namespace

TProjectsMove::TProjectsMove(const QString& sourceFolder, const QString& targetFolder)
    : FSourceDir(WithTrailingSlash(sourceFolder)), FTargetDir(WithTrailingSlash(targetFolder)) {}

bool TProjectsMove::Run() {
  if (IsSameFolder(FSourceDir, FTargetDir)) {
    OnCopied({});
    return true;
  }
  if (LiesInProjectOf(FTargetDir, FSourceDir) || LiesInProjectOf(FSourceDir, FTargetDir))
    throw EFileError(FTargetDir, "lies inside a project", EINVAL);
  // One that is gone is not made anew: it may be the place of a stick that was pulled.
  if (!FolderExists(FTargetDir)) throw EFileError(FTargetDir, "does not exist", ENOENT);
  for (const QString& folder : {FSourceDir, FTargetDir}) ProjectSwap::Finish(folder);

  auto undo = qScopeGuard([this] {
    ProjectSwap::Finish(FTargetDir);
    for (const QString& id : FNewIds) DeleteMovedProject(FTargetDir, id);
  });
  if (!CopyProjects()) return false;
  OnCopied(FCopiedIds);
  undo.dismiss();

  for (const QString& file : ProjectFilesIn(FSourceDir)) {
    if (const QString id = PlainIdOf(file); FCopiedIds.contains(id))
      DeleteMovedProject(FSourceDir, id);
    else
      FHasLeftProjects = true;
    OnProgress();
  }
  return true;
}

bool TProjectsMove::CopyProjects() {
  TProjectsMoveConflictMsgResult answer;
  for (const QString& file : ProjectFilesIn(FSourceDir)) {
    const QString id = PlainIdOf(file);
    // Of two names that differ only in case, the second would be taken for the first.
    if (!id.isEmpty() && !FCopiedIds.contains(id, Qt::CaseInsensitive)) {
      const bool isTaken = FileExists(FTargetDir + file) || FolderExists(FTargetDir + id);
      const bool isLate = HasLateFiles(FSourceDir + file);
      // A file alone must neither take the place of a whole project nor be put over that one's pages.
      const bool mayReplace = !isLate && (FolderExists(FSourceDir + id) || !FolderExists(FTargetDir + id));
      if (isTaken && mayReplace && !answer.ForAll) answer = OnConflict(id);
      if (answer.Cancel) return false;
      if (isTaken && !(mayReplace && answer.Replace)) {
        FSkippedIds << id;
      } else if (isLate) {
        FLateIds << id;
      } else {
        if (!isTaken) FNewIds << id;
        (CopyProject(file, id) ? FCopiedIds : FLateIds) << id;
      }
    }
    OnProgress();
  }
  return true;
}

bool TProjectsMove::CopyProject(const QString& file, const QString& id) const {
  const QString incoming = ProjectSwap::IncomingFolderOf(FTargetDir);
  RequireMoveStep(CreateFolder(incoming), incoming);
  if (FolderExists(FSourceDir + id))
    RequireMoveStep(CopyFolder(FSourceDir + id, incoming + id) && FlushTree(incoming + id), FSourceDir + id);
  // Its file decides the swap, so one that may not be on the disk must not stay.
  auto undecide = qScopeGuard([&] { RemoveFile(incoming + id + ".prj"); });
  RequireMoveStep(
      CopyFileTo(FSourceDir + file, incoming + id + ".prj") && FlushToDisk(incoming + id + ".prj"),
      FSourceDir + file);
  undecide.dismiss();
  ProjectSwap::SwapIn(FTargetDir, id);
  // On many sticks, what was renamed is empty until it is flushed again.
  const bool hasFolder = FolderExists(FTargetDir + id);
  RequireMoveStep((!hasFolder || FlushToDisk(FTargetDir + id)) && FlushToDisk(FTargetDir + id + ".prj") &&
                      FlushToDisk(FTargetDir),
                  FTargetDir);
  // Another computer that starts on a shared folder clears away what is under way there.
  if (HoldsCopy(FTargetDir, FSourceDir, id)) return true;
  DeleteMovedProject(FTargetDir, id);
  return false;
}

int TProjectsMove::CountProjects(const QString& folder) {
  return static_cast<int>(ProjectFilesIn(folder).size());
}

qint64 TProjectsMove::RequiredBytes(const QString& folder) {
  const QString projects = WithTrailingSlash(folder);
  qint64 bytes = 0;
  for (const QString& file : ProjectFilesIn(projects))
    if (const QString id = PlainIdOf(file); !id.isEmpty())
      bytes += FileSize(projects + file) + FolderSize(projects + id);
  return bytes + bytes / 10;
}

bool TProjectsMove::IsAllowedTarget(const QString& sourceFolder, const QString& targetFolder) {
  const auto belongsToProject = [target = WithTrailingSlash(targetFolder)](const TFolderEntry& entry) {
    if (IsNobodysContent(entry.Name)) return true;
    // What an earlier move has left there must not bar the way back: projects beyond repair, the folder of a
    // book that was split, to which late photos come, and the photos of a project that was never made.
    const QString project = target + entry.Name + ".prj";
    return entry.IsFolder ? FileExists(project) || FileExists(ProjectPaths::DatFileOf(project)) ||
                                FolderExists(target + entry.Name + "/Images")
                          : SameText(ExtensionOf(entry.Name), u".prj") ||
                                SameText(ExtensionOf(entry.Name), u".damaged_prj");
  };
  return std::ranges::all_of(ListEntries(targetFolder), belongsToProject) &&
         !LiesInProjectOf(targetFolder, sourceFolder) && !LiesInProjectOf(sourceFolder, targetFolder);
}
