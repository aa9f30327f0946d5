#pragma once

#include "platform/forms/Form.h"
#include "shell/modules/ModelViewTypes.h"

class QLabel;
class QLineEdit;
class QPushButton;
class TAddressFields;
class TCustomerAccountRegistrationPresenter;

class TfrmShoppingBasketCustomerAccountRegistration : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmShoppingBasketCustomerAccountRegistration(QWidget* owner);
  void SetPresenter(IViewPresenter* presenter) override;

  TAddressFields* const pnlCustomer;
  QLineEdit *const edtPassword, *const edtPasswordRepeat, *const edtCustomerCard;
  QLabel *const lblPasswordInfo, *const lblPasswordWrong, *const lblCustomerCardWrong;
  QWidget* const pnlCustomerCard;
  QPushButton *const btnRegister, *const sSpeedButton1;

 private:
  QLayout* LayOutAccount();

  TCustomerAccountRegistrationPresenter* FPresenter = nullptr;
};
