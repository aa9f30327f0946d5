/*
 * Registers the builder of the main window's module, giving it the form class instead of a
 * finished window.
 */
#include "shell/mainwindow/MainWindowModules.h"

#include "shell/mainwindow/frmMain.h"
#include "shell/modules/MvpRegistry.h"

void RegisterMainWindowModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TfrmMain>()));
}
