#include "projects/files/ProjectRewrite.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectPaths.h"

#include <cerrno>

namespace {
constexpr char EarlierName[] = ".velmora-earlier";

QString EarlierFolderIn(const QString& projectsFolder) {
  return WithTrailingSlash(projectsFolder) + EarlierName + '/';
}

/// The earlier project file comes last and goes first: as long as it is there, the rewrite is not whole.
struct TEarlierFiles {
  explicit TEarlierFiles(const QString& projectFile)
      : Folder(EarlierFolderIn(FolderOf(projectFile))),
        Project(Folder + FileNameOf(projectFile)),
        Document(ChangeExtension(Project, ".dat")) {}
  const QString Folder, Project, Document;
};

bool KeepEarlier(const QString& file, const QString& earlier) {
  return LinkFileTo(file, earlier) && FlushToDisk(earlier);
}

/// Renaming does nothing where the two are still one file.
bool PutEarlierBack(const QString& earlier, const QString& file) {
  return !FileExists(earlier) || (MoveFileTo(earlier, file, true) && RemoveFile(earlier));
}

bool UndoRewrite(const QString& projectFile) {
  const TEarlierFiles earlier(projectFile);
  if (!FileExists(earlier.Project) || !FileExists(projectFile))
    return RemoveFile(earlier.Project) && RemoveFile(earlier.Document);
  if (PutEarlierBack(earlier.Document, ProjectPaths::DatFileOf(projectFile)) &&
      PutEarlierBack(earlier.Project, projectFile))
    return true;
  TDefaultLogger::GetInstance()->Warn("TProjectRewrite.Undo", "Earlier state not put back:" + projectFile);
  return false;
}

void RemoveEarlierFolder(const QString& projectsFolder) {
  if (ListFiles(EarlierFolderIn(projectsFolder), "*.prj").isEmpty())
    RemoveChildFolder(projectsFolder, EarlierName);
}
}  // namespace

TProjectRewrite::TProjectRewrite(const QString& projectFile) : FProjectFile(projectFile) {
  const TEarlierFiles earlier(projectFile);
  const QString document = ProjectPaths::DatFileOf(projectFile);
  if (FileExists(earlier.Project)) throw EFileError(earlier.Project, "has not been put back yet", EEXIST);
  if (CreateFolder(earlier.Folder) && RemoveFile(earlier.Document) &&
      (!FileExists(document) || KeepEarlier(document, earlier.Document)) &&
      KeepEarlier(projectFile, earlier.Project) && FlushToDisk(earlier.Folder))
    return;
  const int reason = errno;
  RemoveFile(earlier.Project);
  RemoveEarlierFolder(FolderOf(projectFile));
  throw EFileError(earlier.Project, qt_error_string(reason), reason);
}

TProjectRewrite::~TProjectRewrite() {
  if (UndoRewrite(FProjectFile)) RemoveEarlierFolder(FolderOf(FProjectFile));
}

void TProjectRewrite::Commit() {
  const TEarlierFiles earlier(FProjectFile);
  // The new names must be on the disk before the way back goes. A project need not have a folder.
  FlushToDisk(ProjectPaths::ProjectFolderOf(FProjectFile));
  FlushToDisk(FolderOf(FProjectFile));
  if (!RemoveFile(earlier.Project)) throw EFileError(earlier.Project, qt_error_string(errno), errno);
  FlushToDisk(earlier.Folder);
}

void TProjectRewrite::UndoBrokenOff(const QString& projectsFolder) {
  const QString earlier = EarlierFolderIn(projectsFolder);
  if (!FolderExists(earlier)) return;
  for (const QString& name : ListFiles(earlier, "*.prj"))
    UndoRewrite(WithTrailingSlash(projectsFolder) + name);
  RemoveEarlierFolder(projectsFolder);
}
