#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/Types.h"
#include "layout/types/LayerType.h"
#include "layout/types/PageType.h"

/// Says which layers of a design each kind of page takes. The program has one, in
/// TContext<IPageTypeLayerTypesRegistry>, filled at the start.
class IPageTypeLayerTypesRegistry : public IBaseInterface {
 public:
  /// Raises EKeyDuplicatedException.
  virtual void RegisterPageTypeLayerTypes(TPageType pageType, const TLayerTypes& layerTypes) = 0;
};

class IPageTypeLayerTypesFactory : public IBaseInterface {
 public:
  /// Raises EKeyNotFoundException.
  virtual TLayerTypes GetAllowedDesignLayerTypes(TPageType pageType) const = 0;
};

class TPageTypeLayerTypesFactory : public IPageTypeLayerTypesRegistry, public IPageTypeLayerTypesFactory {
 public:
  void RegisterPageTypeLayerTypes(TPageType pageType, const TLayerTypes& layerTypes) override;
  TLayerTypes GetAllowedDesignLayerTypes(TPageType pageType) const override;

 private:
  TDictionary<TPageType, TLayerTypes> FLayerTypes;
};

/// The step of the start that fills the registry: designs exist for calendars.
class TPageTypeLayerPositionsConfiguration {
 public:
  /// Raises EInitializationMissing when the program has no registry yet.
  TPageTypeLayerPositionsConfiguration();
  void Init();

 private:
  std::shared_ptr<IPageTypeLayerTypesRegistry> FRegistry;
};
