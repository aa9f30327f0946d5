/*
 * Hands the registry one newly made builder for each of the two modules it includes here.
 */
#include "shell/services/FrameworkModules.h"

#include "shell/modules/MvpRegistry.h"
#include "shell/services/OsSupportHint.h"
#include "shell/services/SendBugReport.h"

void RegisterFrameworkModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TSOsSupportHintModuleBuilder>());
  registry.Add(std::make_shared<TSendBugReportModuleBuilder>());
}
