/*
 * Holds the voucher window, the view through which the presenter works on it, and the interface by
 * which its two buttons reach the presenter.
 */
#pragma once

#include "platform/forms/Form.h"
#include "shell/modules/FormViews.h"

class QLineEdit;

class IVoucherViewPresenter : public virtual IViewPresenter {
 public:
  virtual void NotifyActivateClick() = 0;
  virtual void NotifyCancelClick() = 0;
};

/// Asks for the code of a voucher.
class TfrmShoppingBasketVoucher : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmShoppingBasketVoucher(QWidget* owner);
  void SetPresenter(IViewPresenter* presenter) override;

  QLineEdit* const edtVoucher;

 protected:
  bool PreviewKey(QKeyEvent& event) override;

 private:
  IVoucherViewPresenter* FPresenter = nullptr;
};

class TVoucherView : public TDetailFormView {
  LOGGED_CLASS(TVoucherView)

 public:
  using TDetailFormView::TDetailFormView;

  QString GetVoucherCode() const;  ///< as it was typed
  // Ends the showing: the presenter passes mrOk after a verdict and mrAbort on cancelling.
  void SetModalResult(TModalResult modalResult) { Form().SetModalResult(modalResult); }
  void MarkVoucherField();
  void SetFocusToVoucherField();

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TfrmShoppingBasketVoucher(owner); }

 private:
  // Needs an existing window, and relies on CreateForm making this kind.
  TfrmShoppingBasketVoucher& Form() const { return static_cast<TfrmShoppingBasketVoucher&>(*GetForm()); }
};
