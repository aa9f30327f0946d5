#include "home/window/MainWindowModules.h"

#include "home/window/frmMain.h"
#include "shell/modules/MvpRegistry.h"

void RegisterMainWindowModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TfrmMain>()));
}
