#include "basket/checkout/BasketPresenter.h"

#include "basket/account/CustomerAccount.h"
#include "basket/pricing/BasketPricing.h"
#include "foundation/core/Context.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/ExternalServices.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"
#include "shell/state/Variables.h"

namespace {

void SendCartEvent(const QString& id) {
  SendPelkoEvent(id, [](TPelkoData&) {});
}

}  // namespace

void TBasketPresenter::InitializationNeeded() {
  TBaseModulePresenter::InitializationNeeded();
  Handle("InitializationNeeded", [this] {
    InitializePickpoint();
    GetView()->InitializeCustomerFrame(Portal().GetCustomerAccountInfo() != nullptr,
                                       Settings().GetGeoblocking());
    GetView()->InitBonusFrame(Settings().GetBonusPartnerId(),
                              TDeliveryOptionHelper::ToString(Basket().GetDelivery()));
    GetView()->SetVoucher(Portal().GetEnabledPortalModules().contains(pmVoucher));
    FLostEntries = Entries().ValidateBasket();
  });
}

void TBasketPresenter::InitializePickpoint() {
  // A list that could not be loaded is no reason to forget the customer's choice.
  if (GetModel()->GetPickpoints().GetCount() == 0) return;
  if (!PickpointHelper().IsPickpointValid()) ChangeBasket([this] { Basket().SetPickpoint(0); });
  ShowPickpoint();
}

void TBasketPresenter::DoEnterState(TPresenterState state) {
  if (state != psShowing) return;
  if (!FCustomerAccount)
    FCustomerAccount =
        std::make_shared<TCustomerAccount>(Settings().GetProxySettings(), Settings().GetPortalId());
  FDisplayCreator =
      std::make_unique<TShoppingBasketDisplayCreator>(Settings(), Services().GetData()->GetMasterdata());
  FCustomerPresenter =
      std::make_unique<TCustomerPresenter>(*this, Services(), FCustomerAccount, GetModel(),
                                           *GetView()->GetCustomerView(), GetView()->GetDialogOwner());
  FCustomerPresenter->Initialize();
  HandledBy<TPrepareBasketErrorHandler>([this] { Entries().ReloadProjectReferences(); });
}

void TBasketPresenter::DoExitState(TPresenterState state) {
  if (state != psShowing) return;
  FCustomerPresenter.reset();
  FDisplayCreator.reset();
  FDisplayContent = {};
  FTermsActivated = false;
  // A transfer that was closed together with the basket must not block the next order.
  FOnlineTransferParams.reset();
  FBurningParams.reset();
}

void TBasketPresenter::NotifyActivate() {
  if (TakeTransferResult() || !IsShowing()) return;
  Handle<TPrepareBasketErrorHandler>("NotifyActivate", [this] {
    // "Meine Projekte" also opens above the basket.
    if (Entries().HasNewEntries()) {
      GetView()->ClearTerms();
      FLostEntries << Entries().ValidateBasket();
    }
    Entries().ReloadProjectReferences();
    GetView()->PostBasketReload();
  });
}

/// A second click on "In den Warenkorb" would else buy. Whoever breaks off payment or upload keeps his tick.
void TBasketPresenter::NotifyShow() {
  if (!FOnlineTransferParams && !FBurningParams) GetView()->ClearTerms();
}

void TBasketPresenter::NotifyClose() {
  Handle("NotifyClose", [this] { CustomerPresenter().SaveCustomerData(); });
}

void TBasketPresenter::ReloadItems() {
  if (!IsShowing()) return;
  Handle<TPrepareBasketErrorHandler>("ReloadItems", [this] {
    PrepareBasket();
    for (const QString& text : std::exchange(FLostEntries, {})) UIServices().ShowWarningMessage(text);
  });
}

void TBasketPresenter::ChangeBasket(const std::function<void()>& change) {
  GetView()->PostBasketReload();
  auto update = Basket().BeginEvent();
  change();
  try {
    update.EndEvent();
  } catch (const EWriteException& error) {
    // The reload shows the change all the same, tries again, and tells the customer.
    LogExceptAction("ChangeBasket", error, eaRemoved);
  }
}

void TBasketPresenter::PrepareBasket() {
  TBasket& basket = Basket();
  auto update = basket.BeginEvent();
  if (basket.GetChanged()) basket.Change();
  BasketPricing::ResolveProjects(basket, *Services().GetData());
  CustomerPresenter().SaveCustomerData();

  // The total depends on the delivery, and the payments on the total.
  const TDeliveryOption chosen = basket.GetDelivery();
  OptionsHelper().SettleDeliveryAndTransfer();
  const TDeliveryOption priced = basket.GetDelivery();
  if (priced != chosen) CustomerPresenter().UpdateDeliveryAddress();
  GetSplittedBasket();
  PrepareBasketOptions();
  GetView()->DisplayBasketContent(FDisplayContent);
  update.EndEvent();

  if (basket.GetDelivery() != priced) {
    const QString message =
        "Basket is in an inconsistent state in which delivery-option can not be determined";
    GetLogger()->Error(QualifiedName("PrepareBasket", this), message);
    Raise(EInconsistentState(message));
  }
  // Only now: the customer needs lines and options to get out of it.
  OptionsHelper().CheckOptionsExist();
}

void TBasketPresenter::GetSplittedBasket() {
  BasketPricing::Split(Basket(), *Services().GetData());
  FDisplayContent = FDisplayCreator->Get(
      Basket(), Portal().GetDispatch(TDeliveryOptionHelper::ToString(Basket().GetDelivery())));
}

void TBasketPresenter::PrepareBasketOptions() {
  CustomerPresenter().SaveCustomerData();
  FOptions = OptionsHelper().GetBasketOptions();
  GetView()->SetBasketOptions(FOptions);
  GetView()->SetBonus(TDeliveryOptionHelper::ToString(Basket().GetDelivery()));
}

void TBasketPresenter::NotifyItemQuantityChange(const QString& itemId, int newQuantity) {
  if (!IsShowing()) return;
  Handle<TBasketItemQuantityChangeErrorHandler>("NotifyItemQuantityChange", [&] {
    const TShoppingBasketDisplayItem* item = FDisplayContent.ItemById(itemId);
    if (!item)
      Raise(
          EInvalidParamException(Format("No display-item found for id=%s", {itemId}), TParamName("ItemId")));
    // A copy: a reload may replace the lines while a dialog is open.
    Entries().ChangeQuantity(TShoppingBasketDisplayItem(*item), newQuantity);
  });
}

void TBasketPresenter::NotifyItemAction(const QString& id, TBasketItemActions action) {
  Handle("NotifyItemAction", [&] {
    if (action == biaBonusRemove) return ChangeBasket([this] { Basket().RemoveBonusSystem(); });
    TShoppingBasketDisplayItem item;
    item.ProjectId = id;
    if (const auto* shown = FDisplayContent.ItemById(id)) item = *shown;
    Entries().Execute(item, action);
  });
}

void TBasketPresenter::NotifyCancelClick() {
  Handle("NotifyCancelClick", [this] {
    SendCartEvent("cart.cancel");
    if (Basket().GetProjectReferencesCount() > 0 &&
        UIServices().GetUserConfirmation(_(
            "Es befinden sich noch Produkte im Warenkorb.\rWollen Sie den aktuellen Warenkorb speichern?")) ==
            ctNo) {
      GetView()->PostBasketReload();
      TProjectRemover(Settings()).ClearBasket(Basket());
    }
    Navigation().Back();
  });
}

void TBasketPresenter::NotifyAddProductClick() {
  Handle("NotifyAddProductClick", [this] { Navigation().GoToStartsite(); });
}

void TBasketPresenter::NotifyTermsClick() {
  SendCartEvent("cart.showTerms");
  TExternalServices(TContext<IOsTools>::GetInstance()).ShowTerms();
}

void TBasketPresenter::NotifyPrivacyStatementClick() {
  SendCartEvent("cart.showPrivacystatement");
  TExternalServices(TContext<IOsTools>::GetInstance()).ShowPrivacyStatement();
}

void TBasketPresenter::CheckModelAndBasketAvailable(const char* method) {
  if (GetModel() && GetModel()->GetInitialized()) return;
  EnterState(psError);
  Raise(EUserException(UserError(2)), TRaisedIn(QualifiedName(method, this)));
}

TPortalXmlHelper TBasketPresenter::Portal() const { return {Settings(), Variables::xmlPortal}; }

TCustomerPresenter& TBasketPresenter::CustomerPresenter() const {
  if (!FCustomerPresenter)
    Raise(EInitializationMissing("CustomerPresenter is not assigned", TSource("ICustomerPresenter")));
  return *FCustomerPresenter;
}

TBasketEntries TBasketPresenter::Entries() {
  return {Services(), Navigation(), [this](const auto& change) { ChangeBasket(change); }};
}
