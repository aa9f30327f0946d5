#pragma once

#include "basket/context/ShoppingBasketModel.h"
#include "basket/dialogs/VoucherView.h"
#include "shell/modules/ModalDetailPresenter.h"

/// Has the shop check a code, and stores a valid voucher in the basket, with the pick point that it is bound
/// to. Telling the customer the shop's verdict is left to the caller.
class TVoucherPresenter
    : public TModalDetailPresenter<TVoucherView, IShoppingBasketModel, TVoucherValidityInfo>,
      public IVoucherViewPresenter {
  LOGGED_CLASS(TVoucherPresenter)

 public:
  using TModalDetailPresenter::TModalDetailPresenter;

  /// Before Execute. Raises EParamNotAssignedException without services.
  void Init(const TSettings& settings, std::shared_ptr<IUIServices> uiServices);

  void NotifyActivateClick() override;
  void NotifyCancelClick() override { GetView()->SetModalResult(mrAbort); }

 protected:
  TVoucherValidityInfo ValidResult() override { return FVoucherValidityInfo; }

 private:
  /// Nothing when the shop cannot be reached, which the customer has been told.
  std::optional<QString> AskShop(const QString& code) const;
  void Activate(const QString& answer);
  /// False for one that is bound to a pick point that takes no orders.
  bool Store(const TVoucherInfo& voucher);

  const TSettings* FSettings = nullptr;
  std::shared_ptr<IUIServices> FUIServices;
  TVoucherValidityInfo FVoucherValidityInfo;
};
