#include "basket/checkout/CustomerAccountUpdate.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/model/Customer.h"
#include "platform/text/Format.h"

namespace {

/// Also where one of the two leaves the name out.
bool IsSameName(const QString& one, const QString& other) {
  const QString left = one.trimmed(), right = other.trimmed();
  return left.isEmpty() || right.isEmpty() || left.compare(right, Qt::CaseInsensitive) == 0;
}

void ApplyAddressChange(TKavCustomer& record, const TCustomer& customer) {
  if (record.IndexOfBillingAddress() < 0) record.Addresses.emplaceBack().AddressType = adtBilling;
  TKavAddress* const target = &record.Addresses[record.IndexOfBillingAddress()];
  const TAddress& source = customer.GetBillingAddress();
  const bool isOfOwner =
      IsSameName(target->Firstname, record.Firstname) && IsSameName(target->Lastname, record.Lastname);
  const bool isOfHisCompany = target->CompanyName.isEmpty() || target->CompanyName == record.CompanyName;
  target->Salutation = TSalutationHelper::ParseCustomerTitle(source.GetTitle());
  target->Firstname = source.GetFirstname();
  target->Lastname = source.GetLastname();
  // Only a company's form shows its name.
  if (target->Salutation == sltCompany) target->CompanyName = source.GetCompany();
  // Who pays need not be the account's owner, whom no form shows.
  if (isOfOwner) {
    if (!record.Salutation && record.OtherSalutation.isEmpty()) record.Salutation = target->Salutation;
    record.Firstname = target->Firstname;
    record.Lastname = target->Lastname;
    if (target->Salutation == sltCompany && isOfHisCompany) record.CompanyName = target->CompanyName;
  }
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
