#pragma once

#include "basket/account/ICustomerAccount.h"
#include "basket/context/IShoppingBasketCustomerView.h"
#include "basket/context/IShoppingBasketPresenter.h"
#include "basket/context/ShoppingBasketModel.h"

/// The customer's data in the basket's window: brings them from the basket into the form and back, checks
/// them, and opens the dialogs for the account and for a delivery address. It lives as long as the window.
class TCustomerPresenter : public TLoggedInterfacedObject, public ICustomerViewPresenter {
  LOGGED_CLASS(TCustomerPresenter)

 public:
  TCustomerPresenter(IShoppingBasketPresenter& parent, IApplicationServices& appServices,
                     std::shared_ptr<ICustomerAccount> customerAccount,
                     std::shared_ptr<IShoppingBasketModel> model, IShoppingBasketCustomerView& customerView,
                     QWidget* dialogOwner);

  void Initialize();
  /// Nothing else here changes the basket.
  void SaveCustomerData();
  /// After the delivery or the country has changed.
  void UpdateDeliveryAddress();

  /// Saves first.
  TBasketCustomerFields GetInvalidFields();
  bool GetIsCustomerCardValid() const;
  bool GetIsDeliveryAddressValid() const;
  static QString GetCustomerFieldDescription(TBasketCustomerField field);

  QString GetCustomerCardNumber() const { return FView.GetCustomerCardNumber(); }
  /// None where the shop does not ask for it: an account may still hold one.
  std::optional<QString> GetShownCardNumber() const;
  bool GetNewsletterActivated() const { return FNewsletterActivated; }
  bool GetShouldUpdateCustomerAccount() const { return FView.GetShouldUpdateCustomerAccount(); }

  void InitializationNeeded() override {}
  void NotifyNewsletterChange(bool checked) override { FNewsletterActivated = checked; }
  void NotifyCountryChange() override;
  void NotifyCustomerInvalidFieldExit() override;
  void NotifyCustomerAccountLogin() override;
  void NotifyCustomerAccountLogout() override;
  void NotifyCustomerAccountRegister() override;
  void NotifyDeliveryAddressEdit() override;
  void NotifySelectDeliveryAddress() override;

 private:
  bool IsCustomerCardEnabled() const;
  bool IsGeoblocking() const { return FModel->GetSettings().GetGeoblocking(); }
  /// Of his account. A wrong one he has to correct, or he could not order.
  bool HasSoundCustomerCard() const;
  /// Not for a country that is unknown, which has no rules.
  bool LivesAbroad() const;
  QString GetDeliveryAddressText() const;
  void TakeAccount(const TCustomerAccountCallResult& result);
  /// Whoever logs in later may be somebody else than the person who is shown now.
  void NoteShownCustomer();
  /// The form still holds the person who was noted, and another one has logged in. Whoever has typed his
  /// own name or e-mail address before that keeps all that he has typed.
  bool ShowsSomebodyElse(const TCustomer& account) const;
  void ForgetShownCustomer();
  void ApplyAccountData(const TCustomer& account);

  IShoppingBasketPresenter& FParent;
  IApplicationServices& FAppServices;
  const std::shared_ptr<ICustomerAccount> FCustomerAccount;
  const std::shared_ptr<IShoppingBasketModel> FModel;
  IShoppingBasketCustomerView& FView;
  QWidget* const FDialogOwner;
  TAddress FDeliveryAddress;
  QString FEmailBefore;
  bool FNewsletterActivated = false;
};
