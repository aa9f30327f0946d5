#include "basket/customer/RegistrationForm.h"

#include "basket/customer/AddressFields.h"
#include "basket/customer/FormControls.h"
#include "basket/customer/RegistrationPresenter.h"
#include "shell/skin/Skin.h"

#include <QGridLayout>

TfrmShoppingBasketCustomerAccountRegistration::TfrmShoppingBasketCustomerAccountRegistration(QWidget* owner)
    : TForm(owner),
      pnlCustomer(new TAddressFields(TAddressFields::Registration)),
      edtPassword(FormControls::NewPasswordEdit("edtPassword", "Passwort")),
      edtPasswordRepeat(FormControls::NewPasswordEdit("edtPasswordRepeat", "Passwort wiederholen")),
      edtCustomerCard(FormControls::NewEdit("edtCustomerCard")),
      lblPasswordInfo(FormControls::NewLabel("lblPasswordInfo", {}, "FORMHINT")),
      lblPasswordWrong(FormControls::NewLabel("lblPasswordWrong", {}, "FORMERROR")),
      lblCustomerCardWrong(FormControls::NewLabel("lblCustomerCardWrong",
                                                  "Die von Ihnen eingegebene Tamborin-Nummer ist nicht "
                                                  "korrekt.\r\nBitte überprüfen Sie Ihre Eingabe.",
                                                  "FORMERROR")),
      pnlCustomerCard(new QWidget),
      btnRegister(FormControls::NewButton("btnRegister", "Jetzt registrieren", "BUTTONPREF")),
      sSpeedButton1(FormControls::NewButton("sSpeedButton1", "Abbrechen")) {
  setObjectName("frmShoppingBasketCustomerAccountRegistration");
  setWindowTitle(ProgramTitle());
  pnlCustomer->setObjectName("pnlCustomer");
  pnlCustomerCard->setObjectName("pnlCustomerCard");
  FormControls::SetDigitsOnly(*edtCustomerCard);

  // Side by side, so that the window fits a small screen with all its messages.
  auto* grid = new QGridLayout(this);
  grid->setSizeConstraint(QLayout::SetFixedSize);
  grid->setContentsMargins(20, 16, 20, 20);
  grid->setHorizontalSpacing(32);
  grid->setVerticalSpacing(14);
  grid->setColumnMinimumWidth(1, 360);
  grid->addWidget(FormControls::NewLabel("lblHeader", "Persönliche Angaben", "FORMHEADING"), 0, 0);
  grid->addWidget(pnlCustomer, 1, 0, Qt::AlignTop);
  grid->addLayout(LayOutAccount(), 1, 1);
  auto* pnlBottom = new QWidget;
  pnlBottom->setObjectName("pnlBottom");
  pnlBottom->setLayout(FormControls::NewButtonRow(*sSpeedButton1, *btnRegister));
  grid->addWidget(pnlBottom, 2, 0, 1, 2);
  lblPasswordWrong->hide();
  lblCustomerCardWrong->hide();

  const auto checkAgain = [this] {
    if (FPresenter) FPresenter->NotifyInvalidFieldExit();
  };
  connect(pnlCustomer, &TAddressFields::MarkedFieldLeft, this, checkAgain);
  FormControls::WhenLeftMarked(*edtCustomerCard, checkAgain);
  connect(btnRegister, &QPushButton::clicked, this, [this] {
    if (FPresenter) FPresenter->NotifyRegisterClick();
  });
  SetButtonResult(*sSpeedButton1, mrAbort);
}

QLayout* TfrmShoppingBasketCustomerAccountRegistration::LayOutAccount() {
  auto* card = new QVBoxLayout(pnlCustomerCard);
  card->setContentsMargins(0, 14, 0, 0);
  card->addWidget(FormControls::NewLabel(
      "lblCustomerCard", "Sammeln Sie Tamborin-Punkte?\r\nGeben Sie hier Ihre Tamborin-Nummer ein:"));
  card->addWidget(edtCustomerCard);
  card->addWidget(lblCustomerCardWrong);

  auto* rows = new QVBoxLayout;
  rows->setSpacing(6);
  rows->addSpacing(6);
  rows->addWidget(
      FormControls::NewLabel("lblPasswordHeader", "Bitte vergeben Sie ein Passwort für Ihr Kundenkonto."));
  rows->addSpacing(6);
  for (QWidget* each : std::initializer_list<QWidget*>{edtPassword, edtPasswordRepeat, lblPasswordInfo,
                                                       lblPasswordWrong, pnlCustomerCard})
    rows->addWidget(each);
  rows->addStretch();
  return rows;
}

void TfrmShoppingBasketCustomerAccountRegistration::SetPresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<TCustomerAccountRegistrationPresenter*>(presenter);
}
