#include "ordering/transfer/TransferMessages.h"

#include "basket/account/ExceptionKinds.h"
#include "foundation/config/Settings.h"
#include "ordering/generation/IDesignServiceImageGetter.h"
#include "ordering/generation/OrderErrors.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "shell/services/OnlineCheck.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

namespace {
std::vector<TNotedOrder> WholeOnesOf(std::vector<TNotedOrder> orders) {
  std::erase_if(orders, [](const TNotedOrder& order) { return !order.MayBeWhole; });
  return orders;
}

QString NoInternetText() {
  return _("Der Auftrag konnte nicht übertragen werden.\rBitte überprüfen Sie Ihre Internetverbindung.");
}

QString ServerAwayText() {
  return _(
      "Der Auftrag konnte nicht übertragen werden,\rda der Server im Moment nicht erreichbar ist.\r"
      "Bitte versuchen Sie es später erneut.\r\rSollte das Problem weiterhin bestehen,\r"
      "wenden Sie sich bitte an unseren Kundendienst.");
}
}  // namespace

QString OrderAbortedText() { return _("Sie haben die Auftragsgenerierung abgebrochen."); }

QString ArchiveFailedText() {
  return _(
      "Beim Komprimieren eines Auftrags ist ein Fehler aufgetreten.\r"
      "Um den Fehler schnellstmöglich beheben zu können,\rbitten wir Sie, den nachfolgenden Fehlerbericht \r"
      "an uns zu senden.\r\rBitte versuchen Sie es erneut.\r"
      "Sollte das Problem weiterhin bestehen, wenden Sie sich \rbitte an unseren Kundendienst.");
}

QString BasketChangedText() {
  return _("Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung.");
}

QString DesignNotOfferedText(const QString& projectTitle) {
  return Format(_("Das Design Ihres Kalenders \"%s\" wird nicht mehr angeboten.\r"
                  "Bitte bearbeiten Sie den Kalender und wählen Sie ein anderes Design."),
                {projectTitle});
}

QString CustomerServiceLines(const TPortalXmlHelper& portal) {
  QString contact;
  for (const QString& line : portal.GetCustomerServiceInfo()) contact += '\r' + line;
  return contact;
}

QString CancellationTexts::PaymentCancelled(const TOrderCancellation& cancellation) {
  if (cancellation.PaymentFate != TOrderCancellation::pfCancelled) return {};
  return Format(_("\r\rIhre Zahlung über %s wird automatisch storniert."),
                {TPaymentOptionHelper::ToDisplayString(cancellation.Payment.Option)});
}

QString CancellationTexts::Cancelled(const TOrderCancellation& cancellation) {
  const std::vector<TNotedOrder> whole = WholeOnesOf(cancellation.Cancelled);
  QString text;
  if (!whole.empty())
    text += Format(whole.size() == 1 ? _("\r\rIhr Auftrag %s ist storniert.")
                                     : _("\r\rIhre Aufträge %s sind storniert."),
                   {OrderNotes::NumbersOf(whole)});
  if (cancellation.PaymentFate == TOrderCancellation::pfCancelled)
    text += Format(_("\r\rIhre Zahlung über %s ist storniert."),
                   {TPaymentOptionHelper::ToDisplayString(cancellation.Payment.Option)});
  return text;
}

QString CancellationTexts::Open(const TOrderCancellation& cancellation, const TPortalXmlHelper& portal) {
  const std::vector<TNotedOrder> whole = WholeOnesOf(cancellation.Open);
  QString text;
  if (!whole.empty())
    text += Format(whole.size() == 1
                       ? _("\r\rIhr Auftrag %s ist möglicherweise schon vollständig angekommen.\rEr wird "
                           "storniert, sobald Sie wieder auf „Kaufen“ oder „Zur Zahlung“ klicken.")
                       : _("\r\rIhre Aufträge %s sind möglicherweise schon vollständig angekommen.\rSie "
                           "werden storniert, sobald Sie wieder auf „Kaufen“ oder „Zur Zahlung“ klicken."),
                   {OrderNotes::NumbersOf(whole)});
  if (cancellation.PaymentFate == TOrderCancellation::pfOpen && cancellation.Payment.IsMade)
    text += Format(
        _("\r\rIhre Zahlung über %s wird storniert,\rsobald Sie wieder auf „Kaufen“ oder „Zur Zahlung“ "
          "klicken."),
        {TPaymentOptionHelper::ToDisplayString(cancellation.Payment.Option)});
  if (!text.isEmpty())
    text += _("\r\rMöchten Sie nicht mehr bestellen, so wenden Sie sich\rbitte an unseren Kundendienst:\r") +
            CustomerServiceLines(portal);
  return text;
}

QString CancellationTexts::Refused(const TOrderCancellation& cancellation, const TPortalXmlHelper& portal) {
  if (!cancellation.HasRefusal()) return {};
  const QString provider = TPaymentOptionHelper::ToDisplayString(cancellation.Payment.Option);
  QString text;
  if (!cancellation.Refused.empty())
    text = Format(cancellation.Refused.size() == 1
                      ? _("\r\rIhr Auftrag %s konnte nicht storniert werden und bleibt bestehen.")
                      : _("\r\rIhre Aufträge %s konnten nicht storniert werden und bleiben bestehen."),
                  {OrderNotes::NumbersOf(cancellation.Refused)});
  if (cancellation.PaymentFate == TOrderCancellation::pfStands)
    text += Format(_("\rDas gilt auch für Ihre Zahlung über %s."), {provider});
  if (cancellation.PaymentFate == TOrderCancellation::pfRefused)
    text = Format(_("\r\rIhre Zahlung über %s mit der Nummer %s konnte nicht storniert werden."),
                  {provider, cancellation.Payment.Id});
  return text + _("\rBitte wenden Sie sich an unseren Kundendienst:\r") + CustomerServiceLines(portal);
}

TTransferMessages::TTransferMessages(IUIServices& user, const TSettings& settings,
                                     const TOrderCancellation& cancellation)
    : FUser(user),
      FSettings(settings),
      FPortal(settings, Variables::xmlPortal),
      FHasRefusal(cancellation.HasRefusal()),
      FPaymentInfo(CancellationTexts::PaymentCancelled(cancellation)),
      FLeftInfo(CancellationTexts::Open(cancellation, FPortal) +
                CancellationTexts::Refused(cancellation, FPortal)) {}

void TTransferMessages::EvaluateTransferResultError(TTransferResult code) const {
  // Who is asked to try again would order or pay twice.
  if (FHasRefusal && (code == trNetworkConnectionError || code == trNetworkTransferError))
    code = trError;
  switch (code) {
    case trSuccess:
      return;
    case trAbort:
      GetLogger()->Info(QualifiedName("EvaluateTransferResultError", this),
                        "User cancelled transfer process");
      return WarnWithPaymentNote(OrderAbortedText());
    case trSocketError:
      return ShowSocketErrorMessage();
    case trError:
      return WarnWithPaymentNote(
          _("Der Auftrag konnte nicht übertragen werden.\rBitte wenden Sie sich an unseren Kundendienst."));
    case trOrderGenerationFailed:
      return WarnOfService(_("Der Auftrag konnte nicht generiert werden!"));
    case trNetworkConnectionError:
      return WarnOfService(CheckOnline(false) ? ServerAwayText() : NoInternetText());
    case trNetworkTransferError:
      return WarnOfService(ServerAwayText());
  }
}

void TTransferMessages::HandleExceptionByTransferProcess(const std::exception& error) const {
  const QString method = "HandleExceptionByTransferProcess";
  LogExceptAction(method, error, eaRemoved);
  if (IsOneOf<EAbort>(error)) return EvaluateTransferResultError(trAbort);
  if (const auto* folder = dynamic_cast<const EDirectoryException*>(&error)) {
    GetLogger()->Warn(QualifiedName(method, this),
                      Format("Directory to which order-files are written to could not be (re)created. Error "
                             "occured at dir: \"%s\"",
                             {folder->Source()}));
    return Warn(OrderFailedText());
  }
  if (IsOneOf<EUserException>(error)) return WarnWithPaymentNote(ExceptionMessage(error));
  if (IsOneOf<EArchiveValidationError>(error)) return WarnWithPaymentNote(ArchiveFailedText());
  if (IsOneOf<EBasketChanged>(error)) return WarnWithPaymentNote(BasketChangedText());
  if (IsOneOf<EInvalidConfiguration>(error))
    return Warn(
        _("Ihr Auftrag konnte nicht generiert werden.\rBitte wenden Sie sich an unseren "
          "Kundendienst,\rum das Problem zu beheben."));
  if (const auto* withdrawn = dynamic_cast<const EDesignNotOffered*>(&error))
    return WarnWithPaymentNote(DesignNotOfferedText(withdrawn->ProjectTitle));
  if (IsOneOf<EDesignServiceImageGetterNetworkConnectionFailed>(error) && !CheckOnline(false))
    return WarnOfService(NoInternetText());
  GetLogger()->Warn(
      QualifiedName(method, this),
      Format("Order-generation failed (%s): %s", {ExceptionClassName(error), ExceptionMessage(error)}));
  WarnWithPaymentNote(OrderFailedText());
}

void TTransferMessages::WarnOfService(const QString& message) const {
  GetLogger()->Warn(QualifiedName("EvaluateTransferResultError", this), "Order can not be generated");
  WarnWithPaymentNote(message);
}

QString TTransferMessages::OrderFailedText() const {
  return Format(
      _("Ihr Auftrag konnte nicht generiert oder übertragen werden.\rBitte starten Sie die Anwendung neu "
        "und \rversuchen Sie es noch einmal.\rSollte das Problem weiterhin bestehen, wenden Sie sich\r"
        "bitte an unseren Kundendienst:\r%s"),
      {CustomerServiceLines(FPortal)});
}

void TTransferMessages::ShowSocketErrorMessage() const {
  const QString file = ResourcesFolder() + "Html/SocketError/SocketError." + FSettings.GetLanguageId();
  if (!FileExists(file)) return;
  QString page = DecodeText(ReadFile(file));
  for (const auto& [variable, value] : FPortal.GetReplaceVariables(FSettings.GetLanguageId()))
    page.replace(variable, value);
  FUser.ShowHtmlText(_("Tipps & Tricks"), page + FPaymentInfo + FLeftInfo, 800, 630, false);
}
