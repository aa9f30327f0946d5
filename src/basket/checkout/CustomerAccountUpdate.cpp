#include "basket/checkout/CustomerAccountUpdate.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/model/Customer.h"
#include "platform/text/Format.h"

namespace {

void ApplyAddressChange(TKavCustomer& record, const TCustomer& customer) {
  if (record.IndexOfBillingAddress() < 0) record.Addresses.emplaceBack().AddressType = adtBilling;
  TKavAddress* const target = &record.Addresses[record.IndexOfBillingAddress()];
  const TAddress& source = customer.GetBillingAddress();
  target->Salutation = TSalutationHelper::ParseCustomerTitle(source.GetTitle());
  target->Firstname = source.GetFirstname();
  target->Lastname = source.GetLastname();
  if (!record.Salutation && record.OtherSalutation.isEmpty()) record.Salutation = target->Salutation;
  // Only a company's form shows its name.
  if (target->Salutation == sltCompany) record.CompanyName = target->CompanyName = source.GetCompany();
  target->Street = source.GetStreet();
  target->StreetNumber = source.GetStreetnumber();
  target->ZipCode = source.GetZip();
  target->City = source.GetCity();
  target->Country = source.GetCountryID();
  target->Phone = customer.GetPhone();
  target->Mobile = customer.GetMobile();
}

void ApplyLoyaltyProgramChange(QList<TKavLoyaltyProgram>& programs, const QString& cardNumber) {
  const QString id = TBonusSystemIdHelper::ToString(bsiTamborin);
  if (const auto program = std::ranges::find(programs, id, &TKavLoyaltyProgram::Id);
      program != programs.end())
    program->CardId = cardNumber;
  else if (!cardNumber.isEmpty())
    programs.append({id, cardNumber});
}

void ApplyCustomerChanges(TKavCustomer& record, const TCustomer& customer,
                          const std::optional<QString>& cardNumber) {
  const TAddress& address = customer.GetBillingAddress();
  record.Firstname = address.GetFirstname();
  record.Lastname = address.GetLastname();
  record.Email = customer.GetEmail();
  ApplyAddressChange(record, customer);
  if (cardNumber) ApplyLoyaltyProgramChange(record.LoyaltyPrograms, *cardNumber);
}

}  // namespace

bool UpdateCustomerAccount(ICustomerAccount& account, const TCustomer& customer,
                           const std::optional<QString>& cardNumber) {
  try {
    TKavCustomer record = account.GetInfo();
    ApplyCustomerChanges(record, customer, cardNumber);
    account.Update(record);
  } catch (const EUserException& error) {
    LogExceptAction("TBasketPresenter", "UpdateCustomerAccount", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(
        "TBasketPresenter", "UpdateCustomerAccount", error, eaRemoved,
        Format("Updating customer-account failed. Exception of type %s with message \"%s\" is ignored",
               {ExceptionClassName(error), ExceptionMessage(error)}));
    return !IsOneOf<EInvalidSessionError>(error);
  }
  return true;
}
