#include "basket/model/ProjectFinder.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

namespace {

QString FileIn(const QString& folder, const QString& id) { return WithTrailingSlash(folder) + id + ".prj"; }

}  // namespace

bool TProjectFinder::MayBeIn(const QString& folder, const QString& id) {
  return FileExists(FileIn(folder, id)) || ListFiles(folder, "*.prj").isEmpty();
}

QString TProjectFinder::FileOf(const QString& id) const { return FileIn(FSettings.GetProjectsPath(), id); }

bool TProjectFinder::IsGone(const QString& id) const {
  const QString away = FSettings.GetAwayProjectsPath();
  return !MayBeIn(FSettings.GetProjectsPath(), id) && (away.isEmpty() || !MayBeIn(away, id));
}
