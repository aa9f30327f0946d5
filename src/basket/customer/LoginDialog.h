#pragma once

#include "basket/account/ICustomerAccount.h"
#include "basket/customer/CustomerDialog.h"

class QLabel;
class QLineEdit;
class QPushButton;
class TCustomerAccountLoginPresenter;
class THtmlLabel;

class TfrmShoppingBasketCustomerAccountLogin : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmShoppingBasketCustomerAccountLogin(QWidget* owner);
  void SetPresenter(IViewPresenter* presenter) override;

  QLineEdit *const edtEmail, *const edtPassword;
  THtmlLabel* const lblForgotPassword;
  QLabel* const lblLoginFailed;
  QPushButton* const btnLogin;

 private:
  TCustomerAccountLoginPresenter* FPresenter = nullptr;
};

/// Asks for e-mail address and password until the customer is logged in or gives up.
class TCustomerAccountLoginPresenter
    : public TCustomerDialogPresenter<TfrmShoppingBasketCustomerAccountLogin, TCustomerAccountCallResult> {
  LOGGED_CLASS(TCustomerAccountLoginPresenter)
 public:
  TCustomerAccountLoginPresenter(QWidget* parent, std::shared_ptr<IShoppingBasketModel> model,
                                 std::shared_ptr<ICustomerAccount> customerAccount);
  /// Before Execute.
  void Init(const QString& email, std::shared_ptr<IUIServices> uiServices);

  void InitializationNeeded() override;
  void NotifyLoginClick();

 protected:
  TCustomerAccountCallResult ValidResult() override { return FResult; }

 private:
  bool CheckFields();
  void HandleLoginException(const std::exception& error);

  const std::shared_ptr<ICustomerAccount> FCustomerAccount;
  std::shared_ptr<IUIServices> FUIServices;
  QString FEmail;
  TCustomerAccountCallResult FResult;
};
