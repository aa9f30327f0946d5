#include "app/start/ProgramModules.h"

#include "app/start/WelcomeModule.h"
#include "catalogue/ui/CatalogueModules.h"
#include "projects/ui/ProjectModules.h"
#include "shell/framework/FrameworkModules.h"
#include "shell/framework/MvpRegistry.h"

void RegisterProgramModules(IMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterCatalogueModules(registry);
  RegisterProjectModules(registry);
  registry.Add(std::make_shared<TWelcomeBuilder>());
}
