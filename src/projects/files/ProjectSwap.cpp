#include "projects/files/ProjectSwap.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"

#include <cerrno>

namespace ProjectSwap {
namespace {
constexpr char IncomingName[] = ".velmora-incoming", ReplacedName[] = ".velmora-replaced";

/// Each step tells by the folders whether it is still to do, so this can be run again after a kill.
bool Swap(const QString& projects, const QString& id) {
  const QString incoming = IncomingFolderOf(projects) + id, replaced = projects + ReplacedName + '/' + id;
  if (FolderExists(incoming)) {
    if (FolderExists(projects + id) &&
        !(CreateFolder(FolderOf(replaced)) && MoveFolder(projects + id, replaced)))
      return false;
    if (!MoveFolder(incoming, projects + id)) return false;
  }
  return MoveFileTo(incoming + ".prj", projects + id + ".prj", true);
}

/// Not while they hold the two halves of another swap, which is stuck.
void RemoveWorkingFolders(const QString& projects) {
  if (!ListFiles(IncomingFolderOf(projects), "*.prj").isEmpty()) return;
  for (const char* name : {IncomingName, ReplacedName}) RemoveChildFolder(projects, name);
}
}  // namespace

QString IncomingFolderOf(const QString& projectsFolder) {
  return WithTrailingSlash(projectsFolder) + IncomingName + '/';
}

void SwapIn(const QString& projectsFolder, const QString& id) {
  const QString projects = WithTrailingSlash(projectsFolder);
  if (!IsPlainName(id)) throw EFileError(projects + id, "is no project", EINVAL);
  const QString incoming = IncomingFolderOf(projects) + id, replaced = projects + ReplacedName + '/' + id;
  const bool bringsFolder = FolderExists(incoming);
  if (Swap(projects, id)) return RemoveWorkingFolders(projects);

  const int reason = errno;
  const bool isNewOneOut = !bringsFolder || FolderExists(incoming) || MoveFolder(projects + id, incoming);
  const bool isUndone = isNewOneOut && (!FolderExists(replaced) || MoveFolder(replaced, projects + id));
  // What cannot be undone, on a stick that was pulled, stays for Finish.
  if (isUndone && RemoveFile(incoming + ".prj")) RemoveWorkingFolders(projects);
  throw EFileError(projects + id + ".prj", qt_error_string(reason), reason);
}

void Finish(const QString& projectsFolder) {
  const QString projects = WithTrailingSlash(projectsFolder);
  TProjectRewrite::UndoBrokenOff(projects);
  for (const QString& file : ListFiles(IncomingFolderOf(projects), "*.prj"))
    if (const QString id = ProjectPaths::IdOf(file); IsPlainName(id) && !Swap(projects, id)) return;
  RemoveWorkingFolders(projects);
}

bool IsWorkingName(const QString& name) { return name.startsWith(".velmora-"); }

}  // namespace ProjectSwap
