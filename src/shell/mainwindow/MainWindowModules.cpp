#include "shell/mainwindow/MainWindowModules.h"

#include "shell/framework/MvpRegistry.h"
#include "shell/mainwindow/frmMain.h"

void RegisterMainWindowModules(IMvpRegistry& registry) {
  registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TfrmMain>()));
}
