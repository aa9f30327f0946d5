#include "app/start/ProgramModules.h"

#include "app/start/WelcomeModule.h"
#include "catalogue/ui/CatalogueModules.h"
#include "shell/framework/FrameworkModules.h"
#include "shell/framework/MvpRegistry.h"

void RegisterProgramModules(IMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterCatalogueModules(registry);
  registry.Add(std::make_shared<TWelcomeBuilder>());
}
