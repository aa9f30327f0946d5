#include "ordering/payment/KlarnaPresenter.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/context/ShoppingBasketModel.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "ordering/payment/CancelPurchase.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/web/BrowserPane.h"
#include "shell/state/ExternalServices.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

namespace {
constexpr int KlarnaFailed = 55;
/// A confirmation page that never finishes must not hold the customer in a window that cannot be closed.
constexpr int LongestConfirmationMs = 10'000;
}  // namespace

void TKlarnaPresenter::ShowCheckoutSnippet(bool newOrder) try {
  if (newOrder) {
    const TKlarnaConfig config = GetKlarnaConfig(*FPaymentPresenter.GetPayment(poKlarna));
    FConfirmationUri = config.ConfirmationUri;
    FKlarnaManager.emplace(FModel.GetSettings(), config,
                           [this](const TNetProgress&) { return FPaymentPresenter.MayWait(); });
  }
  const QString place = QualifiedName("ShowCheckoutSnippet", this);
  const QString page = FKlarnaManager->GetCheckoutSnippet(FModel.GetBasket(), newOrder);
  GetLogger()->Debug(place, Format("Klarna-manager returned the following html-text: \"%s\". NewOrder: %s",
                                   {LengthForLog(page.toUtf8()), newOrder ? "True" : "False"}));
  const QString file = CreateConfirmationHtmlFile(page);
  // From now on the customer can buy, and a failing line can hide it from the program.
  NotePurchase(false);
  FPaymentPresenter.LoadHtmlFile(file);
  GetLogger()->Info(place, Format("Loading Klarna-Checkout-snippet from file \"%s\"", {file}));
} catch (const std::exception& error) {
  GoBackAfter(error,
              "Das Bezahlformular kann nicht geladen werden.\rBitte überprüfen Sie Ihre Internetverbindung\r"
              "und versuchen Sie es später erneut.",
              Format("%s-Server ist im Moment nicht erreichbar.\rBitte versuchen Sie es später erneut.",
                     {TPaymentOptionHelper::ToDisplayString(poKlarna)}));
}

void TKlarnaPresenter::RefreshCheckoutSnippet() {
  if (!FIsConfirmed) ShowCheckoutSnippet(false);
}

bool TKlarnaPresenter::NotifyBeforeNavigate(const QUrl& url, bool isMainFrame) {
  const QString place = QualifiedName("NotifyBeforeNavigate", this);
  if (url.toString().contains(KlarnaMarkers::BackToStore)) {
    GetLogger()->Info(place, "Navigation to back-to-store-uri was requested but rejected");
    return true;
  }
  if (url.toString().contains(KlarnaMarkers::Checkout)) {
    FPaymentPresenter.Post([this] { RefreshCheckoutSnippet(); });
    GetLogger()->Info(place, "Navigation to checkout-uri was requested and handled");
    return true;
  }
  if (isMainFrame && IsConfirmation(url)) {
    NoteConfirmation();
    FPaymentPresenter.Post([this] { LoadPurchaseInfo(); }, LongestConfirmationMs);
  }
  return false;
}

void TKlarnaPresenter::NotifyNavigateComplete(const QUrl& url) {
  // The confirmation page may have led on to another.
  if (!FIsConfirmed && !IsConfirmation(url)) return;
  NoteConfirmation();
  FPaymentPresenter.Post([this] { LoadPurchaseInfo(); });
  GetLogger()->Info(QualifiedName("NotifyNavigateComplete", this),
                    "Navigation to confirmation-uri was requested and handled");
}

bool TKlarnaPresenter::NotifyOpenNewWindow(const QUrl& url) {
  if (url.toString() != KlarnaMarkers::Terms) return false;
  FPaymentPresenter.Post([] { TExternalServices(TContext<IOsTools>::GetInstance()).ShowTerms(); });
  return true;
}

bool TKlarnaPresenter::IsConfirmation(const QUrl& url) const {
  return !FConfirmationUri.isEmpty() &&
         (url.toString().contains(FConfirmationUri) || QString(url.toEncoded()).contains(FConfirmationUri));
}

void TKlarnaPresenter::NoteConfirmation() {
  FIsConfirmed = true;
  NotePurchase(true);
  FPaymentPresenter.BeginConclusion();
}

void TKlarnaPresenter::NotePurchase(bool isMade) const {
  if (const QString id = FKlarnaManager->GetOrderId(); !id.isEmpty())
    OrderNotes::NotePayment(FModel.GetBasket(), {poKlarna, id, isMade});
}

void TKlarnaPresenter::LoadPurchaseInfo() {
  try {
    FKlarnaManager->RemoveMerchantReference();
    const TKlarnaPurchaseInfo purchase = FKlarnaManager->GetPurchaseInfo();
    FPaymentPresenter.SetConfirmationHtmlFile(CreateConfirmationHtmlFile(purchase.ConfirmationSnippet));
    FPaymentPresenter.SetPurchaseId(purchase.Id);
  } catch (const std::exception& error) {
    return GoBackAfter(
        error,
        _("Die Bezahlung kann nicht abgeschlossen werden.\rBitte überprüfen Sie Ihre "
          "Internetverbindung\rund versuchen Sie es später erneut."),
        _("Die Bezahlung kann nicht abgeschlossen werden, da der\rKlarna-Server momentan nicht "
          "erreichbar ist.\rBitte versuchen Sie es später erneut."));
  }
  FPaymentPresenter.SetAllowedNavigation(anForward);
  FPaymentPresenter.CloseModule();
}

QString TKlarnaPresenter::CreateConfirmationHtmlFile(const QString& text) const {
  const QString place = QualifiedName("CreateConfirmationHtmlFile", this);
  const QString file = FModel.GetSettings().GetPrgDirectory() + "Temp/KlarnaSnippet.html";
  QByteArray content = "\xEF\xBB\xBF";
  for (const QByteArray& line : {"<!DOCTYPE html>" + QByteArray(MarkOfTheWeb), text.toUtf8()}) {
    content += line + "\r\n";
    GetLogger()->Debug(place, Format("Added \"%s\" to snippet which will be saved to file \"%s\"",
                                     {LengthForLog(line), file}));
  }
  if (!CreateFolder(FolderOf(file)))
    GetLogger()->Warn(place, Format("Directory \"%s\" could not be created", {FolderOf(file)}));
  WriteFileSafely(file, content);
  GetLogger()->Debug(place, Format("Saved snippet to file \"%s\"", {file}));
  return file;
}

void TKlarnaPresenter::GoBackAfter(const std::exception& error, const QString& noConnection,
                                   const QString& serverAway) {
  const bool isOfTheLine = IsOneOf<ENetworkConnectionFailed, ENetworkTransferException>(error);
  LogExceptAction("GoBackAfter", error, isOfTheLine ? eaRemoved : eaWrapped);
  const auto tell = [&](const QString& left) {
    const QString message =
        isOfTheLine ? (IsOneOf<ENetworkConnectionFailed>(error) ? noConnection : serverAway) + left
                    : left.trimmed();
    if (!message.isEmpty()) FPaymentPresenter.ShowWarningDialog(message);
  };
  // Once it is confirmed, the money is reserved, and no order will follow.
  FIsConfirmed ? CancelPurchase(FModel, tell) : tell({});
  FPaymentPresenter.SetAllowedNavigation(anBack);
  FPaymentPresenter.CloseModule();
  if (!isOfTheLine) Raise(EUserException(UserError(KlarnaFailed)));
}
