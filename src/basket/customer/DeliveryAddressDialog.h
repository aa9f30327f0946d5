#pragma once

#include "basket/customer/CustomerDialog.h"

class QLabel;
class QPushButton;
class TAddressFields;
class TDeliveryAddressPresenter;

class TfrmShoppingBasketDeliveryAddress : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmShoppingBasketDeliveryAddress(QWidget* owner);
  void SetPresenter(IViewPresenter* presenter) override;

  TAddressFields* const Fields;
  QLabel* const lblInfo;
  QPushButton *const btnActive, *const btnAbort;

 private:
  TDeliveryAddressPresenter* FPresenter = nullptr;
};

/// Asks for an address in Germany, starting from the basket's delivery address, which it leaves alone.
/// Execute gives null when the customer gives up.
class TDeliveryAddressPresenter
    : public TCustomerDialogPresenter<TfrmShoppingBasketDeliveryAddress, std::shared_ptr<const TAddress>> {
  LOGGED_CLASS(TDeliveryAddressPresenter)
 public:
  using TCustomerDialogPresenter::TCustomerDialogPresenter;

  void InitializationNeeded() override;
  void NotifyConfirmClick();
  void NotifyInvalidFieldExit() { ReadAndCheck(); }

 protected:
  std::shared_ptr<const TAddress> ValidResult() override { return FAddress; }

 private:
  bool ReadAndCheck();

  std::shared_ptr<TAddress> FAddress;
};
