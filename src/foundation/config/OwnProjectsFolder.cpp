#include "foundation/config/OwnProjectsFolder.h"

#include "platform/files/FolderPlaces.h"
#include "platform/files/Paths.h"

QString OwnProjectsFolder() { return ProgramFolder() + "Projects/"; }

bool IsOwnProjectsFolder(const QString& folder) {
  return WithTrailingSlash(folder) == OwnProjectsFolder() || IsSameFolder(folder, OwnProjectsFolder());
}
