#include "app/start/ProgramModules.h"

#include "catalogue/ui/CatalogueModules.h"
#include "projects/ui/ProjectModules.h"
#include "shell/mainwindow/MainWindowModules.h"
#include "shell/services/FrameworkModules.h"

void RegisterProgramModules(IMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterCatalogueModules(registry);
  RegisterProjectModules(registry);
  RegisterMainWindowModules(registry);
}
