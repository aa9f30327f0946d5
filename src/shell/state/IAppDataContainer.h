#pragma once

#include "foundation/core/Types.h"

#include <memory>

class TCountries;
class TBasket;
class TDefProductList;
class TSettings;
class TSpecProductList;

/// The typed data that many windows share. For the user-interface thread.
class IAppDataContainer : public IBaseInterface {
 public:
  /// Settings and basket are loaded at the first call and stay the same objects from then on. Each change is
  /// saved at once; what fails then reaches the one who made the change.
  virtual TSettings& GetSettings() = 0;
  virtual TBasket& GetBasket() = 0;
  /// Copy the data into the held object.
  virtual void SetSettings(const TSettings& value) = 0;
  virtual void SetBasket(const TBasket& value) = 0;

  /// Loaded at the first call.
  virtual std::shared_ptr<const TCountries> GetCountries() = 0;
  virtual void SetCountries(std::shared_ptr<const TCountries> value) = 0;

  /// Articles and prices. Null until the start has read them (IXmlDelayedLoader).
  virtual std::shared_ptr<const TDefProductList> GetMasterdata() const = 0;
  virtual std::shared_ptr<const TSpecProductList> GetSpecification() const = 0;
  virtual void SetMasterdata(std::shared_ptr<const TDefProductList> value) = 0;
  virtual void SetSpecification(std::shared_ptr<const TSpecProductList> value) = 0;
};
