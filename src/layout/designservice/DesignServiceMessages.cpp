#include "layout/designservice/DesignServiceMessages.h"

#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "shell/state/Variables.h"

TDesignServiceMessages::TDesignServiceMessages(std::shared_ptr<IUIServices> uiServices,
                                               const TSettings& settings)
    : FUIServices(std::move(uiServices)), FSettings(settings) {
  if (!FUIServices) Raise(EParamNotAssignedException("UIServices"));
}

bool TDesignServiceMessages::ShowNoInternetConnectionTryAgainMessage() {
  try {
    const QString text = WithContact(
        "<b>Sie sind nicht mit dem Internet verbunden.</b><br><br>Die Gestaltung und Bestellung von "
        "Kalendern "
        "ist nur bei bestehender Internetverbindung möglich.<br>Bitte stellen Sie nun eine Verbindung "
        "her.<br><br>Sollten Probleme auftreten, wenden Sie sich an unseren Kundenservice:<br><br>%s");
    return FUIServices->GetUserConfirmationHtm(text, {"Abbrechen", "Erneut versuchen"}) == ctNo;
  } catch (const std::exception& error) {
    LogFailure("ShowNoInternetConnectionTryAgainMessage", error,
               "Error while trying to show no-internet-connection-message");
    return false;
  }
}

void TDesignServiceMessages::ShowServiceUnavailableMessageLoadingDesigns() {
  ShowUnavailable("ShowServiceUnavailableMessageLoadingDesigns",
                  "<b>Die Designs für Ihren Kalender können aktuell nicht heruntergeladen werden.</b>",
                  "Error while trying to show service-unavailable-message");
}

void TDesignServiceMessages::ShowServiceUnavailableMessageLoadingDesign() {
  ShowUnavailable("ShowServiceUnavailableMessageLoadingDesign",
                  "<b>Das Design für Ihren Kalender kann aktuell nicht heruntergeladen werden.</b>",
                  "Error while trying to show service-unavailable-message for a one design");
}

void TDesignServiceMessages::ShowUnavailable(const QString& method, const QString& text,
                                             const QString& warning) {
  try {
    FUIServices->ShowInfoMessageHtm(
        WithContact(text +
                    "<br><br>Bitte versuchen Sie es später noch einmal.<br><br>Sollte der Fehler erneut "
                    "auftreten, hilft Ihnen unser Kundenservice gerne weiter:<br><br>%s"));
  } catch (const std::exception& error) {
    LogFailure(method, error, warning);
  }
}

QString TDesignServiceMessages::WithContact(const QString& text) const {
  QStringList lines = TPortalXmlHelper(FSettings, Variables::xmlPortal).GetCustomerServiceInfo();
  if (lines.isEmpty())
    GetLogger()->Warn(QualifiedName("WithContact", this),
                      "Neither mail nor phone for customer-service is available");
  for (QString& line : lines) line = line.toHtmlEscaped();
  return Format(text, {lines.join("<br>")});
}

void TDesignServiceMessages::LogFailure(const QString& method, const std::exception& error,
                                        const QString& warning) const {
  LogExceptAction(method, error, eaRemoved);
  GetLogger()->Warn(QualifiedName(method, this), warning);
}
