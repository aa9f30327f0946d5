#pragma once

#include "basket/context/TransferParams.h"
#include "foundation/core/LoggedObject.h"
#include "ordering/payment/PaymentPresenters.h"

#include <QPointer>

class TfrmExternalPayment;

/// One showing of the payment: its window, its provider, and the way out, back to the basket or on to the
/// transfer. It holds itself through every call that may close the module.
class TExternalPaymentPresenter : public TLoggedObject,
                                  public std::enable_shared_from_this<TExternalPaymentPresenter>,
                                  private IExternalPaymentPresenterCommunication {
  LOGGED_CLASS(TExternalPaymentPresenter)
 public:
  TExternalPaymentPresenter(IApplicationModule& module, std::shared_ptr<IOnlineTransferParams> params);
  ~TExternalPaymentPresenter() override;

  /// A provider that fails at once has closed the module when this ends.
  void Show(QWidget& host);
  /// Comes too late once the customer has confirmed the purchase.
  void NotifyCancelClick();
  /// The module is being closed. Of a payment that was made, the order is placed inside this call.
  void NotifyClose();
  void ReleaseForm();

 private:
  std::shared_ptr<const TPayment> GetPayment(TPaymentOption id) const override;
  void LoadHtmlText(const QString& htmlText) override;
  void LoadHtmlFile(const QString& filename) override { NavigateTo(filename); }
  void NavigateTo(const QString& url) override;
  void ShowWarningDialog(const QString& message) override;
  bool MayWait() override;
  void Post(std::function<void()> work, int delayMs = 0) override;
  void BeginConclusion() override;
  void SetPurchaseId(const QString& id) override;
  void SetConfirmationHtmlFile(const QString& filename) override { FConfirmationHtmlFile = filename; }
  void SetAllowedNavigation(TAllowedNavigation navigation) override;
  void CloseModule() override;

  void InitializationNeeded();
  void StartProvider();
  void WatchCheckoutPage();
  void NotifyStartTransfer();
  void LeaveIfAllowed(TAllowedNavigation way, const QString& method);
  void OpenTransfer();
  /// What fails inside becomes a user error.
  void Run(const std::function<void()>& work);
  /// None once the module has begun to leave: it takes no further event.
  IProviderPresenter* Listener() const { return FIsLeaving ? nullptr : FProvider.get(); }

  IApplicationModule& FModule;
  const std::shared_ptr<IOnlineTransferParams> FParams;
  const std::shared_ptr<IShoppingBasketModel> FModel;
  QPointer<TfrmExternalPayment> FForm;
  std::unique_ptr<IProviderPresenter> FProvider;
  TAllowedNavigation FAllowedNavigation = anNone;
  QString FPurchaseId, FConfirmationHtmlFile;
  bool FIsWorking = false, FIsConcluding = false, FIsLeaving = false;
  bool FIsStarting = false;  ///< the provider has no page to show yet
  bool FHasGivenUp = false;  ///< the customer, meanwhile
};
