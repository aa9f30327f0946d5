#include "shell/framework/FrameworkModules.h"

#include "shell/framework/MvpRegistry.h"
#include "shell/framework/OsSupportHint.h"

void RegisterFrameworkModules(IMvpRegistry& registry) {
  registry.Add(std::make_shared<TSOsSupportHintModuleBuilder>());
}
