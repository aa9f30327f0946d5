#include "basket/customer/CustomerValidator.h"

#include "foundation/tools/StringTools.h"

int ZipLengthOf(const TCountries& countries, const QString& countryId) {
  return countries.HasCountry(countryId) ? countries.GetCountry(countryId).ZipLength : 0;
}

TBasketCustomerFields TShoppingBasketCustomerValidator::GetCustomerInvalidFields(
    const TCustomer& customer, const TCountries& countries) {
  const TAddress& address = customer.GetBillingAddress();
  TBasketCustomerFields invalid =
      GetCustomerDeliveryAddressInvalidFields(address, ZipLengthOf(countries, address.GetCountryID()));
  if (!countries.HasCountry(address.GetCountryID())) invalid.Add(bcfCountry);
  if (!StringTools::IsEmailValid(customer.GetEmail().trimmed())) invalid.Add(bcfEMail);
  return invalid;
}

TBasketCustomerFields TShoppingBasketCustomerValidator::GetCustomerDeliveryAddressInvalidFields(
    const TAddress& address, int zipMaxLength) {
  TBasketCustomerFields invalid;
  const auto require = [&invalid](TBasketCustomerField field, const QString& text) {
    if (text.trimmed().isEmpty()) invalid.Add(field);
  };
  const QString& title = address.GetTitle();
  if (title == CustomerTitle::Company)
    require(bcfCompany, address.GetCompany());
  else if (title != CustomerTitle::Mrs && title != CustomerTitle::Mr)
    invalid.Add(bcfTitle);
  require(bcfFirstname, address.GetFirstname());
  require(bcfLastname, address.GetLastname());
  require(bcfStreet, address.GetStreet());
  require(bcfStreetnumber, address.GetStreetnumber());
  require(bcfZip, address.GetZip());
  const QString zip = address.GetZip().trimmed();
  if (zipMaxLength > 0 && zip.size() != zipMaxLength && zip.size() - zip.count(' ') != zipMaxLength)
    invalid.Add(bcfZip);
  require(bcfCity, address.GetCity());
  return invalid;
}
