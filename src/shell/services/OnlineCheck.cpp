/*
 * Asks a checker newly made by the transfer factory and returns its answer; a warning appears only
 * on failure with `reply` set.
 */
#include "shell/services/OnlineCheck.h"

#include "foundation/core/Context.h"
#include "foundation/net/NetTransfer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

bool CheckOnline(bool reply) {
  if (TContext<INetTransferFactory>::GetInstance()->CreateOnlineChecker()->CanConnect()) return true;
  if (reply)
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Bitte überprüfen Sie Ihre Internetverbindung\rund versuchen Sie es später nochmal."));
  return false;
}
