#include "basket/checkout/BasketPresenter.h"
#include "basket/checkout/BonusCardCheck.h"
#include "basket/dialogs/DetailPresenterFactory.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "platform/net/Address.h"
#include "shell/state/Translation.h"

void TBasketPresenter::ChangeDispatch(std::optional<TTransferOption> transfer,
                                      std::optional<TDeliveryOption> delivery) {
  Handle("ChangeDispatch", [&] {
    ChangeBasket([&] {
      if (transfer) Basket().SetTransfer(*transfer);
      if (delivery) Basket().SetDelivery(*delivery);
      CustomerPresenter().UpdateDeliveryAddress();
    });
  });
}

void TBasketPresenter::ChangePayment(TPaymentOption payment) {
  Handle("ChangePayment", [&] {
    if (Basket().GetPayment() == payment) return;
    auto update = Basket().BeginEvent();
    Basket().SetPayment(payment);
    PrepareBasketOptions();
    HandledBy<TPrepareBasketErrorHandler>([&] { update.EndEvent(); });
  });
}

void TBasketPresenter::NotifyCountryChange(const QString& countryId) {
  Handle("NotifyCountryChange", [&] {
    const TCountries& countries = GetModel()->GetCountries();
    if (countries.HasCountry(countryId) &&
        !countries.GetCountry(countryId).AllowedDeliveries.Contains(doHome) && Basket().GoesHome())
      UIServices().ShowInfoMessage(
          _("Bei dem von Ihnen gewählten Land ist nur\reine Abholung im Geschäft möglich."));
    ReloadItems();
  });
}

void TBasketPresenter::ShowPickpoint() {
  GetView()->SetPickpointAddress(PickpointHelper().GetPickpointAddress());
  GetView()->SetPickpointMapEnabled(Basket().GetPickpoint() > 0 &&
                                    !TConnectionsXmlHelper().GetMapUrl().isEmpty());
  GetView()->UpdatePickpointWarnColor(false);
}

void TBasketPresenter::NotifyPickpointClick() {
  Handle("NotifyPickpointClick", [this] {
    if (GetModel()->GetPickpoints().GetCount() == 0) Raise(EPickpointsMissing("No pickpoints found"));
    QWidget* owner = GetView()->GetDialogOwner();
    const auto dialog = TDetailPresenterFactory::CreatePickPointsPresenter(owner, GetModel());
    dialog->SetInitialPickPoint(Basket().GetPickpoint());
    const int pickpoint = ExecuteAndFinalize(*dialog, owner);
    if (pickpoint == 0) return;
    ChangeBasket([&] {
      Basket().SetPickpoint(pickpoint);
      const QString& bound = Basket().GetVoucher().Pickpointid;
      if (!bound.isEmpty() && bound != QString::number(pickpoint)) Basket().ClearVoucher();
    });
    ShowPickpoint();
  });
}

void TBasketPresenter::NotifyPickpointMapClick() {
  Handle("NotifyPickpointMapClick", [this] {
    const TPickPoint point = PickpointHelper().GetPickpoint(Basket().GetPickpoint());
    const QString host = TConnectionsXmlHelper().GetMapUrl();
    if (point.Id == 0 || host.isEmpty()) return;
    UIServices().ShellExecute(host + "/maps/place/" + EncodeForAddress(point.Street) + '+' +
                                  EncodeForAddress(point.Zip) + '+' + EncodeForAddress(point.City),
                              svOpen);
  });
}

void TBasketPresenter::NotifyVoucherAdd() {
  Handle("NotifyVoucherAdd", [this] {
    if (!IsValidInput(voIgnoreTerms)) return;
    QWidget* owner = GetView()->GetDialogOwner();
    const auto dialog = TDetailPresenterFactory::CreateVoucherPresenter(owner, GetModel());
    dialog->Init(Settings(), Services().GetUIServices());
    const TVoucherValidityInfo result = ExecuteAndFinalize(*dialog, owner);
    GetView()->PostBasketReload();
    if (result.PickpointChanged) ShowPickpoint();
    if (!result.Activate) return;
    if (result.Valid)
      UIServices().ShowInfoMessage(result.Msg);
    else
      UIServices().ShowWarningMessage(result.Msg);
  });
}

void TBasketPresenter::NotifyBonusChange(const TBonusSystem& bonusSystem) {
  Handle("NotifyBonusChange", [&] {
    const TBonusCardCheck check = ValidateBonusCard(bonusSystem, Settings().GetBonusCardId());
    if (!check.IsValid) return UIServices().ShowWarningMessage(check.Message);
    ChangeBasket([&] { Basket().SetBonusSystem(check.Card); });
    UIServices().ShowInfoMessage(check.Message);
  });
}
