#include "shell/modules/FormResizeLock.h"

#include "platform/forms/MainWindow.h"
#include "shell/state/MainApp.h"

namespace {
IMainModule* ModuleOfMainWindow() {
  return MainWindow() && !MainApp.IsDestroying() ? MainApp.GetController()->GetMainModule() : nullptr;
}
}  // namespace

bool CanFormResize() {
  const IMainModule* main = ModuleOfMainWindow();
  return !main || main->GetCanFormResize();
}

TFormResizeLock::TFormResizeLock() : FCouldResize(CanFormResize()) {
  if (IMainModule* main = ModuleOfMainWindow()) main->SetCanFormResize(false);
}

TFormResizeLock::~TFormResizeLock() {
  if (IMainModule* main = ModuleOfMainWindow()) main->SetCanFormResize(FCouldResize);
}
