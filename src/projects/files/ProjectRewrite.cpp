#include "projects/files/ProjectRewrite.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectPaths.h"

#include <QFile>
#include <QFileInfo>

#include <cerrno>
#include <mutex>

namespace {
constexpr char EarlierName[] = ".velmora-earlier";

/// The projects of the rewrites that are under way, each as often as it has some. The disk cannot tell them
/// from those that a kill has cut off. A move of the projects asks from its own thread.
QStringList RewritesUnderWay;
std::mutex RewritesLock;

QString RewriteKeyOf(const QString& projectFile) {
  return QFileInfo(ResolvePath(FolderOf(projectFile))).canonicalFilePath() + '/' +
         FileNameOf(projectFile).toLower();
}

QString EarlierFolderIn(const QString& projectsFolder) {
  return WithTrailingSlash(projectsFolder) + EarlierName + '/';
}

/// The earlier project file comes last and goes first: as long as it is there, the rewrite is not whole.
/// Inner rewrites keep theirs in folders below, which count for nothing after a kill.
struct TEarlierFiles {
  TEarlierFiles(const QString& projectFile, int depth)
      : Folder(EarlierFolderIn(FolderOf(projectFile)) +
               (depth > 0 ? QString::number(depth) + '/' : QString())),
        Project(Folder + FileNameOf(projectFile)),
        Document(ChangeExtension(Project, ".dat")),
        Mark(ChangeExtension(Project, ".user")) {}
  const QString Folder, Project, Document;
  const QString Mark;  ///< empty; its owner is the user of the rewrite
};

bool SetMark(const QString& mark) {
  return RemoveFile(mark) && QFile(ResolvePath(mark)).open(QIODevice::WriteOnly);
}

bool KeepEarlier(const QString& file, const QString& earlier) {
  return LinkFileTo(file, earlier) && FlushToDisk(earlier);
}

/// Whoever changes a file makes it his own. So one that does not belong to the user of the rewrite was not
/// changed by it, or has been saved by somebody else since. Root is nobody else: he owns what a start with
/// sudo has left of one's own projects.
bool IsOfAnotherUser(const QString& file, const QString& mark) {
  const auto ownerOf = [](const QString& path) { return QFileInfo(ResolvePath(path)).ownerId(); };
  return FileExists(file) && FileExists(mark) && ownerOf(file) != 0 && ownerOf(file) != ownerOf(mark);
}

/// Renaming does nothing where the two are still one file. What may not be replaced, and has not changed,
/// needs no way back, which would come over later work as soon as the rights are there.
bool PutEarlierBack(const QString& earlier, const QString& file, const QString& mark) {
  return !FileExists(earlier) || ((IsOfAnotherUser(file, mark) || MoveFileTo(earlier, file, true) ||
                                   HaveSameContent(earlier, file)) &&
                                  RemoveFile(earlier));
}

bool UndoRewrite(const QString& projectFile, int depth) {
  const TEarlierFiles earlier(projectFile, depth);
  if (!FileExists(earlier.Project) || !FileExists(projectFile))
    return RemoveFile(earlier.Project) && RemoveFile(earlier.Document);
  if (PutEarlierBack(earlier.Document, ProjectPaths::DatFileOf(projectFile), earlier.Mark) &&
      PutEarlierBack(earlier.Project, projectFile, earlier.Mark) && RemoveFile(earlier.Mark))
    return true;
  TDefaultLogger::GetInstance()->Warn("TProjectRewrite.Undo", "Earlier state not put back:" + projectFile);
  return false;
}

void RemoveEarlierFolder(const QString& projectsFolder) {
  if (ListFiles(EarlierFolderIn(projectsFolder), "*.prj").isEmpty())
    RemoveChildFolder(projectsFolder, EarlierName);
}
}  // namespace

TProjectRewrite::TProjectRewrite(const QString& projectFile)
    : FProjectFile(projectFile), FKey(RewriteKeyOf(projectFile)) {
  const std::scoped_lock lock(RewritesLock);
  FDepth = static_cast<int>(RewritesUnderWay.count(FKey));
  const TEarlierFiles earlier(projectFile, FDepth);
  const QString document = ProjectPaths::DatFileOf(projectFile);
  if (FDepth == 0 && FileExists(earlier.Project))
    throw EFileError(earlier.Project, "has not been put back yet", EEXIST);
  if (CreateFolder(earlier.Folder) && RemoveFile(earlier.Project) && RemoveFile(earlier.Document) &&
      SetMark(earlier.Mark) && (!FileExists(document) || KeepEarlier(document, earlier.Document)) &&
      KeepEarlier(projectFile, earlier.Project) && FlushToDisk(earlier.Folder)) {
    RewritesUnderWay << FKey;
    return;
  }
  const int reason = errno;
  RemoveFile(earlier.Project);
  RemoveEarlierFolder(FolderOf(projectFile));
  throw EFileError(earlier.Project, qt_error_string(reason), reason);
}

TProjectRewrite::~TProjectRewrite() {
  if (FHasEnded) return;
  // Pages that could not be put back may still show them.
  if (UndoRewrite(FProjectFile, FDepth))
    for (const QString& file : FNewFiles) RemoveFile(file);
  End();
}

void TProjectRewrite::Commit() {
  if (FHasEnded) return;
  const TEarlierFiles earlier(FProjectFile, FDepth);
  // The new names must be on the disk before the way back goes. A project need not have a folder.
  FlushToDisk(ProjectPaths::ProjectFolderOf(FProjectFile));
  FlushToDisk(FolderOf(FProjectFile));
  if (!RemoveFile(earlier.Project)) throw EFileError(earlier.Project, qt_error_string(errno), errno);
  FlushToDisk(earlier.Folder);
  RemoveFile(earlier.Document);
  RemoveFile(earlier.Mark);
  End();
}

void TProjectRewrite::End() {
  const std::scoped_lock lock(RewritesLock);
  FHasEnded = true;
  RewritesUnderWay.removeOne(FKey);
  RemoveEarlierFolder(FolderOf(FProjectFile));
}

void TProjectRewrite::UndoBrokenOff(const QString& projectsFolder) {
  const QString earlier = EarlierFolderIn(projectsFolder);
  if (!FolderExists(earlier)) return;
  const std::scoped_lock lock(RewritesLock);
  for (const QString& name : ListFiles(earlier, "*.prj"))
    if (const QString file = WithTrailingSlash(projectsFolder) + name;
        !RewritesUnderWay.contains(RewriteKeyOf(file)))
      UndoRewrite(file, 0);
  RemoveEarlierFolder(projectsFolder);
}
