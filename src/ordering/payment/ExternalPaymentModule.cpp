#include "ordering/payment/ExternalPaymentModule.h"

#include "ordering/payment/ExternalPaymentPresenter.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/IStopRequest.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/UserErrorCodes.h"

namespace {
constexpr char ExternalPaymentAction[] = "EXTERNALPAYMENT";
constexpr int PaymentNotShown = 54;

/// Every showing has a presenter of its own, so nothing of one payment is left for the next.
class TExternalPaymentModule : public TAbstractApplicationModule,
                               public ICloseNotification,
                               public IStopRequest {
  LOGGED_CLASS(TExternalPaymentModule)
 public:
  TExternalPaymentModule() : TAbstractApplicationModule(ExternalPaymentAction) {}

  void Show(QWidget* hostComponent, const TActionParam& paramData) override {
    const auto params = std::dynamic_pointer_cast<IOnlineTransferParams>(paramData);
    if (!params) Raise(EUserException(UserError(PaymentNotShown)));
    if (!hostComponent) Raise(EParamNotAssignedException("Parent"));
    FPresenter = std::make_shared<TExternalPaymentPresenter>(*this, params);
    FPresenter->Show(*hostComponent);
  }

  void Close() override {
    if (const auto presenter = std::exchange(FPresenter, nullptr)) presenter->ReleaseForm();
  }

  void NotifyClose() override {
    if (FPresenter) FPresenter->NotifyClose();
  }

  bool RequestStop() override {
    if (FPresenter) FPresenter->NotifyCancelClick();
    return FPresenter != nullptr;
  }

 private:
  std::shared_ptr<TExternalPaymentPresenter> FPresenter;
};

class TExternalPaymentBuilder : public IMvpBuilder {
 public:
  QString GetActionName() const override { return ExternalPaymentAction; }
  std::shared_ptr<IApplicationModule> Build() override { return std::make_shared<TExternalPaymentModule>(); }
};
}  // namespace

void RegisterExternalPaymentModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TExternalPaymentBuilder>());
}
