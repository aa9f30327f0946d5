/*
 * Adds the builder of the backup message to the registry it is given.
 */
#include "projects/ui/ProjectModules.h"

#include "projects/ui/BackupInfo.h"
#include "shell/modules/MvpRegistry.h"

void RegisterProjectModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TBackupInfoModuleBuilder>());
}
