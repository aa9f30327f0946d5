#pragma once

#include "basket/context/ShoppingBasketModel.h"
#include "shell/state/IApplicationController.h"

/// What the basket hands to the modules that order it. They answer in the same object, which the basket reads
/// when it is on top again. Both routines raise EParamNotAssignedException without a model.

/// For "ONLINETRANSFER", and for "EXTERNALPAYMENT" before it.
class IOnlineTransferParams : public virtual IActionParam {
 public:
  virtual std::shared_ptr<IShoppingBasketModel> GetModel() const = 0;
  /// The ids of the orders, joined with ", "; empty unless the transfer has succeeded.
  virtual QString GetOrdersList() const = 0;
  /// Empty when nothing was paid online.
  virtual QString GetPurchaseId() const = 0;
  /// The page that is shown meanwhile.
  virtual QString GetHtmlFilename() const = 0;
  virtual void SetOrdersList(const QString& value) = 0;
  virtual void SetPurchaseId(const QString& value) = 0;
  virtual void SetHtmlFilename(const QString& value) = 0;
};
std::shared_ptr<IOnlineTransferParams> OnlineTransferParams(std::shared_ptr<IShoppingBasketModel> model);

/// For "CDBURNING".
class ICDBurningParams : public virtual IActionParam {
 public:
  virtual std::shared_ptr<IShoppingBasketModel> GetModel() const = 0;
  virtual QString GetHtmlFilename() const = 0;
  virtual bool GetBurnSuccessful() const = 0;
  virtual void SetHtmlFilename(const QString& value) = 0;
  virtual void SetBurnSuccessful(bool value) = 0;
};
std::shared_ptr<ICDBurningParams> CDBurningParams(std::shared_ptr<IShoppingBasketModel> model);
