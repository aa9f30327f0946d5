/*
 * Declares the basket's view, which stands between the presenter and the window: callers see
 * IShoppingBasketView, while TBaseFormView holds the form that CreateForm supplies. Private Form()
 * gives the overrides that form in its real type.
 */
#pragma once

#include "basket/context/IShoppingBasketView.h"
#include "shell/modules/FormViews.h"

// A forward declaration is enough for the reference that Form() returns, and spares those who
// include this header the window's widgets.
class TfrmShoppingBasket;

class TShoppingBasketView : public TBaseFormView, public IShoppingBasketView {
  LOGGED_CLASS(TShoppingBasketView)

 public:
  using TBaseFormView::TBaseFormView;

  IShoppingBasketCustomerView* GetCustomerView() const override;
  QWidget* GetDialogOwner() const override;
  void InitializeCustomerFrame(bool customerAccountEnabled, bool deliveryAddressEnabled) override;
  void InitBonusFrame(const QString& partnerId, const QString& delivery) override;
  void SetBonus(const QString& delivery) override;
  void SetVoucher(bool visible) override;
  void DisplayBasketContent(const TShoppingBasketDisplayContent& basket) override;
  void SetBasketOptions(const TBasketOptionsRec& basketOptions) override;
  void SetPickpointAddress(const QString& address) override;
  void SetPickpointMapEnabled(bool enabled) override;
  void MarkTerms() override;
  void ClearTerms() override;
  void UpdatePickpointWarnColor(bool warn) override;
  void PostBasketReload() override;

 protected:
  TForm* CreateForm(QWidget* parent) override;

 private:
  /// Raises EInitializationMissing while there is no window.
  TfrmShoppingBasket& Form() const;
};
