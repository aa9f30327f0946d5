/*
 * Adds the builders for the hint on system support and for the bug report to the registry.
 */
#include "shell/framework/FrameworkModules.h"

#include "shell/framework/MvpRegistry.h"
#include "shell/framework/OsSupportHint.h"
#include "shell/framework/SendBugReport.h"

void RegisterFrameworkModules(IMvpRegistry& registry) {
  registry.Add(std::make_shared<TSOsSupportHintModuleBuilder>());
  registry.Add(std::make_shared<TSendBugReportModuleBuilder>());
}
