#include "basket/checkout/OrderCompletion.h"

#include "basket/checkout/TrackingUrlHelper.h"
#include "basket/model/ProjectRemover.h"
#include "basket/pricing/BasketContents.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "platform/system/Programs.h"
#include "platform/text/Format.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/state/Translation.h"

#include <cmath>

void TOrderCompletion::CompleteOnlineOrder(const QString& ordersList) {
  QString trackingUrl;
  Try("TrackOrder", [&] { trackingUrl = TTrackingUrlHelper(FSettings, FBasket).GetTrackingUrl(ordersList); });
  EmptyBasket(true);
  // Not through the services, which would log the address or tell of a failure.
  if (!trackingUrl.isEmpty()) OpenWithShell(trackingUrl);
  Try("ShowTransferResultInfo", [&] { ShowTransferResultInfo(ordersList); });
  WarnIfNotSaved();
  Leave();
}

void TOrderCompletion::CompleteDiscOrder() {
  EmptyBasket(false);
  WarnIfNotSaved();
  Leave();
}

void TOrderCompletion::EmptyBasket(bool wasOnline) {
  TProjectXmlHelper projectFiles;
  for (const TBasketProjectReference* entry : EntriesInReach(FBasket)) {
    if (IsPrintProject(*entry->GetItem())) continue;
    const QString file = TProjectFinder(FSettings).FileOf(entry->GetId());
    Try("UpdateProjectOrderDates", [&] { projectFiles.UpdateOrderDate(file, std::floor(Now())); });
  }
  Try("ClearBasket", [&] { ClearBasket(wasOnline); });
  Try("ShowBasket", FShowBasket);
}

void TOrderCompletion::ClearBasket(bool wasOnline) {
  auto update = FBasket.BeginEvent();
  TProjectRemover(FSettings).ClearBasket(FBasket);
  // A payment made elsewhere is spent only by an order that was paid with it.
  if (TPaymentOptionHelper::IsPaidOnline(FBasket.GetPayment())) FBasket.SetPaymentId({});
  // A disc leaves what the shop may still hold of an earlier order.
  if (wasOnline) FBasket.SetOrderNotes({});
  update.EndEvent();
}

void TOrderCompletion::WarnIfNotSaved() const {
  if (!FBasket.GetChanged()) return;
  Try("WarnIfNotSaved", [this] {
    FUIServices.ShowWarningMessage(
        _("Der geleerte Warenkorb konnte nicht gespeichert werden.\rVielleicht ist die Festplatte voll.\r\r"
          "Liegen die bestellten Produkte beim nächsten Start\rnoch im Warenkorb, so löschen Sie sie bitte "
          "dort:\r"
          "Bestellt sind sie bereits."));
  });
}

void TOrderCompletion::ShowTransferResultInfo(const QString& ordersList) {
  const QString message =
      ordersList.contains(',')
          ? _("<p><font face=\"Arial\" size=\"10\">Ihre Aufträge wurden erfolgreich übermittelt.<br><b>Ihre "
              "Auftragsnummern lauten: %s</b><br><br>Sie erhalten in Kürze für jeden Auftrag eine "
              "Auftragsbestätigung per E-Mail. Sollten Sie keine E-Mail erhalten, prüfen Sie bitte auch den "
              "Spam-Ordner in Ihrem E-Mail Postfach.</font></p>")
          : _("<p><font face=\"Arial\" size=\"10\">Ihr Auftrag wurde erfolgreich übermittelt.<br><b>Ihre "
              "Auftragsnummer: %s</b><br><br>Sie erhalten in Kürze eine Auftragsbestätigung per E-Mail. "
              "Sollten Sie keine E-Mail erhalten, prüfen Sie bitte auch den Spam-Ordner in Ihrem E-Mail "
              "Postfach.</font></p>");
  FUIServices.ShowInfoMessageHtm(Format(message, {ordersList.toHtmlEscaped()}));
}

void TOrderCompletion::Leave() {
  Try("GoToStartsite", [this] { FNavigation.GoToStartsite(); });
  Try("ShowFeedback", [this] {
    if (TFeedbackXmlHelper().IsFeedbackModified()) FNavigation.ExecuteOnTop("FEEDBACK");
  });
}

void TOrderCompletion::Try(const char* step, const std::function<void()>& work) const {
  try {
    work();
  } catch (const std::exception& error) {
    LogExceptAction(step, error, eaRemoved, {}, llWarn);
  }
}
