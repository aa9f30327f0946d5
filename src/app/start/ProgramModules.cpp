#include "app/start/ProgramModules.h"

#include "catalogue/ui/CatalogueModules.h"
#include "editors/creative/dialogs/ProjectPreview.h"
#include "projects/ui/ProjectModules.h"
#include "shell/mainwindow/MainWindowModules.h"
#include "shell/services/FrameworkModules.h"

void RegisterProgramModules(IMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterCatalogueModules(registry);
  RegisterProjectModules(registry);
  RegisterPreviewModule(registry);
  RegisterMainWindowModules(registry);
}
