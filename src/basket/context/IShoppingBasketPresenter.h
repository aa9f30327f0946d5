#pragma once

#include "basket/context/DisplayContent.h"
#include "basket/model/BasketTypes.h"
#include "shell/modules/ModelViewTypes.h"

/// What the customer does in the basket's window. What fails is raised as EUserException.
class IShoppingBasketPresenter : public virtual IViewPresenter {
 public:
  virtual void NotifyTransferOnlineClick() = 0;
  virtual void NotifyTransferBurningClick() = 0;
  virtual void NotifyDeliveryHomeClick() = 0;
  virtual void NotifyDeliveryShopClick() = 0;
  virtual void NotifyPickpointClick() = 0;
  virtual void NotifyPickpointMapClick() = 0;
  virtual void NotifyInvoiceClick() = 0;
  virtual void NotifyKlarnaClick() = 0;
  virtual void NotifyPayPalClick() = 0;

  /// The window has come up, perhaps once more.
  virtual void NotifyShow() = 0;
  virtual void NotifyBuyClick() = 0;
  virtual void NotifyCancelClick() = 0;
  virtual void NotifyAddProductClick() = 0;
  virtual void NotifyTermsClick() = 0;
  virtual void NotifyPrivacyStatementClick() = 0;
  virtual void NotifyTermsChange(bool checked) = 0;

  /// The ids are those of the items that are displayed.
  virtual void NotifyItemQuantityChange(const QString& itemId, int newQuantity) = 0;
  virtual void NotifyItemAction(const QString& id, TBasketItemActions action) = 0;
  virtual void NotifyBonusChange(const TBonusSystem& bonusSystem) = 0;
  virtual void NotifyVoucherAdd() = 0;
  virtual void NotifyCountryChange(const QString& countryId) = 0;

  /// Prices the basket anew and displays it.
  virtual void ReloadItems() = 0;
};
