#pragma once

#include "basket/account/ICustomerAccount.h"
#include "basket/customer/CustomerDialog.h"
#include "basket/customer/RegistrationForm.h"

/// Makes an account of the customer's data and a password, and logs it in.
class TCustomerAccountRegistrationPresenter
    : public TCustomerDialogPresenter<TfrmShoppingBasketCustomerAccountRegistration,
                                      TCustomerAccountCallResult> {
  LOGGED_CLASS(TCustomerAccountRegistrationPresenter)
 public:
  TCustomerAccountRegistrationPresenter(QWidget* parent, std::shared_ptr<IShoppingBasketModel> model,
                                        std::shared_ptr<ICustomerAccount> customerAccount);
  /// Before Execute. The dialog starts with a copy of the customer.
  void Init(const TCustomer& customer, bool customerCardEnabled, const QString& customerCardNumber,
            std::shared_ptr<IUIServices> uiServices);

  void InitializationNeeded() override;
  void NotifyRegisterClick();
  void NotifyInvalidFieldExit() { CheckFields(); }

 protected:
  TCustomerAccountCallResult ValidResult() override { return FResult; }

 private:
  /// Each marks what it finds wrong.
  bool CheckFields();
  bool CheckCustomer();
  bool CheckCustomerCard();
  bool CheckPasswords();
  int GetMinPasswordLength() const;
  void HandleRegisterException(const std::exception& error);

  const std::shared_ptr<ICustomerAccount> FCustomerAccount;
  std::shared_ptr<IUIServices> FUIServices;
  TCustomer FCustomer;
  bool FCustomerCardEnabled = false;
  QString FCustomerCardNumber;
  TCustomerAccountCallResult FResult;
};
