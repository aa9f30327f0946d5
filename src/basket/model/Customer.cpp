/*
 * Copies addresses and customers field by field; a source of another type raises std::bad_cast.
 */
#include "basket/model/Customer.h"

void TAddress::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TAddress&>(source);
  auto update = BeginEvent();
  SetTitle(other.FTitle);
  SetCompany(other.FCompany);
  SetFirstname(other.FFirstname);
  SetLastname(other.FLastname);
  SetStreet(other.FStreet);
  SetStreetnumber(other.FStreetnumber);
  SetZip(other.FZip);
  SetCity(other.FCity);
  SetCountryID(other.FCountryID);
  update.EndEvent();
}

void TCustomer::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCustomer&>(source);
  auto update = BeginEvent();
  SetEmail(other.FEmail);
  SetPhone(other.FPhone);
  SetFax(other.FFax);
  SetMobile(other.FMobile);
  SetDeliveryAddressActive(other.FDeliveryAddressActive);
  // Both addresses are assigned in place, so they stay children of this customer and references to
  // them remain valid.
  SetBillingAddress(other.FBillingAddress);
  SetDeliveryAddress(other.FDeliveryAddress);
  // A plain field, which raises no change of its own.
  HasChosenDeliveryAddress = other.HasChosenDeliveryAddress;
  update.EndEvent();
}
