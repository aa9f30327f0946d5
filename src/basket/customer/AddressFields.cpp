#include "basket/customer/AddressFields.h"

#include "basket/customer/FormControls.h"
#include "basket/customer/PhoneFields.h"
#include "basket/model/Customer.h"
#include "catalogue/model/ReferenceData.h"
#include "foundation/config/Settings.h"
#include "platform/controls/ChoiceBox.h"
#include "shell/state/Translation.h"

#include <QGridLayout>

namespace {

constexpr int AnyZipLength = 100, TitleWidthBesideCompany = 84;

TChoiceBox* NewList(const QString& name) {
  auto* list = new TChoiceBox;
  list->setObjectName(name);
  list->SetPrompt(_("Bitte wählen"));
  return list;
}

/// A long text shows its beginning.
void ShowText(QLineEdit& edit, const QString& text) {
  edit.setText(text);
  edit.setCursorPosition(0);
}

}  // namespace

TAddressFields::TAddressFields(TPurpose purpose, QWidget* parent)
    : QWidget(parent),
      cbbTitle(NewList("cbbTitle")),
      cbbCountry(NewList("cbbCountry")),
      edtCompany(FormControls::NewEdit("edtCompany")),
      edtFirstname(FormControls::NewEdit("edtFirstname")),
      edtLastname(FormControls::NewEdit("edtLastname")),
      edtStreet(FormControls::NewEdit("edtStreet")),
      edtStreetnumber(FormControls::NewEdit("edtStreetnumber", 10)),
      edtZip(FormControls::NewEdit("edtZip", 6)),
      edtCity(FormControls::NewEdit("edtCity")),
      edtCountry(FormControls::NewEdit("edtCountry")),
      edtEmail(FormControls::NewEdit("edtEmail")),
      edtMobile(FormControls::NewEdit("edtMobile", 20)),
      Phone(new TPhoneFields),
      FPurpose(purpose),
      FGrid(new QGridLayout(this)) {
  if (purpose == Billing) SetSkinSection(*this, "LOWROWS");
  for (const char* title : {CustomerTitle::Company, CustomerTitle::Mrs, CustomerTitle::Mr})
    cbbTitle->AddLine(_(title), title);
  edtCompany->setPlaceholderText(_("Name der Firma"));
  edtStreetnumber->setPlaceholderText(_("Nr."));
  edtStreetnumber->setFixedWidth(64);
  edtZip->setFixedWidth(76);
  edtCountry->setReadOnly(true);
  edtCountry->setFocusPolicy(Qt::NoFocus);
  LayOut();
  ConnectFields();
  SetTitle({});
}

void TAddressFields::LayOut() {
  FGrid->setContentsMargins({});
  FGrid->setHorizontalSpacing(8);
  FGrid->setVerticalSpacing(FPurpose == Billing ? 4 : 6);
  FGrid->setColumnStretch(1, 1);
  AddFields("lblTitle", "Anrede:*", {cbbTitle, edtCompany});
  AddFields("lblFirstname", "Vorname:*", {edtFirstname});
  AddFields("lblLastname", "Nachname:*", {edtLastname});
  if (FPurpose != Contact) {
    AddFields("lblStreet", "Straße:*", {edtStreet, edtStreetnumber});
    AddFields("lblZipCity", "PLZ / Ort:*", {edtZip, edtCity});
    if (FPurpose == Billing) {
      FRow = 0;
      FColumn = 3;
      FGrid->setColumnMinimumWidth(2, 12);
      FGrid->setColumnStretch(4, 1);
    }
    AddFields("lblCountry", "Land:*", {cbbCountry, edtCountry});
    edtCountry->hide();
  }
  if (FPurpose != Delivery) AddFields("lblEmail", "E-Mail:*", {edtEmail});
  if (FPurpose == Billing || FPurpose == Registration) AddFields("lblTelephone", "Telefon:", {Phone});
  if (FPurpose == Billing) AddFields("lblMobile", "Mobil:", {edtMobile});
  for (QWidget* field : std::initializer_list<QWidget*>{edtStreet, edtStreetnumber, edtZip, edtCity,
                                                        cbbCountry, edtCountry, edtEmail, Phone, edtMobile})
    if (!field->parent()) {
      field->setParent(this);
      field->hide();
    }
}

void TAddressFields::AddFields(const QString& labelName, const QString& caption,
                               const QList<QWidget*>& fields) {
  auto* cell = new QWidget;
  auto* row = new QHBoxLayout(cell);
  row->setContentsMargins({});
  row->setSpacing(4);
  for (QWidget* field : fields) row->addWidget(field);
  // Both columns are as wide as each other, whatever stands in them.
  cell->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  cell->setMinimumWidth(FPurpose == Billing ? 230 : 280);
  AddRow(FormControls::NewLabel(labelName, caption), cell);
}

void TAddressFields::AddRow(QWidget* label, QWidget* field) {
  FGrid->addWidget(label, FRow, FColumn);
  FGrid->addWidget(field, FRow++, FColumn + 1);
}

void TAddressFields::AddRow(QWidget* labelAndField) {
  FGrid->addWidget(labelAndField, FRow++, FColumn, 1, 2);
}

void TAddressFields::ConnectFields() {
  connect(cbbTitle, &QComboBox::activated, this, [this] {
    UpdateTitleFields();
    if (FormControls::IsMarked(*cbbTitle)) emit MarkedFieldLeft();
  });
  connect(cbbCountry, &QComboBox::activated, this, [this] {
    if (cbbCountry->ChosenId() == FCountryId) return;
    FCountryId = cbbCountry->ChosenId();
    ApplyCountry();
    emit CountryChanged();
    if (FormControls::IsMarked(*cbbCountry)) emit MarkedFieldLeft();
  });
  for (const auto& [field, control] : RequiredFields())
    FormControls::WhenLeftMarked(*control, [this] { emit MarkedFieldLeft(); });
}

std::vector<std::pair<TBasketCustomerField, QWidget*>> TAddressFields::RequiredFields() const {
  return {{bcfTitle, cbbTitle},       {bcfCompany, edtCompany}, {bcfFirstname, edtFirstname},
          {bcfLastname, edtLastname}, {bcfStreet, edtStreet},   {bcfStreetnumber, edtStreetnumber},
          {bcfZip, edtZip},           {bcfCity, edtCity},       {bcfCountry, cbbCountry},
          {bcfEMail, edtEmail}};
}

void TAddressFields::Initialize(const TCountries& countries, const TSettings& settings) {
  FCountries = &countries;
  cbbCountry->clear();
  QStringList codes;
  for (const QString& id : countries.GetCountriesKeysOrdered()) {
    cbbCountry->AddLine(countries.GetCountry(id).Name, id);
    codes << countries.GetCountry(id).Code;
  }
  Phone->Initialize(codes, settings.GetShowCustomerAreaCodeField());
  if (FPurpose != Delivery) return;
  SetCountryId(countries.GetCountry(DeliveryCountryId).ID);
  edtCountry->setEnabled(false);
}

void TAddressFields::SetTitle(const QString& title) {
  cbbTitle->setCurrentIndex(cbbTitle->findData(title));
  UpdateTitleFields();
}

void TAddressFields::UpdateTitleFields() {
  const bool isCompany = cbbTitle->ChosenId() == CustomerTitle::Company;
  cbbTitle->setMinimumWidth(TitleWidthBesideCompany);
  cbbTitle->setMaximumWidth(isCompany ? TitleWidthBesideCompany : QWIDGETSIZE_MAX);
  edtCompany->setVisible(isCompany);
}

void TAddressFields::SetCountryId(const QString& id) {
  FCountryId = id.isEmpty() && cbbCountry->count() == 1 ? cbbCountry->itemData(0).toString() : id;
  cbbCountry->setCurrentIndex(cbbCountry->findData(FCountryId));
  const bool isFixed = FPurpose == Delivery || (cbbCountry->count() == 1 && cbbCountry->HasChoice());
  cbbCountry->setHidden(isFixed);
  edtCountry->setVisible(isFixed);
  edtCountry->setText(cbbCountry->currentText());
  ApplyCountry();
}

void TAddressFields::ApplyCountry() {
  const bool isKnown = FCountries->HasCountry(FCountryId);
  const TCountry country = isKnown ? FCountries->GetCountry(FCountryId) : TCountry();
  // So short are codes of digits alone, and "A-1090" would be cut to "A-10".
  const bool isShort = country.ZipLength == 4 || country.ZipLength == 5;
  const bool takesLetters = !isKnown || (FCountryId != DeliveryCountryId && !isShort);
  FormControls::SetDigitsOnly(*edtZip, !takesLetters);
  if (FPurpose == Billing && !edtZip->hasAcceptableInput()) edtZip->clear();
  // Where letters are, a blank may be, too: "1012 AB" must not end as "1012 A".
  edtZip->setMaxLength(takesLetters || country.ZipLength == 0 ? AnyZipLength : country.ZipLength);
  Phone->SetUsualCountryCode(country.Code);
}

void TAddressFields::SetAddress(const TAddress& address) {
  SetTitle(address.GetTitle());
  ShowText(*edtCompany, address.GetCompany());
  ShowText(*edtFirstname, address.GetFirstname());
  ShowText(*edtLastname, address.GetLastname());
  if (FPurpose == Contact) return;
  if (FPurpose != Delivery) SetCountryId(address.GetCountryID());
  ShowText(*edtStreet, address.GetStreet());
  // "12/Stiege 2/14" cut to ten characters names no door: the customer is asked.
  const QString& number = address.GetStreetnumber();
  ShowText(*edtStreetnumber, number.size() > edtStreetnumber->maxLength() ? QString() : number);
  ShowText(*edtZip, address.GetZip());
  ShowText(*edtCity, address.GetCity());
  ApplyCountry();
}

void TAddressFields::GetAddress(TAddress& target) const {
  target.SetTitle(cbbTitle->ChosenId());
  // A name that nobody sees any more is not meant.
  target.SetCompany(edtCompany->isHidden() ? QString() : edtCompany->text().trimmed());
  target.SetFirstname(edtFirstname->text().trimmed());
  target.SetLastname(edtLastname->text().trimmed());
  if (FPurpose == Contact) return;
  target.SetStreet(edtStreet->text().trimmed());
  target.SetStreetnumber(edtStreetnumber->text().trimmed());
  target.SetZip(edtZip->text().trimmed());
  target.SetCity(edtCity->text().trimmed());
  target.SetCountryID(FCountryId);
}

void TAddressFields::SetCustomer(const TCustomer& customer) {
  SetAddress(customer.GetBillingAddress());
  ShowText(*edtEmail, customer.GetEmail());
  if (FPurpose != Contact) SetPhone(customer.GetPhone());
  if (FPurpose == Billing) FormControls::ShowWhole(*edtMobile, customer.GetMobile());
}

void TAddressFields::GetCustomer(TCustomer& target) const {
  GetAddress(target.GetBillingAddress());
  target.SetEmail(edtEmail->text().trimmed());
  if (FPurpose != Contact) target.SetPhone(GetPhone());
  if (FPurpose == Billing) target.SetMobile(edtMobile->text().trimmed());
}

void TAddressFields::SetPhone(const QString& phone) { Phone->SetPhone(phone); }

QString TAddressFields::GetPhone() const { return Phone->GetPhone(FPurpose == Billing); }

void TAddressFields::MarkInvalidFields(const TBasketCustomerFields& invalid) {
  for (const auto& [field, control] : RequiredFields()) FormControls::Mark(*control, invalid.Contains(field));
}
