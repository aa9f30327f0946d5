#include "basket/account/KavCustomer.h"

#include "basket/model/Customer.h"

#include <algorithm>

namespace {

constexpr const char* CustomerTitles[] = {"Herr", "Frau", "Firma"};
constexpr const char* SalutationCodes[] = {"MR", "MRS", "COMPANY"};
constexpr const char* AddressTypeCodes[] = {"SHIPPING", "BILLING"};

template <class E>
E Converted(std::optional<E> value, const QString& text, const QString& type, const QString& method) {
  if (!value) Raise(EConversionError::CreateTypeConversion(text, TTypeText(type)), TRaisedIn(method));
  return *value;
}

QString TamborinCode() { return TBonusSystemIdHelper::ToString(bsiTamborin); }

}  // namespace

TSalutation TSalutationHelper::ParseCustomerTitle(const QString& title) {
  return Converted(TryParseCustomerTitle(title), title, "TSalutation",
                   "TSalutationHelper.ParseCustomerTitle");
}

std::optional<TSalutation> TSalutationHelper::TryParseCustomerTitle(const QString& title) {
  return FindWord<TSalutation>(CustomerTitles, title);
}

std::optional<TSalutation> TSalutationHelper::TryParseKavApiValue(const QString& value) {
  return FindWord<TSalutation>(SalutationCodes, value);
}

QString TSalutationHelper::ToCustomerTitle(TSalutation salutation) { return CustomerTitles[salutation]; }

QString TSalutationHelper::ToKavApiString(TSalutation salutation) { return SalutationCodes[salutation]; }

TAddressType TAddressTypeHelper::ParseKavApiValue(const QString& value) {
  return Converted(TryParseKavApiValue(value), value, "TAddressType", "TAddressTypeHelper.ParseKavApiValue");
}

std::optional<TAddressType> TAddressTypeHelper::TryParseKavApiValue(const QString& value) {
  return FindWord<TAddressType>(AddressTypeCodes, value);
}

QString TAddressTypeHelper::ToKavApiString(TAddressType type) { return AddressTypeCodes[type]; }

TKavCustomer TKavCustomer::FromCustomer(const TCustomer& customer,
                                        const std::optional<QString>& customerCardNumber) {
  const TAddress& billing = customer.GetBillingAddress();
  TKavCustomer result;
  TKavAddress address;
  result.Salutation = address.Salutation = TSalutationHelper::ParseCustomerTitle(billing.GetTitle());
  result.Firstname = address.Firstname = billing.GetFirstname();
  result.Lastname = address.Lastname = billing.GetLastname();
  result.CompanyName = address.CompanyName = billing.GetCompany();
  result.Email = customer.GetEmail();
  address.Title = billing.GetTitle();
  address.Street = billing.GetStreet();
  address.StreetNumber = billing.GetStreetnumber();
  address.ZipCode = billing.GetZip();
  address.City = billing.GetCity();
  address.Country = billing.GetCountryID();
  address.Phone = customer.GetPhone();
  address.Mobile = customer.GetMobile();
  for (const TAddressType type : {adtBilling, adtShipping}) {
    address.AddressType = type;
    result.Addresses << address;
  }
  if (customerCardNumber) result.LoyaltyPrograms << TKavLoyaltyProgram{TamborinCode(), *customerCardNumber};
  return result;
}

void TKavCustomer::ToCustomer(TCustomer& target) const {
  TKavAddress address;
  if (const qsizetype index = IndexOfBillingAddress(); index >= 0) address = Addresses[index];
  // An address need not name its person again.
  if (!address.Salutation) address.Salutation = Salutation;
  if (address.CompanyName.isEmpty()) address.CompanyName = CompanyName;
  if (address.Firstname.isEmpty() && address.Lastname.isEmpty()) {
    address.Firstname = Firstname;
    address.Lastname = Lastname;
  }
  TAddress& billing = target.GetBillingAddress();
  billing.SetTitle(address.Salutation ? TSalutationHelper::ToCustomerTitle(*address.Salutation) : QString());
  billing.SetFirstname(address.Firstname);
  billing.SetLastname(address.Lastname);
  billing.SetCompany(address.CompanyName);
  billing.SetStreet(address.Street);
  billing.SetStreetnumber(address.StreetNumber);
  billing.SetZip(address.ZipCode);
  billing.SetCity(address.City);
  billing.SetCountryID(address.Country);
  target.SetPhone(address.Phone);
  target.SetMobile(address.Mobile);
  target.SetFax({});
  target.SetEmail(Email);
}

qsizetype TKavCustomer::IndexOfBillingAddress() const {
  qsizetype first = -1;
  for (qsizetype i = 0; i < Addresses.size(); ++i) {
    if (Addresses[i].AddressType != adtBilling) continue;
    if (Addresses[i].Flags.Contains(adfIsDefaultInvoiceAddress)) return i;
    if (first < 0) first = i;
  }
  return first;
}

QString TKavCustomer::GetCustomerCardNumber() const {
  const auto found = std::ranges::find(LoyaltyPrograms, TamborinCode(), &TKavLoyaltyProgram::Id);
  return found == LoyaltyPrograms.end() ? QString() : found->CardId;
}
