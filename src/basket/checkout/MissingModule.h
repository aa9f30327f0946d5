#pragma once

#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"

/// Whether the module is part of this program; when it is not, the customer is told so. To be asked before
/// anything is changed.
inline bool CheckModuleAvailable(const QString& actionName) {
  if (MainApp.GetController()->HasModule(actionName)) return true;
  MainApp.GetUIServices()->ShowInfoMessage(_("Diese Funktion gibt es in diesem Programm noch nicht."));
  return false;
}
