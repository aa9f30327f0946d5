/*
 * Runs calls to the design service in a loop that ends with success, a failure the customer knows
 * of, or a raised user error. It also owns the wait window, whose progress bar is moved by the
 * overrides of IDesignServiceUI. After a false from Run, LastFailure names the cause.
 */
#include "editors/creative/calendar/DesignCalls.h"

#include "foundation/core/Context.h"
#include "foundation/net/NetTransfer.h"
#include "platform/application/Messages.h"
#include "shell/state/MainApp.h"
#include "shell/state/UserErrorCodes.h"

#include <QProgressBar>

bool TDesignCalls::Run(TSubject subject, const std::function<void()>& call) {
  for (;;) {
    try {
      // A repeated pass opens the window again, because the failure before it has closed it.
      if (subject == Layers) ShowWaitWindow();
      call();
      return true;
    } catch (const std::exception& error) {
      if (!IsConnectionFailure(error) && !IsServiceDown(error)) {
        LogExceptAction("TDesignCalls", "Run", error, eaWrapped);
        Raise(EUserException(UserError(subject == Catalogue ? 71 : 76)));
      }
      LogExceptAction("TDesignCalls", "Run", error, eaRemoved);
      FLastFailure = {ExceptionClassName(error), ExceptionMessage(error)};
      // A connection failure counts as offline only if the checker gets no connection either;
      // otherwise it is treated like a service that is down.
      const bool isOffline =
          IsConnectionFailure(error) &&
          !TContext<INetTransferFactory>::GetInstance()->CreateOnlineChecker()->CanConnect();
      CloseWaitWindow();
      TDesignServiceMessages messages = GetDesignServiceMessages();
      // A refusal falls through to false without a second message, since both lines below ask for
      // !isOffline.
      if (isOffline && messages.ShowNoInternetConnectionTryAgainMessage()) continue;
      if (!isOffline && subject == Catalogue) messages.ShowServiceUnavailableMessageLoadingDesigns();
      if (!isOffline && subject == Layers) messages.ShowServiceUnavailableMessageLoadingDesign();
      return false;
    }
  }
}

void TDesignCalls::ShowWaitWindow() {
  if (!FWait) FWait.emplace(FEditor.window(), true);
}

TDesignServiceMessages TDesignCalls::GetDesignServiceMessages() {
  return {MainApp.GetUIServices(), MainApp.GetContainer()->GetSettings()};
}

void TDesignCalls::IncrementProgressbar() {
  if (frmPleaseWait) SetProgressbarPosition(frmPleaseWait->pgbPleaseWait->value() + 1);
}

void TDesignCalls::SetProgressbarMax(int value) {
  if (frmPleaseWait) frmPleaseWait->pgbPleaseWait->setMaximum(value);
}

void TDesignCalls::SetProgressbarPosition(int value) {
  if (!frmPleaseWait) return;
  frmPleaseWait->pgbPleaseWait->setValue(value);
  ProcessMessagesWithoutInput();
}
