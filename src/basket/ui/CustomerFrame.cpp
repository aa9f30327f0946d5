#include "basket/ui/CustomerFrame.h"

#include "basket/customer/AddressFields.h"
#include "basket/ui/Boxes.h"
#include "basket/ui/OnClick.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/text/Text.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPushButton>

namespace {

QLabel* LabelFor(QCheckBox& box, const char* name, const QString& text) {
  QLabel* label = FormControls::NewLabel(name, text);
  box.setAccessibleName(label->text());
  ClickAlong(*label, box);
  return label;
}

}  // namespace

TfrmShoppingBasketCustomer::TfrmShoppingBasketCustomer()
    : FFields(new TAddressFields(TAddressFields::Billing)),
      edtCustomerCard(FormControls::NewEdit("edtCustomerCard")),
      chbSaveCustomerAccount(
          NewControl<QCheckBox>("chbSaveCustomerAccount", _("Änderungen im Kundenkonto speichern"))),
      chbDeliveryAddress(NewControl<QCheckBox>("chbDeliveryAddress")),
      lblDeliveryAddress(FormControls::NewWrappingLabel("lblDeliveryAddress")),
      btnEditDeliveryAddress(NewButton("btnEditDeliveryAddress", "Lieferadresse bearbeiten",
                                       &ICustomerViewPresenter::NotifyDeliveryAddressEdit)) {
  using namespace Boxes;
  setAttribute(Qt::WA_StyledBackground);
  SetSkinSection(*this, "PANEL");
  pnlCustomerAccount = NewAccountPanel();
  FFields->AddRow(pnlCustomerCard = NewCardPanel());
  lblDeliveryAddress->setMinimumWidth(100);
  pnlDeliveryAddressView = NewPanel(
      "pnlDeliveryAddressView", Row(8, {TGrowing{lblDeliveryAddress}, btnEditDeliveryAddress}, {8, 3, 3, 3}));
  setLayout(Column(5,
                   {Row(12, {FormControls::NewLabel("lblCustomerHeader", "Ihre Daten", "BASKETHEADING"),
                             TGrowing{pnlCustomerAccount}}),
                    FFields, NewWishes(), pnlDeliveryAddressView},
                   {12, 6, 12, 7}));
  pnlCustomerAccount->hide();
  pnlDeliveryAddress->hide();
  pnlDeliveryAddressView->hide();

  connect(FFields, &TAddressFields::CountryChanged, this,
          [this] { Notify(&ICustomerViewPresenter::NotifyCountryChange); });
  connect(FFields, &TAddressFields::MarkedFieldLeft, this,
          [this] { Notify(&ICustomerViewPresenter::NotifyCustomerInvalidFieldExit); });
}

QWidget* TfrmShoppingBasketCustomer::NewAccountPanel() {
  FWhileLoggedOut = {
      FormControls::NewWrappingLabel(
          "lblCustomerAccountLoggedOut",
          "Haben Sie ein Kundenkonto? Melden Sie sich hier mit Ihren Benutzerdaten an.", "BASKETNOTE"),
      NewButton("btnCustomerAccountLogin", "Jetzt anmelden",
                &ICustomerViewPresenter::NotifyCustomerAccountLogin),
      NewButton("btnCustomerAccountRegistration", "Neues Kundenkonto erstellen",
                &ICustomerViewPresenter::NotifyCustomerAccountRegister)};
  // To the left: on the right a double click would open what takes its place.
  FWhileLoggedIn = {
      NewButton("btnCustomerAccountLogout", "Abmelden", &ICustomerViewPresenter::NotifyCustomerAccountLogout),
      FormControls::NewWrappingLabel(
          "lblCustomerAccountLoggedIn",
          "Sie wurden erfolgreich an Ihrem Kundenkonto angemeldet. Herzlich Willkommen!", "BASKETNOTE")};
  QBoxLayout* row = Boxes::Row(6, {});
  for (QWidget* control : FWhileLoggedOut + FWhileLoggedIn)
    row->addWidget(control, qobject_cast<QLabel*>(control) ? 1 : 0);
  static_cast<QLabel*>(FWhileLoggedOut.first())->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  return Boxes::NewPanel("pnlCustomerAccount", row);
}

QWidget* TfrmShoppingBasketCustomer::NewCardPanel() {
  FormControls::SetDigitsOnly(*edtCustomerCard);
  FormControls::WhenLeftMarked(*edtCustomerCard,
                               [this] { Notify(&ICustomerViewPresenter::NotifyCustomerInvalidFieldExit); });
  QLabel* text = FormControls::NewLabel(
      "lblCustomerCard",
      "Sammeln Sie Tamborin-Punkte?\r\nGeben Sie hier Ihre Tamborin-Nummer ein:", "BASKETTINY");
  return Boxes::NewPanel("pnlCustomerCard", Boxes::Row(6, {text, Boxes::TGrowing{edtCustomerCard}}));
}

QLayout* TfrmShoppingBasketCustomer::NewWishes() {
  using namespace Boxes;
  pnlDeliveryAddress = NewPanel(
      "pnlDeliveryAddress",
      Row(0, {chbDeliveryAddress,
              LabelFor(*chbDeliveryAddress, "lblSeparateDeliveryAddress", "Abweichende Lieferadresse")}));
  connect(chbDeliveryAddress, &QCheckBox::clicked, this,
          [this] { Notify(&ICustomerViewPresenter::NotifySelectDeliveryAddress); });
  pnlFieldsInfo = NewPanel(
      "pnlFieldsInfo",
      Row(0, {FormControls::NewLabel(
                 "lblFieldsInfo",
                 "Bitte beachten Sie, dass die mit * markierten\r\nFelder unbedingt ausgefüllt sein müssen.",
                 "BASKETTINY")}));

  // A portal that has a newsletter makes both visible.
  auto* newsletter = NewControl<QCheckBox>("chbNewsletter");
  QLabel* newsletterText = LabelFor(*newsletter, "lblNewsletter", "Newsletter abonnieren");
  newsletter->hide();
  newsletterText->hide();
  connect(newsletter, &QCheckBox::toggled, this, [this](bool checked) {
    if (FPresenter) FPresenter->NotifyNewsletterChange(checked);
  });

  FWhileLoggedIn << NewPanel("pnlCustomerAccountUpdate", Row(0, {chbSaveCustomerAccount}));
  return Row(18, {pnlFieldsInfo, pnlDeliveryAddress, Row(0, {newsletter, newsletterText}),
                  FWhileLoggedIn.last(), Stretch});
}

QPushButton* TfrmShoppingBasketCustomer::NewButton(const char* name, const QString& text,
                                                   TNotification notification) {
  QPushButton* button = FormControls::NewButton(name, text, "BASKETSMALL");
  connect(button, &QPushButton::clicked, this, [this, notification] { Notify(notification); });
  return button;
}

void TfrmShoppingBasketCustomer::Notify(TNotification notification) {
  if (FPresenter) (FPresenter->*notification)();
}

void TfrmShoppingBasketCustomer::SetParts(bool hasAccount, bool hasFieldsInfo) {
  pnlCustomerAccount->setHidden(!hasAccount);
  if (!hasFieldsInfo) pnlFieldsInfo->hide();
}

void TfrmShoppingBasketCustomer::UpdatePresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<ICustomerViewPresenter*>(presenter);
}

void TfrmShoppingBasketCustomer::InitializeFields(const TCountries& countries, const TSettings& settings) {
  FFields->Initialize(countries, settings);
}

void TfrmShoppingBasketCustomer::ReadCustomer(TCustomer& customer) const { FFields->GetCustomer(customer); }

void TfrmShoppingBasketCustomer::ShowCustomer(const TCustomer& customer) { FFields->SetCustomer(customer); }

QString TfrmShoppingBasketCustomer::GetCountryId() const { return FFields->GetCountryId(); }

QString TfrmShoppingBasketCustomer::GetCustomerCardNumber() const {
  return edtCustomerCard->text().trimmed();
}

void TfrmShoppingBasketCustomer::SetCustomerCardNumber(const QString& value) {
  edtCustomerCard->setText(value);
}

void TfrmShoppingBasketCustomer::SetCustomerCardVisible(bool enabled) {
  pnlCustomerCard->setHidden(!enabled);
}

bool TfrmShoppingBasketCustomer::GetShouldUpdateCustomerAccount() const {
  return chbSaveCustomerAccount->isChecked();
}

void TfrmShoppingBasketCustomer::SetShouldUpdateCustomerAccount(bool value) {
  chbSaveCustomerAccount->setChecked(value);
}

void TfrmShoppingBasketCustomer::UpdateCustomerAccountVisibilities(bool loggedIn, bool hasCustomerCard) {
  for (QWidget* control : FWhileLoggedIn) control->setHidden(!loggedIn);
  for (QWidget* control : FWhileLoggedOut) control->setHidden(loggedIn);
  FFields->edtEmail->setEnabled(!loggedIn);
  edtCustomerCard->setEnabled(!(loggedIn && hasCustomerCard));
  // Else the keyboard would pass from the hidden button to "Abmelden", and a second Enter would press it.
  const QWidget* focused = window()->focusWidget();
  if (focused && focused->isHidden()) FFields->cbbTitle->setFocus();
}

bool TfrmShoppingBasketCustomer::GetDeliveryAddressActive() const { return chbDeliveryAddress->isChecked(); }

void TfrmShoppingBasketCustomer::SetDeliveryAddressActive(bool value) {
  chbDeliveryAddress->setChecked(value);
}

void TfrmShoppingBasketCustomer::UpdateDeliveryAddress(bool enabled, bool checked, bool allowUnselect,
                                                       const QString& deliveryAddress) {
  pnlDeliveryAddress->setHidden(!enabled);
  pnlDeliveryAddressView->setHidden(!enabled || (!checked && allowUnselect));
  if (!enabled) return;
  chbDeliveryAddress->setChecked(checked || !allowUnselect);
  pnlDeliveryAddress->setEnabled(allowUnselect);

  const bool isDemanded = !allowUnselect && deliveryAddress.isEmpty();
  // In one line: every row here is missing in the list below.
  lblDeliveryAddress->setText(isDemanded ? _("Die Lieferung ist nur innerhalb von Deutschland möglich. Bitte "
                                             "geben Sie eine deutsche Lieferadresse ein.")
                                         : ToDisplayLines(deliveryAddress).replace('\n', ", "));
  SetSkinSection(*lblDeliveryAddress, isDemanded ? "BASKETDEMAND" : "BASKETADDRESS");
  MarkDeliveryAddress(isDemanded);
  btnEditDeliveryAddress->setText(deliveryAddress.isEmpty() ? _("Lieferadresse eingeben")
                                                            : _("Lieferadresse bearbeiten"));
}

void TfrmShoppingBasketCustomer::MarkInvalidFields(TBasketCustomerFields invalidFields,
                                                   bool customerCardIdInvalid, bool deliveryAddressInvalid) {
  FFields->MarkInvalidFields(invalidFields);
  FormControls::Mark(*edtCustomerCard, customerCardIdInvalid);
  MarkDeliveryAddress(deliveryAddressInvalid);
}

void TfrmShoppingBasketCustomer::MarkDeliveryAddress(bool isInvalid) {
  SetSkinSection(*pnlDeliveryAddressView, isInvalid ? "BASKETMARKED" : "BASKETINSET");
}
