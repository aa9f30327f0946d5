#pragma once

#include "basket/context/CustomerFields.h"
#include "basket/model/Customer.h"
#include "catalogue/model/ReferenceData.h"

/// Tells which required fields of an address form are missing or malformed. A postal code must have exactly
/// the length of its country, unless that is 0.
namespace TShoppingBasketCustomerValidator {
/// The billing address and the e-mail address. A country that is unknown is an invalid field, and has no rule
/// for the postal code.
TBasketCustomerFields GetCustomerInvalidFields(const TCustomer& customer, const TCountries& countries);
/// Without the country, which the customer does not choose there.
TBasketCustomerFields GetCustomerDeliveryAddressInvalidFields(const TAddress& address, int zipMaxLength);
}  // namespace TShoppingBasketCustomerValidator

/// 0 for a country that is unknown.
int ZipLengthOf(const TCountries& countries, const QString& countryId);
