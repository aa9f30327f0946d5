#include "ordering/transfer/OnlineTransferModule.h"

#include "basket/context/ShoppingBasketModel.h"
#include "basket/model/Basket.h"
#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/OnlineTransferRun.h"
#include "ordering/transfer/QuietTitleBar.h"
#include "ordering/transfer/frmOnlineTransfer.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/web/BrowserPane.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/IStopRequest.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/MainApp.h"

#include <QEventLoop>
#include <QPushButton>
#include <QScopeGuard>
#include <QTimer>

namespace {
constexpr char OnlineTransferAction[] = "ONLINETRANSFER";

QString GetStepBarImageFilename(TPaymentOption payment) {
  if (payment == poUnknown)
    Raise(EUnexpectedCaselabel(Format("Unexpected payment %d", {payment})), TRaisedIn("OnlineTransfer.Show"));
  return ResourcesFolder() + "KeyAccount/" +
         (TPaymentOptionHelper::IsPaidOnline(payment) ? "STEPBAR_PAYMENT_UPLOAD.png"
                                                      : "STEPBAR_NOPAYMENT_ONLINE.png");
}

/// The web engine needs far more turns than the steps leave it: its pane would stay white to the end.
void LetPageAppear(const TBrowserPane& pane) {
  constexpr int longestWaitMs = 1500, firstPaintingMs = 200;
  QEventLoop loop;
  QTimer::singleShot(longestWaitMs, &loop, &QEventLoop::quit);
  QObject::connect(&pane, &TBrowserPane::NavigationFinished, &loop,
                   [&] { QTimer::singleShot(firstPaintingMs, &loop, &QEventLoop::quit); });
  loop.exec();
}

/// The window lives as long as the run, also when somebody closes the module under it.
class TOnlineTransferModulePresenter : public TAbstractApplicationModule,
                                       public ICloseNotification,
                                       public IStopRequest {
  LOGGED_CLASS(TOnlineTransferModulePresenter)
 public:
  explicit TOnlineTransferModulePresenter(const TOrderPace& pace)
      : TAbstractApplicationModule(OnlineTransferAction), FPace(pace) {}

  void Show(QWidget* hostComponent, const TActionParam& paramData) override {
    const auto params = std::dynamic_pointer_cast<IOnlineTransferParams>(paramData);
    if (!params) Raise(EParamNotAssignedException("IOnlineTransferParams"));
    if (!hostComponent) Raise(EParamNotAssignedException("Parent"));
    FAbortRequest.SetAborted(false);
    FCallAppBack = true;
    {
      const TQuietTitleBar quiet;
      FForm = new TfrmOnlineTransfer;
      const auto release = qScopeGuard([this] { ReleaseWindow(*std::exchange(FForm, nullptr)); });
      ShowForm(*hostComponent, *params);
      RunTransferProcess(*params, *FForm, FAbortRequest, *MainApp.GetUIServices(), FPace);
    }
    if (FCallAppBack) MainApp.GetController()->Back(this);
  }

  void Close() override {
    if (FForm) FForm->hide();
  }

  void NotifyClose() override {
    FCallAppBack = false;
    FAbortRequest.SetAborted(true);
  }

  bool RequestStop() override {
    if (!FForm) return false;
    FAbortRequest.SetAborted(true);
    FForm->ShowStopping();
    return true;
  }

 private:
  void ShowForm(QWidget& host, const IOnlineTransferParams& params) {
    QObject::connect(FForm->lblCancel, &QPushButton::clicked, FForm, [this] { RequestStop(); });
    FForm->Open(host, GetStepBarImageFilename(params.GetModel()->GetBasket().GetPayment()),
                params.GetHtmlFilename());
    if (!FForm->wbHtml->Address().isEmpty()) LetPageAppear(*FForm->wbHtml);
  }

  const TOrderPace FPace;
  TAbortRequest FAbortRequest;
  TfrmOnlineTransfer* FForm = nullptr;
  bool FCallAppBack = false;
};

class TOnlineTransferModuleBuilder : public IMvpBuilder {
 public:
  explicit TOnlineTransferModuleBuilder(const TOrderPace& pace) : FPace(pace) {}
  QString GetActionName() const override { return OnlineTransferAction; }
  std::shared_ptr<IApplicationModule> Build() override {
    return std::make_shared<TOnlineTransferModulePresenter>(FPace);
  }

 private:
  const TOrderPace FPace;
};
}  // namespace

void RegisterOnlineTransferModule(TMvpRegistry& registry, const TOrderPace& pace) {
  registry.Add(std::make_shared<TOnlineTransferModuleBuilder>(pace));
}
