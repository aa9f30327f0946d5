#include "basket/account/Newsletter.h"
#include "basket/checkout/BasketPresenter.h"
#include "basket/checkout/CustomerAccountUpdate.h"
#include "basket/checkout/OrderCompletion.h"
#include "basket/context/IOrderSettlement.h"
#include "basket/pricing/BasketContents.h"
#include "foundation/core/Context.h"
#include "foundation/net/NetTransfer.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

namespace {

constexpr char DiscModule[] = "CDBURNING", OnlineModule[] = "ONLINETRANSFER",
               PaymentModule[] = "EXTERNALPAYMENT";

}  // namespace

void TBasketPresenter::NotifyBuyClick() {
  Handle("NotifyBuyClick", [this] {
    if (!IsEarlierOrderSettled()) return;
    if (!IsValidInput(voConsiderTerms) || !Entries().AreRepairsKnown()) return;
    const TBusyFlag buying(FIsBuying);
    if (!IsAsShown() || !FOptions.CanBuy) return;
    const QString module = GetTransferModule();
    if (module.isEmpty()) return;
    bool hasSession = true;
    {
      const TWaitCursor cursor;
      const TCustomerPresenter& customer = CustomerPresenter();
      if (FCustomerAccount->GetLoggedIn() && customer.GetShouldUpdateCustomerAccount())
        hasSession =
            UpdateCustomerAccount(*FCustomerAccount, Basket().GetCustomer(), customer.GetShownCardNumber());
      if (Basket().GetTransfer() == toOnline && customer.GetNewsletterActivated())
        TNewsletter(TConnectivityContext::GetNetTransferFactory()->CreateHttpTransfer())
            .Subscribe(Basket().GetCustomer().GetEmail());
    }
    if (!hasSession)
      UIServices().ShowWarningMessage(
          _("Ihre Änderungen konnten nicht im Kundenkonto gespeichert werden.\rIhre Bestellung hat sie."));
    HandledBy<TBasketOrderGenerationErrorHandler>([&] { StartTransfer(module); });
  });
}

bool TBasketPresenter::IsEarlierOrderSettled() {
  if (Basket().GetOrderNotes().IsEmpty()) return true;
  const TBusyFlag buying(FIsBuying);
  return TContext<IOrderSettlement>::GetInstance()->Settle(*GetModel(), UIServices());
}

bool TBasketPresenter::IsValidInput(TValidationOption option) {
  TCustomerPresenter& customer = CustomerPresenter();
  const TBasketCustomerFields fields = customer.GetInvalidFields();
  const bool lacksAddress = !customer.GetIsDeliveryAddressValid(),
             lacksCard = !customer.GetIsCustomerCardValid();
  const bool lacksTerms = option == voConsiderTerms && !FTermsActivated;
  const bool lacksPickpoint = !PickpointHelper().IsPickpointValid();

  if (lacksTerms) GetView()->MarkTerms();
  GetView()->UpdatePickpointWarnColor(lacksPickpoint);
  GetView()->GetCustomerView()->MarkInvalidFields(fields, lacksCard, lacksAddress);

  QStringList missing;
  for (int each = bcfTitle; each <= bcfEMail; ++each)
    if (const auto field = static_cast<TBasketCustomerField>(each); fields.Contains(field))
      missing << TCustomerPresenter::GetCustomerFieldDescription(field);
  if (lacksAddress) missing << _("Lieferadresse");
  if (lacksCard) missing << _("Tamborin-Nummer");
  if (lacksTerms) missing << _("AGB / Datenschutzerklärung");
  if (lacksPickpoint) missing << _("Abholfiliale");
  if (missing.isEmpty()) return true;
  UIServices().ShowWarningMessage(_("Bitte überprüfen Sie die folgenden Pflichtfelder:\r\r") + "- " +
                                  missing.join("\r- ") + '\r');
  return false;
}

bool TBasketPresenter::IsAsShown() {
  const TShown before = GetShown();
  HandledBy<TPrepareBasketErrorHandler>([this] {
    Entries().ReloadProjectReferences();
    PrepareBasket();
  });
  if (const QStringList ids = IdsOutOfReach(Basket()); !ids.isEmpty()) {
    UIServices().ShowWarningMessage(
        TShoppingBasketDisplayCreator::OutOfReachText(Basket().GetProjectReference(ids.first())));
    return false;
  }
  if (GetShown() == before) return true;
  UIServices().ShowWarningMessage(_("Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung."));
  return false;
}

TBasketPresenter::TShown TBasketPresenter::GetShown() const {
  return {FDisplayContent.GetItems(), FDisplayContent.TotalCaption, FOptions.DeliveryChecked,
          FOptions.TransferChecked, FOptions.PaymentChecked};
}

QString TBasketPresenter::GetTransferModule() const {
  if (Basket().GetTransfer() == toUnknown) return {};
  if (Basket().GetTransfer() == toCD) return DiscModule;
  return TPaymentOptionHelper::IsPaidOnline(Basket().GetPayment()) && Basket().GetPaymentId().isEmpty()
             ? PaymentModule
             : OnlineModule;
}

QString TBasketPresenter::GetConfirmationPage() const {
  const QString folder = ResourcesFolder() + "Html/ORDERCREATION/";
  switch (Basket().GetPayment()) {
    case poNone:
      return folder + (Basket().GetTransfer() == toCD ? "ShopCD.de" : "ShopOnline.de");
    case poInvoice:
      return folder + "HomeInvoice.de";
    case poPayPal:
      return folder + "HomePayPal.de";
    case poKlarna:
      return {};
    default:
      Raise(EUnexpectedCaselabel(Format("Payment has unexpected value %d", {qint64{Basket().GetPayment()}})));
  }
}

void TBasketPresenter::StartTransfer(const QString& module) {
  const QString page = GetConfirmationPage();
  TActionParam param;
  if (module == DiscModule) {
    param = FBurningParams = CDBurningParams(GetModel());
    FBurningParams->SetHtmlFilename(page);
  } else {
    param = FOnlineTransferParams = OnlineTransferParams(GetModel());
    FOnlineTransferParams->SetHtmlFilename(page);
    if (TPaymentOptionHelper::IsPaidOnline(Basket().GetPayment()))
      FOnlineTransferParams->SetPurchaseId(Basket().GetPaymentId());
  }

  // The whole transfer may run inside this call, and come back by NotifyActivate. One that fails or refuses
  // to show is taken off the stack without a word.
  const auto takeIfGone = [&] {
    if (MainApp.GetController()->GetActiveModule() == &GetApplicationModule()) TakeTransferResult();
  };
  try {
    Navigation().ExecuteOnTop(module, param);
  } catch (...) {
    takeIfGone();
    throw;
  }
  takeIfGone();
}

bool TBasketPresenter::TakeTransferResult() {
  const auto online = std::exchange(FOnlineTransferParams, nullptr);
  const auto disc = std::exchange(FBurningParams, nullptr);
  if (!online && !disc) return false;
  const TBusyFlag buying(FIsBuying);
  TOrderCompletion completion(*GetModel(), UIServices(), Navigation(), [this] { PrepareBasket(); });
  if (online && !online->GetOrdersList().isEmpty()) {
    completion.CompleteOnlineOrder(online->GetOrdersList());
  } else if (disc && disc->GetBurnSuccessful()) {
    completion.CompleteDiscOrder();
  } else if (IsShowing()) {
    // The customer may just have been told that a project has changed meanwhile.
    HandledBy<TPrepareBasketErrorHandler>([this] { Entries().ReloadProjectReferences(); });
    GetView()->PostBasketReload();
  }
  return true;
}
