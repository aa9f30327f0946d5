#pragma once

#include "foundation/core/EnumTools.h"

/// The required fields of an address form, in the order in which a warning lists them.
enum TBasketCustomerField {
  bcfTitle,
  bcfCompany,
  bcfFirstname,
  bcfLastname,
  bcfStreet,
  bcfStreetnumber,
  bcfZip,
  bcfCity,
  bcfCountry,
  bcfEMail
};
using TBasketCustomerFields = TEnumSet<TBasketCustomerField>;

/// The salutations, as addresses hold them.
namespace CustomerTitle {
inline constexpr char Company[] = "Firma", Mrs[] = "Frau", Mr[] = "Herr";
}

/// Where a portal with geoblocking delivers to.
inline constexpr char DeliveryCountryId[] = "DE";
