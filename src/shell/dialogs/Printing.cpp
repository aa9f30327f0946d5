#include "shell/dialogs/Printing.h"

#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/core/LoggedObject.h"
#include "platform/print/PrintError.h"

void PrintOrTell(const std::function<void()>& print) {
  try {
    print();
  } catch (const EPrintError& error) {
    LogExceptAction("Printing", "PrintOrTell", error, eaRemoved, {}, llWarn);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Der Druck ist fehlgeschlagen. Bitte prüfen Sie, ob der Drucker eingeschaltet und verbunden ist."));
  }
}
