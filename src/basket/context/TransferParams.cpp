#include "basket/context/TransferParams.h"

namespace {

/// What both kinds have.
template <class I>
class TTransferParams : public I {
 public:
  explicit TTransferParams(std::shared_ptr<IShoppingBasketModel> model) : FModel(std::move(model)) {
    if (!FModel) Raise(EParamNotAssignedException("Model"));
  }

  std::shared_ptr<IShoppingBasketModel> GetModel() const override { return FModel; }
  QString GetHtmlFilename() const override { return FHtmlFilename; }
  void SetHtmlFilename(const QString& value) override { FHtmlFilename = value; }

 private:
  const std::shared_ptr<IShoppingBasketModel> FModel;
  QString FHtmlFilename;
};

class TOnlineTransferParamsImpl : public TTransferParams<IOnlineTransferParams> {
 public:
  using TTransferParams::TTransferParams;

  QString GetOrdersList() const override { return FOrders; }
  QString GetPurchaseId() const override { return FPurchaseId; }
  void SetOrdersList(const QString& value) override { FOrders = value; }
  void SetPurchaseId(const QString& value) override { FPurchaseId = value; }

 private:
  QString FOrders, FPurchaseId;
};

class TCDBurningParamsImpl : public TTransferParams<ICDBurningParams> {
 public:
  using TTransferParams::TTransferParams;

  bool GetBurnSuccessful() const override { return FBurnSuccessful; }
  void SetBurnSuccessful(bool value) override { FBurnSuccessful = value; }

 private:
  bool FBurnSuccessful = false;
};

}  // namespace

std::shared_ptr<IOnlineTransferParams> OnlineTransferParams(std::shared_ptr<IShoppingBasketModel> model) {
  return std::make_shared<TOnlineTransferParamsImpl>(std::move(model));
}

std::shared_ptr<ICDBurningParams> CDBurningParams(std::shared_ptr<IShoppingBasketModel> model) {
  return std::make_shared<TCDBurningParamsImpl>(std::move(model));
}
