/*
 * Loads the download library on demand and hands out its one call, through an object that the
 * whole program shares.
 */
#include "shell/services/Tessary.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

TTessary::TRunTessary* TTessary::GetRunTessary() {
  // FLibrary is filled even when loading fails. It marks the attempt, not the success, and so
  // prevents a second one.
  if (!FLibrary) LoadDll();
  return FRunTessary;
}

void TTessary::LoadDll() {
  const QString file = ResourcesFolder() + "DLL/Tessary.dll";
  FLibrary.emplace(file);
  // A library that lacks the call is of as little use as none.
  FRunTessary = FLibrary->Find<TRunTessary>("RunTessary");
  if (FRunTessary) return;
  TDefaultLogger::GetInstance()->Warn("LoadDllTessary.LoadDll", file + ": " + FLibrary->Error());
  MainApp.GetUIServices()->ShowInfoMessage(_("Mehr herunterladen ist nicht verfügbar"));
}

TTessary& Tessary() {
  static TTessary library;
  return library;
}
