#pragma once

#include "basket/model/BasketTypes.h"
#include "foundation/core/EnumTools.h"

#include <QList>

class TCustomer;

/// A customer as the order service knows one.

/// Case counts everywhere. Parsing another text raises EConversionError.
namespace TSalutationHelper {
TSalutation ParseCustomerTitle(const QString& title);  ///< "Herr", "Frau", "Firma"
std::optional<TSalutation> TryParseCustomerTitle(const QString& title);
std::optional<TSalutation> TryParseKavApiValue(const QString& value);  ///< "MR", "MRS", "COMPANY"
QString ToCustomerTitle(TSalutation salutation);
QString ToKavApiString(TSalutation salutation);
}  // namespace TSalutationHelper

enum TAddressType { adtShipping, adtBilling };

namespace TAddressTypeHelper {
TAddressType ParseKavApiValue(const QString& value);
std::optional<TAddressType> TryParseKavApiValue(const QString& value);
QString ToKavApiString(TAddressType type);
}  // namespace TAddressTypeHelper

struct TKavLoginData {
  QString UserId;  ///< the e-mail address
  QString Password;
};

struct TKavCustomerLogin {
  QString SessionId;
  bool LoggedIn = false;
};

enum TKavAddressFlag { adfIsDefaultShippingAddress, adfIsDefaultInvoiceAddress };
using TKavAddressFlags = TEnumSet<TKavAddressFlag>;

struct TKavAddress {
  std::optional<TSalutation> Salutation;  ///< not every account names one of these
  QString OtherSalutation;                ///< what it names instead: the shop gets it back as it is
  TAddressType AddressType = adtShipping;
  TKavAddressFlags Flags;
  QString Title, Firstname, Lastname, CompanyName, Street, StreetNumber, AddressAffix, ZipCode, City;
  QString Country;  ///< its id
  QString Phone, Mobile;
};

struct TKavLoyaltyProgram {
  QString Id, CardId;
};

struct TKavPromotion {
  QString Id;
  bool Accepted = false;
};

struct TKavCustomer {
  QString Title;  ///< an academic one
  std::optional<TSalutation> Salutation;
  QString OtherSalutation;  ///< as that of an address
  QString Firstname, Lastname, CompanyName, Email, BirthDay;
  QList<TKavAddress> Addresses;
  QList<TKavLoyaltyProgram> LoyaltyPrograms;
  QList<TKavPromotion> Promotions;
  QString SessionId, Password;

  /// With the billing address twice, for bills and for parcels, and without a password. A card number, also
  /// an empty one, becomes its Tamborin card. Raises EConversionError without a salutation.
  static TKavCustomer FromCustomer(const TCustomer& customer,
                                   const std::optional<QString>& customerCardNumber);
  /// Sets billing address, e-mail and phone numbers; the delivery address stays.
  void ToCustomer(TCustomer& target) const;
  /// Of several the one that invoices go to, else the first. Below 0 without any.
  qsizetype IndexOfBillingAddress() const;
  /// Of the Tamborin card; empty without one.
  QString GetCustomerCardNumber() const;
};
