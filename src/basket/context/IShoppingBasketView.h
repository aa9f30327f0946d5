#pragma once

#include "basket/context/DisplayContent.h"
#include "basket/context/IShoppingBasketCustomerView.h"
#include "basket/model/BasketTypes.h"

class QWidget;

/// The basket's window as its presenter sees it. It keeps no data of the basket.
class IShoppingBasketView : public virtual IFormView {
 public:
  /// The customer's form, and the owner for dialogs, are null while there is no window.
  virtual IShoppingBasketCustomerView* GetCustomerView() const = 0;
  virtual QWidget* GetDialogOwner() const = 0;

  virtual void InitializeCustomerFrame(bool customerAccountEnabled, bool deliveryAddressEnabled) = 0;
  /// Raises EConversionError for a partner that is unknown.
  virtual void InitBonusFrame(const QString& partnerId, const QString& delivery) = 0;
  virtual void SetBonus(const QString& delivery) = 0;
  virtual void SetVoucher(bool visible) = 0;

  virtual void DisplayBasketContent(const TShoppingBasketDisplayContent& basket) = 0;
  virtual void SetBasketOptions(const TBasketOptionsRec& basketOptions) = 0;
  virtual void SetPickpointAddress(const QString& address) = 0;
  virtual void SetPickpointMapEnabled(bool enabled) = 0;

  virtual void MarkTerms() = 0;
  /// Takes the customer's tick away.
  virtual void ClearTerms() = 0;
  virtual void UpdatePickpointWarnColor(bool warn) = 0;

  /// Has ReloadItems called when the present event has ended.
  virtual void PostBasketReload() = 0;
};
