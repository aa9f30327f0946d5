#pragma once

#include "basket/context/CustomerFields.h"
#include "shell/modules/ModelViewTypes.h"

#include <QString>

/// What the customer does in the form of the personal data.
class ICustomerViewPresenter : public virtual IViewPresenter {
 public:
  virtual void NotifyNewsletterChange(bool checked) = 0;
  virtual void NotifyCountryChange() = 0;
  /// A field that is marked was left: it may be right now.
  virtual void NotifyCustomerInvalidFieldExit() = 0;
  virtual void NotifyCustomerAccountLogin() = 0;
  virtual void NotifyCustomerAccountLogout() = 0;
  virtual void NotifyCustomerAccountRegister() = 0;
  virtual void NotifyDeliveryAddressEdit() = 0;
  virtual void NotifySelectDeliveryAddress() = 0;
};

class TCountries;
class TCustomer;

/// The form for the customer's data, in the basket's window. Texts come back without blanks around them.
class IShoppingBasketCustomerView {
 public:
  virtual ~IShoppingBasketCustomerView() = default;

  virtual void UpdatePresenter(IViewPresenter* presenter) = 0;
  /// Offers the countries, which must outlive the form; it applies their rules to the postal code itself.
  virtual void InitializeFields(const TCountries& countries, const TSettings& settings) = 0;

  /// The billing address, the e-mail address and the telephone numbers; reading leaves the rest alone.
  virtual void ReadCustomer(TCustomer& customer) const = 0;
  virtual void ShowCustomer(const TCustomer& customer) = 0;
  /// The customer's country: also one that the list does not know, until another is chosen.
  virtual QString GetCountryId() const = 0;

  virtual QString GetCustomerCardNumber() const = 0;
  virtual void SetCustomerCardNumber(const QString& value) = 0;
  virtual void SetCustomerCardVisible(bool enabled) = 0;

  virtual bool GetShouldUpdateCustomerAccount() const = 0;
  virtual void SetShouldUpdateCustomerAccount(bool value) = 0;
  virtual void UpdateCustomerAccountVisibilities(bool loggedIn, bool hasCustomerCard) = 0;

  virtual bool GetDeliveryAddressActive() const = 0;
  virtual void SetDeliveryAddressActive(bool value) = 0;
  /// An empty address stands for one that is missing or incomplete.
  virtual void UpdateDeliveryAddress(bool enabled, bool checked, bool allowUnselect,
                                     const QString& deliveryAddress) = 0;

  virtual void MarkInvalidFields(TBasketCustomerFields invalidFields, bool customerCardIdInvalid,
                                 bool deliveryAddressInvalid) = 0;
};
