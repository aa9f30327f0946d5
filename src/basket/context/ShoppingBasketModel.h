#pragma once

#include "basket/context/PickPointsDataset.h"
#include "basket/model/Basket.h"
#include "shell/modules/Models.h"

EXCEPTION_CLASS(EPickpointsMissing, ESystemException);
EXCEPTION_CLASS(EPickpointsInvalid, ESystemException);

/// What the basket's windows work on. It also travels to the transfers and the payment, which order its
/// basket.
class IShoppingBasketModel : public virtual ISettingsModel {
 public:
  virtual const TCountries& GetCountries() const = 0;
  virtual TBasket& GetBasket() const = 0;
  /// The shops where an order can be collected; none for a portal without that module. The first call loads
  /// them and raises EPickpointsMissing or EPickpointsInvalid; after that the table is empty.
  virtual const TPickPoints& GetPickpoints() = 0;
  /// A new table of those in a known country. Raises EDBException before GetPickpoints was called.
  virtual std::unique_ptr<TPickPointsDataset> GetPickpointsAsDataset() const = 0;
};

class TShoppingBasketModel : public TSettingsModel, public virtual IShoppingBasketModel {
  LOGGED_CLASS(TShoppingBasketModel)

 public:
  void Initialize(const std::shared_ptr<IAppDataContainer>& appData) override;

  const TCountries& GetCountries() const override { return *FCountries; }
  TBasket& GetBasket() const override { return *FBasket; }
  const TPickPoints& GetPickpoints() override;
  std::unique_ptr<TPickPointsDataset> GetPickpointsAsDataset() const override;

 private:
  std::shared_ptr<const TCountries> FCountries;
  std::shared_ptr<const TPickPoints> FPickpoints;
  TBasket* FBasket = nullptr;
};
