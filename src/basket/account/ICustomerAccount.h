#pragma once

#include "basket/account/KavCustomer.h"
#include "basket/model/Customer.h"

EXCEPTION_CLASS(EInvalidCustomerCredentialsError, ESystemException);
EXCEPTION_CLASS(EUnknownCustomerAccountError, ESystemException);
EXCEPTION_CLASS(EInvalidSessionError, ESystemException);
EXCEPTION_CLASS(ECustomerAlreadyExistsError, ESystemException);
EXCEPTION_CLASS(ECustomerInvalidDataError, ESystemException);
/// The account was made, but the login after that failed.
EXCEPTION_CLASS(ELoginFailed, ESystemException);

/// The customer's account at the order service. Calls block and show no message. Beside what they name, all
/// raise ENetworkConnectionFailed, ENetworkTransferException, and EUnknownCustomerAccountError for the rest.
class ICustomerAccount : public IBaseInterface {
 public:
  virtual bool GetLoggedIn() const = 0;
  virtual bool GetHasCustomerCard() const = 0;
  /// Raises EInvalidCustomerCredentialsError or EInvalidSessionError; after any failure nobody is logged in.
  virtual TKavCustomer Login(const TKavLoginData& loginData) = 0;
  /// Waits only briefly, and ends the session also when it raises. Raises EInvalidSessionError.
  virtual void Logout() = 0;
  /// Registers a customer and logs him in. Raises ECustomerAlreadyExistsError, ECustomerInvalidDataError or
  /// ELoginFailed.
  virtual TKavCustomer RegisterNew(const TKavCustomer& customer) = 0;
  /// Raises EInvalidSessionError, which ends the session.
  virtual TKavCustomer GetInfo() = 0;
  /// Raises EInvalidSessionError or ECustomerInvalidDataError; the session stays.
  virtual void Update(const TKavCustomer& customer) = 0;
};

/// What the dialogs for login and registration hand back.
class TCustomerAccountCallResult {
 public:
  /// Without success.
  TCustomerAccountCallResult() = default;
  explicit TCustomerAccountCallResult(const TKavCustomer& account)
      : FCustomer(std::make_shared<TCustomer>()), FCustomerCardId(account.GetCustomerCardNumber()) {
    account.ToCustomer(*FCustomer);
  }

  bool GetSuccess() const { return FCustomer != nullptr; }
  /// Null without success.
  const TCustomer* GetCustomer() const { return FCustomer.get(); }
  const QString& GetCustomerCardId() const { return FCustomerCardId; }

 private:
  std::shared_ptr<TCustomer> FCustomer;
  QString FCustomerCardId;
};
