/*
 * Holds the data that the program shares in one object. The settings sit in a stored entity, the
 * basket is reached through the holder given to the constructor, and catalogue data and countries
 * are shared pointers to constant objects. Setting one of these replaces the pointer, so whoever
 * still holds the former object can go on reading it.
 */
#pragma once

#include "foundation/config/Settings.h"
#include "shell/state/IAppDataContainer.h"
#include "shell/state/StoredEntity.h"

/// The basket's place in the data container. The room of the basket lies higher: it implements this with a
/// TStoredEntity, and the start-up hands it in.
class IBasketHolder : public IBaseInterface {
 public:
  virtual TBasket& GetBasket() = 0;
  virtual void SetBasket(const TBasket& value) = 0;
};

class TAppDataContainer : public TLoggedInterfacedObject, public IAppDataContainer {
  LOGGED_CLASS(TAppDataContainer)
 public:
  /// Without a holder GetBasket raises EInitializationMissing.
  explicit TAppDataContainer(std::unique_ptr<IBasketHolder> basket = nullptr) : FBasket(std::move(basket)) {}

  TSettings& GetSettings() override { return FSettings.Get(); }
  TBasket& GetBasket() override { return BasketHolder().GetBasket(); }
  // Assigns into the held object instead of replacing it, so references from earlier GetSettings
  // calls stay valid and show the new values.
  void SetSettings(const TSettings& value) override { GetSettings().Assign(value); }
  void SetBasket(const TBasket& value) override { BasketHolder().SetBasket(value); }

  std::shared_ptr<const TCountries> GetCountries() override;
  void SetCountries(std::shared_ptr<const TCountries> value) override { FCountries = std::move(value); }

  std::shared_ptr<const TDefProductList> GetMasterdata() const override { return FMasterdata; }
  std::shared_ptr<const TSpecProductList> GetSpecification() const override { return FSpecification; }
  void SetMasterdata(std::shared_ptr<const TDefProductList> value) override {
    FMasterdata = std::move(value);
  }
  void SetSpecification(std::shared_ptr<const TSpecProductList> value) override {
    FSpecification = std::move(value);
  }

 private:
  IBasketHolder& BasketHolder() const;

  TStoredEntity<TSettings> FSettings;
  // Fixed for the life of the container. Null is allowed here; BasketHolder checks for it at each
  // access.
  const std::unique_ptr<IBasketHolder> FBasket;
  std::shared_ptr<const TSpecProductList> FSpecification;
  std::shared_ptr<const TDefProductList> FMasterdata;
  std::shared_ptr<const TCountries> FCountries;
};
