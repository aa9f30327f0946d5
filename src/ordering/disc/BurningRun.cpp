/*
 * Generates the files of an order in the workspace folder, packs them into archives and burns that
 * folder onto a disc. RunBurningProcess is the way in: GenerateAndBurn does the work, ExecuteBurn
 * connects the burner with the progress view and the abort request, and EvaluateBurnResult turns
 * the result into a message, a return value or an exception. Apart from a failed archive
 * validation, exceptions end in HandleExceptionByBurningProcess, which picks the message for the
 * user. The workspace has to be empty at the start and is cleared again at the end.
 */
#include "ordering/disc/BurningRun.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/model/Basket.h"
#include "foundation/tools/StringServices.h"
#include "ordering/disc/OrderArchives.h"
#include "ordering/generation/IDesignServiceImageGetter.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/transfer/OrderSteps.h"
#include "ordering/transfer/TransferMessages.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "shell/services/OnlineCheck.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScopeGuard>

namespace {
constexpr int DiscSteps = 9, DiscDamagedError = 35;

EXCEPTION_CLASS(ECDBurningFailed, ESystemException);
EXCEPTION_CLASS(EOrderGenerationFailed, ESystemException);
}  // namespace

// Keeps references to everything it is given, so all of it must outlive the run. The model must
// already be set in the params, since the settings are taken from it here.
TBurningRun::TBurningRun(ICDBurningParams& params, TCDBurningHelper& burner, ITransferView& view,
                         IAbortable& abortRequest, IUIServices& user)
    : FParams(params),
      FBurner(burner),
      FView(view),
      FAbortRequest(abortRequest),
      FUser(user),
      FSettings(params.GetModel()->GetSettings()) {}

// True means that the disc has been burned. False means that it has not and that the user has been
// told, so the caller need not report it again. Only a failed archive validation is passed on to
// the caller, also after a message.
bool TBurningRun::RunBurningProcess(int device) {
  try {
    return GenerateAndBurn(device);
  } catch (const EArchiveValidationError& error) {
    LogExceptAction("RunBurningProcess", error, eaReRaised);
    FUser.ShowWarningMessage(ArchiveFailedText());
    throw;
  } catch (const std::exception& error) {
    HandleExceptionByBurningProcess(error);
    return false;
  }
}

bool TBurningRun::GenerateAndBurn(int device) {
  // Stands before the guard: if the folder cannot be emptied, the exception leaves without a
  // second attempt at clearing it.
  ClearWorkspace();
  // Also after a failure: half an order can fill the disk.
  const auto clearAway = qScopeGuard([this] { TOrderSteps::ClearTempDirectory(FSettings); });
  TOrderSteps steps(FView, DiscSteps, DiscDamagedError);
  QStringList identifiers;
  // The callback gets the sub-orders, notes their identifiers and packs them. The identifiers are
  // needed again later, for the check below and for the size given when a disc is too small.
  steps.GenerateOrderFiles(FParams.GetModel()->GetBasket(), FAbortRequest, FSettings,
                           [&](const auto& subOrders) {
                             for (const TOrderSplitGroupInfo& subOrder : subOrders)
                               identifiers << subOrder.Identifier;
                             steps.BeginStep(_("Archive werden erstellt"));
                             GenerateArchives(OrderWorkspace(FSettings), identifiers, FView, FAbortRequest);
                           });
  // Asked before the check for an empty list, so that an abort which left no sub-orders is
  // reported as an abort and not as a failed generation.
  CheckNotAborted(FAbortRequest);
  if (identifiers.isEmpty()) Raise(EOrderGenerationFailed(_("Der Auftrag konnte nicht\rgeneriert werden.")));
  steps.BeginStep(_("Brennvorgang"));
  return EvaluateBurnResult(ExecuteBurn(device), identifiers);
}

/// Whatever stayed there, of an earlier order for instance, would go onto the disc.
void TBurningRun::ClearWorkspace() const {
  const QString folder = OrderWorkspace(FSettings);
  // Success of the clearing alone is not enough; the folder is listed as well, and a single entry
  // left in it stops the run.
  if (TOrderSteps::ClearTempDirectory(FSettings) && ListEntries(folder).empty()) return;
  Raise(EDirectoryException(
      Format("Directory \"%s\" for order-creation could not be removed/recreated successfully", {folder}),
      TSource(folder)));
}

TBurnResult TBurningRun::ExecuteBurn(int device) {
  IUIProgress& progress = FView.GetCurrentProgress();
  // Both callbacks hold references to local variables of this method, so they are taken off the
  // burner however the method is left.
  const auto forget = qScopeGuard([this] {
    FBurner.OnDiscImageAbort = {};
    FBurner.OnDiscBurn = {};
  });
  FBurner.OnDiscImageAbort = [&](bool& cancel) {
    progress.SetPosition(progress.GetPosition());
    cancel = FAbortRequest.GetAborted();
  };
  // Once an abort is requested the texts stay as they are, while the bar still moves and the
  // burner is told to cancel. With a total of 0 no remaining time is shown.
  FBurner.OnDiscBurn = [&](bool& cancel, const QString& action, int total, int elapsed, int remaining) {
    if (!FAbortRequest.GetAborted()) {
      FView.SetSubActionText(action);
      if (total > 0)
        FView.SetRemainingTimeText(
            Format(_("Verbleibende Zeit: %s"), {TStringTools().FormatTime(remaining)}));
    }
    progress.SetMax(total);
    progress.SetPosition(elapsed);
    cancel = FAbortRequest.GetAborted();
  };
  return FBurner.BurnMedia(device, FSettings.GetTitle(), OrderWorkspace(FSettings));
}

bool TBurningRun::EvaluateBurnResult(TBurnResult result, const QStringList& identifiers) {
  // An abort request goes before the burner's own reason: with brUnknownError the user hears of
  // the abort, not of an error. After brSuccess it is ignored, because the disc is finished.
  if (result != brSuccess) CheckNotAborted(FAbortRequest);
  switch (result) {
    case brSuccess:
      FParams.SetBurnSuccessful(true);
      FUser.ShowInfoMessage(
          _("Ihr Auftrag wurde erfolgreich gebrannt.\r\rBitte gehen Sie nun wie folgt vor:\r\r"
            "1. Bringen Sie die CD/DVD in die Filiale.\r2. Füllen Sie dort eine Auftragstasche aus\r"
            "und notieren im Feld Bemerkung „CD-Bestellung“.\r3. Legen Sie die CD/DVD in die Auftragstasche\r"
            "hinein und werfen Sie diese in die „Auftragsannahme“."));
      return true;
    case brAborted:
      throw EAbort();
    case brNoFreeSpace:
      // The size is worked out from the archives in the workspace. That is still possible here, as
      // GenerateAndBurn clears the folder only after this method has returned.
      FUser.ShowWarningMessage(Format(
          _("Die eingelegte CD/DVD verfügt nicht über ausreichend freien\r"
            "Speicherplatz. Bitte legen Sie eine leere CD oder DVD mit\r"
            "mindestens %s freien Speicherplatz in das Laufwerk,\rund klicken Sie erneut auf \"Brennen\""),
          {TStringTools().FormatFileSize(GetNeededSpace(OrderWorkspace(FSettings), identifiers))}));
      return false;
    case brMediaNotEmpty:
      FUser.ShowWarningMessage(
          _("Der Datenträger ist bereits beschrieben\rAuf dieser CD/DVD befinden sich bereits Daten.\r"
            "Der Auftrag kann deshalb nicht erstellt werden.\r"
            "Bitte legen Sie eine leere CD oder DVD in das Laufwerk\r"
            "Ihres Computers und klicken Sie erneut auf \"Brennen\"."));
      return false;
    case brMediaNotFound:
      FUser.ShowWarningMessage(
          _("Legen Sie bitte eine leere CD oder DVD in\rdas CD/DVD-Laufwerk Ihres Computers,\r"
            "und klicken Sie erneut auf \"Brennen\"."));
      return false;
    case brUnknownError:
      // Leaves the switch for the exception below, which also catches any value without a case of
      // its own.
      break;
  }
  Raise(ECDBurningFailed("Unknown error while burning"));
}

// Logs the exception and then goes through the kinds one by one; the first match shows its message
// and returns, so the order decides when an exception fits several. What matches none gets the
// general message at the end.
void TBurningRun::HandleExceptionByBurningProcess(const std::exception& error) {
  const QString method = "HandleExceptionByBurningProcess", place = QualifiedName(method, this);
  LogExceptAction(method, error, eaRemoved);
  if (IsOneOf<EAbort>(error)) {
    GetLogger()->Info(place, "User cancelled burning process");
    return FUser.ShowWarningMessage(OrderAbortedText());
  }
  // The folder goes only into the log; the user sees the general message.
  if (const auto* folder = dynamic_cast<const EDirectoryException*>(&error)) {
    GetLogger()->Info(place,
                      Format("Directory which shall be burned may contains files which are not intented "
                             "to be burned. Error occured at dir: \"%s\"",
                             {folder->Source()}));
    return ShowOrderFailedMessage();
  }
  // The text of such an exception is shown to the user as it stands, so it has to be written for
  // them.
  if (IsOneOf<EUserException>(error)) return FUser.ShowWarningMessage(ExceptionMessage(error));
  if (IsOneOf<EBasketChanged>(error)) return FUser.ShowWarningMessage(BasketChangedText());
  if (const auto* withdrawn = dynamic_cast<const EDesignNotOffered*>(&error))
    return FUser.ShowWarningMessage(DesignNotOfferedText(withdrawn->ProjectTitle));
  // The connection is tested only after this kind of failure. If the computer turns out to be
  // online, the missing connection is not the explanation and the general message follows.
  if (IsOneOf<EDesignServiceImageGetterNetworkConnectionFailed>(error) && !CheckOnline(false)) {
    FUser.ShowWarningMessage(
        _("Zur Generierung des Auftrags wird eine Internetverbindung\rbenötigt.\r"
          "Bitte überprüfen Sie Ihre Internetverbindung."));
    return GetLogger()->Warn(place, "Showed a \"no internet-connection available\"-message to user");
  }
  GetLogger()->Warn(place, Format("Order-generation failed (%s): %s",
                                  {ExceptionClassName(error), ExceptionMessage(error)}));
  ShowOrderFailedMessage();
}

// Shared by the folder error and the unmatched exceptions. The customer service lines are read
// from the portal XML at the time of the message.
void TBurningRun::ShowOrderFailedMessage() {
  FUser.ShowWarningMessage(
      Format(_("Ihr Auftrag konnte nicht generiert werden.\rBitte starten Sie die Anwendung neu und \r"
               "versuchen Sie es noch einmal.\rSollte das Problem weiterhin bestehen, wenden Sie sich\r"
               "bitte an unseren Kundendienst:\r%s"),
             {CustomerServiceLines(TPortalXmlHelper(FSettings, Variables::xmlPortal))}));
}
