#pragma once

#include "basket/account/ICustomerAccount.h"
#include "basket/checkout/BasketEntries.h"
#include "basket/checkout/BasketErrorHandlers.h"
#include "basket/checkout/CustomerPresenter.h"
#include "basket/context/IShoppingBasketPresenter.h"
#include "basket/context/IShoppingBasketView.h"
#include "basket/context/TransferParams.h"
#include "basket/pricing/BasketOptionsHelper.h"
#include "basket/pricing/BasketPickpointHelper.h"
#include "basket/pricing/DisplayCreator.h"
#include "shell/modules/ModulePresenter.h"

/// The module "SHOPPINGBASKET". Whatever changes the basket is followed by a reload, which prices and shows
/// it anew; what is bought is what the last reload has shown.
///
/// BasketPresenter.cpp holds its life and the reload, BasketChoices.cpp the options, pick point, voucher and
/// loyalty card, BasketPurchase.cpp the way from "Kaufen" to the transfer and back.
class TBasketPresenter : public TBaseModulePresenter<IShoppingBasketView, IShoppingBasketModel>,
                         public IShoppingBasketPresenter,
                         public ICloseNotification,
                         public IActivateNotification {
  LOGGED_CLASS(TBasketPresenter)

 public:
  using TBaseModulePresenter::TBaseModulePresenter;

  void InitializationNeeded() override;
  void NotifyActivate() override;
  void NotifyClose() override;
  void ReloadItems() override;

  void NotifyItemQuantityChange(const QString& itemId, int newQuantity) override;
  void NotifyItemAction(const QString& id, TBasketItemActions action) override;
  void NotifyCancelClick() override;
  void NotifyAddProductClick() override;
  void NotifyTermsClick() override;
  void NotifyPrivacyStatementClick() override;
  void NotifyTermsChange(bool checked) override { FTermsActivated = checked; }

  void NotifyTransferOnlineClick() override { ChangeDispatch(toOnline, {}); }
  void NotifyTransferBurningClick() override { ChangeDispatch(toCD, doShop); }
  void NotifyDeliveryHomeClick() override { ChangeDispatch({}, doHome); }
  void NotifyDeliveryShopClick() override { ChangeDispatch({}, doShop); }
  void NotifyInvoiceClick() override { ChangePayment(poInvoice); }
  void NotifyKlarnaClick() override { ChangePayment(poKlarna); }
  void NotifyPayPalClick() override { ChangePayment(poPayPal); }
  void NotifyCountryChange(const QString& countryId) override;
  void NotifyPickpointClick() override;
  void NotifyPickpointMapClick() override;
  void NotifyVoucherAdd() override;
  void NotifyBonusChange(const TBonusSystem& bonusSystem) override;

  void NotifyShow() override;
  void NotifyBuyClick() override;

 protected:
  void DoEnterState(TPresenterState state) override;
  void DoExitState(TPresenterState state) override;

 private:
  enum TValidationOption { voIgnoreTerms, voConsiderTerms };

  /// What the customer has before their eyes.
  struct TShown {
    QList<TShoppingBasketDisplayItem> Lines;
    QString Total;
    TDeliveryOption Delivery;
    TTransferOption Transfer;
    TPaymentOption Payment;
    bool operator==(const TShown&) const = default;
  };

  /// Runs what the customer has asked for, unless an order is under way. It may close the window.
  template <class H = TBasketErrorHandler>
  void Handle(const char* method, const std::function<void()>& work) {
    if (IsOrdering()) return;
    const auto self = shared_from_this();
    CheckModelAndBasketAvailable(method);
    HandledBy<H>(work);
  }
  void CheckModelAndBasketAvailable(const char* method);
  bool IsShowing() const { return GetStates().contains(psShowing); }
  bool IsOrdering() const { return FIsBuying || FOnlineTransferParams || FBurningParams; }

  void InitializePickpoint();
  void ChangeBasket(const std::function<void()>& change);
  void PrepareBasket();
  void GetSplittedBasket();
  void PrepareBasketOptions();

  void ChangeDispatch(std::optional<TTransferOption> transfer, std::optional<TDeliveryOption> delivery);
  void ChangePayment(TPaymentOption payment);
  void ShowPickpoint();

  /// True when neither an order nor a payment of an earlier try is left at the shop; else the customer has
  /// been told.
  bool IsEarlierOrderSettled();
  /// Marks what is missing, and tells the customer.
  bool IsValidInput(TValidationOption option);
  /// Prices the basket by the files as they are now; tells the customer when that is not what was shown.
  bool IsAsShown();
  TShown GetShown() const;
  /// Empty for a basket without an order path.
  QString GetTransferModule() const;
  QString GetConfirmationPage() const;
  void StartTransfer(const QString& module);
  /// False when no transfer was under way.
  bool TakeTransferResult();

  TBasket& Basket() const { return GetModel()->GetBasket(); }
  TSettings& Settings() const { return GetModel()->GetSettings(); }
  IUIServices& UIServices() const { return *Services().GetUIServices(); }
  TPortalXmlHelper Portal() const;
  TBasketOptionsHelper OptionsHelper() const { return {Basket(), Settings(), GetModel()->GetCountries()}; }
  TBasketPickpointHelper PickpointHelper() const { return {GetModel()->GetPickpoints(), Basket()}; }
  TCustomerPresenter& CustomerPresenter() const;
  TBasketEntries Entries();

  std::shared_ptr<ICustomerAccount> FCustomerAccount;  ///< stays logged in when the window closes
  std::unique_ptr<TCustomerPresenter> FCustomerPresenter;
  std::unique_ptr<TShoppingBasketDisplayCreator> FDisplayCreator;
  TShoppingBasketDisplayContent FDisplayContent;
  TBasketOptionsRec FOptions;
  bool FTermsActivated = false;
  QStringList FLostEntries;  ///< texts that wait until the window behind them is filled

  bool FIsBuying = false;
  /// Of the transfer that is under way.
  std::shared_ptr<IOnlineTransferParams> FOnlineTransferParams;
  std::shared_ptr<ICDBurningParams> FBurningParams;
};
