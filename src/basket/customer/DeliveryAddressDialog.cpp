#include "basket/customer/DeliveryAddressDialog.h"

#include "basket/customer/AddressFields.h"
#include "basket/customer/CustomerValidator.h"
#include "basket/customer/FormControls.h"
#include "platform/text/Text.h"
#include "shell/skin/Skin.h"
#include "shell/state/ErrorHandler.h"

#include <QBoxLayout>

namespace {

class TDeliveryAddressNotifyConfirmationErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TDeliveryAddressNotifyConfirmationErrorHandler)
 protected:
  int GetDefaultUserErrorCode() const override { return 69; }
};

}  // namespace

TfrmShoppingBasketDeliveryAddress::TfrmShoppingBasketDeliveryAddress(QWidget* owner)
    : TForm(owner),
      Fields(new TAddressFields(TAddressFields::Delivery)),
      lblInfo(FormControls::NewLabel(
          "lblInfo",
          "Die Lieferung ist nur innerhalb von Deutschland möglich.\r\nBitte geben Sie "
          "eine deutsche Lieferadresse ein.")),
      btnActive(FormControls::NewButton("btnActive", "Lieferadresse übernehmen", "BUTTONPREF")),
      btnAbort(FormControls::NewButton("btnAbort", "Abbrechen")) {
  setObjectName("frmShoppingBasketDeliveryAddress");
  setWindowTitle(ProgramTitle());

  auto* rows = new QVBoxLayout(this);
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->setContentsMargins(20, 16, 20, 20);
  rows->setSpacing(14);
  rows->addWidget(FormControls::NewLabel("sLabel1", "Abweichende Lieferadresse", "FORMHEADING"));
  rows->addWidget(Fields);
  rows->addWidget(lblInfo);
  rows->addLayout(FormControls::NewButtonRow(*btnAbort, *btnActive));

  SetButtonResult(*btnAbort, mrAbort);
  connect(btnActive, &QPushButton::clicked, this, [this] {
    if (FPresenter) FPresenter->NotifyConfirmClick();
  });
  connect(Fields, &TAddressFields::MarkedFieldLeft, this, [this] {
    if (FPresenter) FPresenter->NotifyInvalidFieldExit();
  });
}

void TfrmShoppingBasketDeliveryAddress::SetPresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<TDeliveryAddressPresenter*>(presenter);
}

void TDeliveryAddressPresenter::InitializationNeeded() {
  FAddress = std::make_shared<TAddress>();
  const TCustomer& customer = GetModel()->GetBasket().GetCustomer();
  Window().Fields->Initialize(GetModel()->GetCountries(), GetModel()->GetSettings());
  Window().Fields->SetAddress(customer.GetDeliveryAddress());
  if (!SameText(customer.GetBillingAddress().GetCountryID(), QString(DeliveryCountryId)))
    SetSkinSection(*Window().lblInfo, "FORMERROR");
}

bool TDeliveryAddressPresenter::ReadAndCheck() {
  try {
    Window().Fields->GetAddress(*FAddress);
    const TBasketCustomerFields invalid =
        TShoppingBasketCustomerValidator::GetCustomerDeliveryAddressInvalidFields(
            *FAddress, ZipLengthOf(GetModel()->GetCountries(), DeliveryCountryId));
    Window().Fields->MarkInvalidFields(invalid);
    return invalid.IsEmpty();
  } catch (const std::exception& error) {
    THandler<TDeliveryAddressNotifyConfirmationErrorHandler>::Process(error);
  }
}

void TDeliveryAddressPresenter::NotifyConfirmClick() {
  if (ReadAndCheck()) Window().SetModalResult(mrOk);
}
