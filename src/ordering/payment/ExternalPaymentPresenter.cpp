#include "ordering/payment/ExternalPaymentPresenter.h"

#include "foundation/config/PortalXmlHelper.h"
#include "ordering/payment/CancelPurchase.h"
#include "ordering/payment/KlarnaPresenter.h"
#include "ordering/payment/PayPalPresenter.h"
#include "ordering/payment/frmExternalPayment.h"
#include "ordering/transfer/QuietTitleBar.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"
#include "platform/net/Address.h"
#include "platform/web/BrowserPane.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/ErrorHandler.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QApplication>
#include <QPushButton>
#include <QTimer>

namespace {
constexpr int PaymentFailed = 63, PaymentNavigationFailed = 64;

class TExternalPaymentPresenterErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TExternalPaymentPresenterErrorHandler)
 public:
  TExternalPaymentPresenterErrorHandler() { AddTranslation<EUnexpectedCaselabel>(PaymentNavigationFailed); }

 protected:
  int GetDefaultUserErrorCode() const override { return PaymentFailed; }
};
}  // namespace

TExternalPaymentPresenter::TExternalPaymentPresenter(IApplicationModule& module,
                                                     std::shared_ptr<IOnlineTransferParams> params)
    : FModule(module),
      FParams(std::move(params)),
      FModel(FParams->GetModel()),
      FConfirmationHtmlFile(FParams->GetHtmlFilename()) {}

TExternalPaymentPresenter::~TExternalPaymentPresenter() { ReleaseForm(); }

void TExternalPaymentPresenter::Show(QWidget& host) {
  FForm = new TfrmExternalPayment(TPaymentOptionHelper::ToDisplayString(FModel->GetBasket().GetPayment()));
  LoadDesign(*FForm);
  QObject::connect(FForm->btnBackward, &QPushButton::clicked, FForm, [this] { NotifyCancelClick(); });
  QObject::connect(FForm->btnForward, &QPushButton::clicked, FForm, [this] { NotifyStartTransfer(); });
  WatchCheckoutPage();
  SetAllowedNavigation(anBack);
  FForm->Embed(host);
  FForm->ShowForm();
  FForm->setFocus();
  Run([this] { InitializationNeeded(); });
}

void TExternalPaymentPresenter::InitializationNeeded() {
  IExternalPaymentPresenterCommunication& self = *this;
  const TPaymentOption option = FModel->GetBasket().GetPayment();
  if (option == poKlarna) FProvider = std::make_unique<TKlarnaPresenter>(self, *FModel);
  if (option == poPayPal) FProvider = std::make_unique<TPayPalPresenter>(self, *FModel);
  if (!FProvider)
    return GetLogger()->Warn(QualifiedName("InitializationNeeded", this),
                             Format("Called payment-presenter with unexpected payment-option %d", {option}));
  ProcessMessagesWithoutInput();
  StartProvider();
}

void TExternalPaymentPresenter::StartProvider() {
  const TBusyFlag starting(FIsStarting);
  const TQuietTitleBar quiet;
  try {
    FProvider->Start();
  } catch (const std::exception& error) {
    if (!FHasGivenUp) throw;
    LogExceptAction("StartProvider", error, eaRemoved, "The customer has gone back");
  }
  // The answer may have come together with the click.
  if (FHasGivenUp) CloseModule();
}

bool TExternalPaymentPresenter::MayWait() {
  FIsStarting ? ProcessMessages() : ProcessMessagesWithoutInput();
  return !FHasGivenUp;
}

void TExternalPaymentPresenter::WatchCheckoutPage() {
  const auto log = [this](const char* event, const QUrl& url, const QString& outcome = {}) {
    GetLogger()->Debug(
        QualifiedName("WatchCheckoutPage", this),
        Format("Called %s-event. URL: \"%s\"%s", {event, AddressForLog(url.toString()), outcome}));
  };
  TBrowserPane& pane = *FForm->wbHtml;
  pane.SetAsksForFrames(true);
  pane.SetBeforeNavigate([this, log](const TNavigation& to) {
    const bool cancels = !Listener() || Listener()->NotifyBeforeNavigate(to.Address, to.IsMainFrame);
    log("BeforeNavigate2", to.Address, cancels ? ", Cancel: True" : ", Cancel: False");
    return !cancels;
  });
  pane.SetNewWindow([this, log](const QUrl& url) {
    log("NewWindow3", url);
    return Listener() && !Listener()->NotifyOpenNewWindow(url);
  });
  QObject::connect(&pane, &TBrowserPane::NavigationFinished, FForm, [this, log](const QUrl& url) {
    log("NavigateComplete2", url);
    if (Listener()) Listener()->NotifyNavigateComplete(url);
  });
}

void TExternalPaymentPresenter::ReleaseForm() {
  FIsLeaving = true;
  if (!FForm) return;
  // What is left of the window may outlive this object.
  FForm->wbHtml->SetBeforeNavigate([](const TNavigation&) { return false; });
  FForm->wbHtml->SetNewWindow([](const QUrl&) { return false; });
  FForm->wbHtml->disconnect(FForm);
  ReleaseWindow(*std::exchange(FForm, nullptr));
}

std::shared_ptr<const TPayment> TExternalPaymentPresenter::GetPayment(TPaymentOption id) const try {
  const auto payment =
      TPortalXmlHelper(FModel->GetSettings(), Variables::xmlPortal).GetPaymentMethods().GetPayment(id);
  if (payment) return payment;
  Raise(EInvalidReferenceData(
      Format("Payment with id=\"%s\" was not found", {TPaymentOptionHelper::ToString(id)})));
} catch (const std::exception& error) {
  THandler<TExternalPaymentPresenterErrorHandler>::Process(error);
}

void TExternalPaymentPresenter::LoadHtmlText(const QString& htmlText) {
  if (FForm) FForm->wbHtml->LoadText(htmlText);
}

void TExternalPaymentPresenter::NavigateTo(const QString& url) {
  GetLogger()->Debug(QualifiedName("NavigateTo", this),
                     Format("Called with Url=\"%s\"", {AddressForLog(url)}));
  if (FForm) FForm->wbHtml->Navigate(url);
}

void TExternalPaymentPresenter::ShowWarningDialog(const QString& message) {
  if (!FHasGivenUp) MainApp.GetUIServices()->ShowWarningMessage(message);
}

void TExternalPaymentPresenter::Post(std::function<void()> work, int delayMs) {
  constexpr int lookAgainMs = 50;
  if (!FForm) return;
  QTimer::singleShot(delayMs, FForm, [this, alive = weak_from_this(), work = std::move(work)] {
    if (alive.expired() || FIsLeaving) return;
    if (FIsWorking || QApplication::activeModalWidget() ||
        MainApp.GetController()->GetActiveModule() != &FModule)
      return Post(work, lookAgainMs);
    Run(work);
  });
}

void TExternalPaymentPresenter::Run(const std::function<void()>& work) {
  const auto self = shared_from_this();
  const TBusyFlag working(FIsWorking);
  try {
    work();
  } catch (const std::exception& error) {
    THandler<TExternalPaymentPresenterErrorHandler>::Process(error);
  }
}

void TExternalPaymentPresenter::BeginConclusion() {
  FIsConcluding = true;
  if (FForm) FForm->ShowConcluding();
}

void TExternalPaymentPresenter::SetPurchaseId(const QString& id) {
  FPurchaseId = id;
  OrderNotes::NotePayment(FModel->GetBasket(), {FModel->GetBasket().GetPayment(), id, true});
}

void TExternalPaymentPresenter::SetAllowedNavigation(TAllowedNavigation navigation) {
  FAllowedNavigation = navigation;
  if (!FForm) return;
  FForm->btnBackward->setVisible(navigation == anBack);
  FForm->btnForward->setVisible(navigation == anForward);
}

void TExternalPaymentPresenter::NotifyCancelClick() {
  if (FIsStarting) {
    FHasGivenUp = true;
    return;
  }
  Post([this] {
    if (!FIsConcluding) LeaveIfAllowed(anBack, "NotifyCancelClick");
  });
}

void TExternalPaymentPresenter::NotifyStartTransfer() {
  Post([this] { LeaveIfAllowed(anForward, "NotifyStartTransfer"); });
}

void TExternalPaymentPresenter::LeaveIfAllowed(TAllowedNavigation way, const QString& method) {
  if (FAllowedNavigation != way)
    Raise(EUnexpectedCaselabel(
        Format("Called %s while AllowedNavigation is %d", {method, FAllowedNavigation})));
  CloseModule();
}

void TExternalPaymentPresenter::CloseModule() {
  if (!FIsLeaving) MainApp.GetController()->Back(&FModule);
}

void TExternalPaymentPresenter::NotifyClose() {
  if (std::exchange(FIsLeaving, true) || FAllowedNavigation != anForward) return;
  const auto self = shared_from_this();
  ReleaseForm();
  OpenTransfer();
}

void TExternalPaymentPresenter::OpenTransfer() try {
  FParams->SetPurchaseId(FPurchaseId);
  FParams->SetHtmlFilename(FConfirmationHtmlFile);
  MainApp.GetController()->ExecuteOnTop("ONLINETRANSFER", FParams);
} catch (const std::exception& error) {
  LogExceptAction("NotifyClose", error, eaRemoved, {}, llError);
  if (!FParams->GetOrdersList().isEmpty()) return;
  // A transfer that has cancelled the payment has taken its id away.
  const auto tell = [this](const QString& left) { ShowWarningDialog(UserError(PaymentFailed).MSG + left); };
  FParams->GetPurchaseId().isEmpty() ? tell({}) : CancelPurchase(*FModel, tell);
}
