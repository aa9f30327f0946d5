#pragma once

#include "basket/context/ShoppingBasketModel.h"
#include "shell/modules/FormViews.h"
#include "shell/modules/ModalDetailPresenter.h"
#include "shell/skin/DesignTools.h"

/// The view of a dialog whose presenter works on the window itself.
template <class TWindow>
class TWindowView : public TDetailFormView {
 public:
  TWindowView() : TDetailFormView(*LegacyFactory()) {}
  /// While the dialog runs.
  TWindow& Window() const { return static_cast<TWindow&>(*GetForm()); }

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TWindow(owner); }
};

/// What the presenters of the customer's dialogs share. Callers Execute them, and Finalize them afterwards.
template <class TWindow, class TResult>
class TCustomerDialogPresenter
    : public TModalDetailPresenter<TWindowView<TWindow>, IShoppingBasketModel, TResult> {
 public:
  TCustomerDialogPresenter(QWidget* parent, std::shared_ptr<IShoppingBasketModel> model)
      : TModalDetailPresenter<TWindowView<TWindow>, IShoppingBasketModel, TResult>(
            parent, std::make_shared<TWindowView<TWindow>>(), std::move(model), mvmDesigned) {}

  /// Without a host the dialog stands over the presenter's parent.
  TResult Execute(QWidget* hostComponent = nullptr) override {
    return TModalDetailPresenter<TWindowView<TWindow>, IShoppingBasketModel, TResult>::Execute(
        hostComponent ? hostComponent : this->GetParent());
  }

 protected:
  TWindow& Window() const { return this->GetView()->Window(); }
};
