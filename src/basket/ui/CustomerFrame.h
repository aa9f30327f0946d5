/*
 * Declares the widgets behind IShoppingBasketCustomerView, so that the basket's code can read,
 * fill and mark the customer's data without knowing a control. Calls come in through the
 * overridden methods, and the buttons lead out through pointers to methods of
 * ICustomerViewPresenter. The const controls exist from construction on, while the presenter and
 * the panels begin as null.
 */
#pragma once

#include "basket/context/IShoppingBasketCustomerView.h"
#include "platform/forms/Frame.h"

class QCheckBox;
class QLabel;
class QLineEdit;
class QPushButton;
class TAddressFields;

/// The customer's data above the basket's list, with the account, the loyalty card, the newsletter and a
/// delivery address of its own.
class TfrmShoppingBasketCustomer : public TFrame, public IShoppingBasketCustomerView {
  Q_OBJECT
 public:
  TfrmShoppingBasketCustomer();
  void SetParts(bool hasAccount, bool hasFieldsInfo);

  void UpdatePresenter(IViewPresenter* presenter) override;
  void InitializeFields(const TCountries& countries, const TSettings& settings) override;
  // Fills the caller's record through the reference; const covers the frame alone.
  void ReadCustomer(TCustomer& customer) const override;
  void ShowCustomer(const TCustomer& customer) override;
  QString GetCountryId() const override;

  QString GetCustomerCardNumber() const override;
  void SetCustomerCardNumber(const QString& value) override;
  void SetCustomerCardVisible(bool enabled) override;

  bool GetShouldUpdateCustomerAccount() const override;
  void SetShouldUpdateCustomerAccount(bool value) override;
  void UpdateCustomerAccountVisibilities(bool loggedIn, bool hasCustomerCard) override;

  bool GetDeliveryAddressActive() const override;
  void SetDeliveryAddressActive(bool value) override;
  // The three bools convert silently into one another, so a call with them in the wrong order
  // still compiles.
  void UpdateDeliveryAddress(bool enabled, bool checked, bool allowUnselect,
                             const QString& deliveryAddress) override;

  void MarkInvalidFields(TBasketCustomerFields invalidFields, bool customerCardIdInvalid,
                         bool deliveryAddressInvalid) override;

 private:
  using TNotification = void (ICustomerViewPresenter::*)();

  QWidget* NewAccountPanel();
  QWidget* NewCardPanel();
  QLayout* NewWishes();
  QPushButton* NewButton(const char* name, const QString& text, TNotification notification);
  // A method fits here only if it takes nothing and returns nothing, as TNotification demands.
  void Notify(TNotification notification);
  void MarkDeliveryAddress(bool isInvalid);

  ICustomerViewPresenter* FPresenter = nullptr;
  // The const members are initialized in the order of these declarations, whatever order the
  // constructor's list has, so an initializer may read only members that stand above its own.
  TAddressFields* const FFields;
  QLineEdit* const edtCustomerCard;
  QCheckBox *const chbSaveCustomerAccount, *const chbDeliveryAddress;
  QLabel* const lblDeliveryAddress;
  QPushButton* const btnEditDeliveryAddress;
  QWidget *pnlCustomerAccount = nullptr, *pnlCustomerCard = nullptr, *pnlFieldsInfo = nullptr,
          *pnlDeliveryAddress = nullptr, *pnlDeliveryAddressView = nullptr;
  QList<QWidget*> FWhileLoggedIn, FWhileLoggedOut;
};
