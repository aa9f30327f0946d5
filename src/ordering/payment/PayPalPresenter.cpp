#include "ordering/payment/PayPalPresenter.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/context/ShoppingBasketModel.h"
#include "foundation/config/Settings.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

namespace {
constexpr int PayPalMisconfigured = 65;
}

void TPayPalPresenter::ShowPayPalSnippet() try {
  const TSettings& settings = FModel.GetSettings();
  FExchange.emplace(GetPayPalConfig(*FPaymentPresenter.GetPayment(poPayPal)), settings.GetProxySettings(),
                    [this](const TNetProgress&) { return FPaymentPresenter.MayWait(); });
  const std::vector<TPurchaseItem> items = PurchaseItemsOf(FModel.GetBasket());
  const QString place = QualifiedName("ShowPayPalSnippet", this);
  GetLogger()->Info(place, "DoPayment will be called");
  FPaymentPresenter.NavigateTo(FExchange->CreatePayment(items));
  GetLogger()->Info(place, "DoPayment has been called");
} catch (const std::exception& error) {
  HandlePaymentException(error);
}

bool TPayPalPresenter::NotifyBeforeNavigate(const QUrl& url, bool) {
  using TKind = TPayPalExchange::TAddressKind;
  const TKind kind = FExchange ? FExchange->KindOf(url) : TKind::Other;
  if (kind == TKind::Return && !std::exchange(FHasAnswered, true)) {
    FPaymentPresenter.BeginConclusion();
    FPaymentPresenter.Post([this, url] { ExecutePayment(url); });
  }
  if (kind == TKind::Cancel && !std::exchange(FHasAnswered, true))
    FPaymentPresenter.Post([this] { FPaymentPresenter.CloseModule(); });
  return kind != TKind::Other;
}

void TPayPalPresenter::ExecutePayment(const QUrl& returnAddress) {
  QString authorization;
  try {
    authorization = FExchange->ExecutePayment(returnAddress);
  } catch (const std::exception& error) {
    return HandlePaymentException(error);
  }
  NotifyPaymentAccepted(authorization);
}

void TPayPalPresenter::NotifyPaymentAccepted(const QString& paymentId) {
  FPaymentPresenter.SetPurchaseId(paymentId);
  FPaymentPresenter.SetAllowedNavigation(anForward);
  FPaymentPresenter.NavigateTo("about:blank");
  FPaymentPresenter.CloseModule();
}

void TPayPalPresenter::HandlePaymentException(const std::exception& error) {
  const QString message = MessageFor(error);
  try {
    if (!message.isEmpty()) FPaymentPresenter.ShowWarningDialog(message);
  } catch (...) {
    FPaymentPresenter.CloseModule();
    throw;
  }
  FPaymentPresenter.CloseModule();
  if (!message.isEmpty()) return;
  LogExceptAction("HandlePaymentException", error, eaWrapped);
  Raise(EUserException(UserError(PayPalMisconfigured)));
}

QString TPayPalPresenter::MessageFor(const std::exception& error) const {
  const auto warn = [this](const QString& text) {
    GetLogger()->Warn(QualifiedName("HandlePaymentException", this), text);
  };
  if (const auto* failure = dynamic_cast<const EPayPalFailure*>(&error)) {
    const auto& [name, message, description, details] = failure->Info();
    warn(Format(
        "Payment using PayPal failed. Errorname: \"%s\", Errormessage: \"%s\", Errordescritpion: \"%s\", "
        "Errordetails: \"%s\"",
        {TPayPalErrorHelper::ToString(name), message, description, details}));
    return "Bei der Zahlung mit PayPal ist ein Fehler aufgetreten.\rBitte versuchen Sie es erneut oder "
           "wählen Sie eine\randere Zahlungsmethode.";
  }
  warn(Format("Error %s with message \"%s\" occured", {ExceptionClassName(error), ExceptionMessage(error)}));
  if (IsOneOf<ESecureChannelFailed>(error)) {
    const char* text =
        "Eine Zahlung mit PayPal ist leider nicht möglich.\rIhr Betriebssystem unterstützt die notwendigen "
        "Technologien \rfür eine sichere Zahlungsabwicklung möglicherweise nicht.\r\rBitte wählen Sie im "
        "Warenkorb eine andere Versand- oder\rZahlungsoption.";
    warn(text);
    return _(text);
  }
  if (!IsOneOf<ENetworkConnectionFailed>(error)) return {};
  warn("Error occured becausse no connection to PayPal could be established.");
  return _(
      "Es konnte keine Verbindung zu PayPal hergestellt werden.\rBitte überprüfen Sie Ihre "
      "Internetverbindung oder\rversuchen Sie es später erneut.");
}
