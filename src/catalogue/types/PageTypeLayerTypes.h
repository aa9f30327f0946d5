#pragma once

#include "catalogue/types/LayerType.h"
#include "catalogue/types/PageType.h"
#include "foundation/core/Dictionary.h"
#include "foundation/core/Types.h"

/// Says which layers of a design each kind of page takes. The program has one, in TContext, filled at the
/// start.
class TPageTypeLayerTypesFactory : public IBaseInterface {
 public:
  /// Raises EKeyDuplicatedException.
  void RegisterPageTypeLayerTypes(TPageType pageType, const TLayerTypes& layerTypes);
  /// Raises EKeyNotFoundException.
  TLayerTypes GetAllowedDesignLayerTypes(TPageType pageType) const;

 private:
  TDictionary<TPageType, TLayerTypes> FLayerTypes;
};

/// As the program's registry says. Raises EKeyNotFoundException for a page that is no sheet of a calendar.
TLayerTypes GetAllowedLayers(TPageType pageType);

/// The step of the start that fills the registry: designs exist for calendars.
class TPageTypeLayerPositionsConfiguration {
 public:
  /// Raises EInitializationMissing when the program has no registry yet.
  TPageTypeLayerPositionsConfiguration();
  void Init();

 private:
  std::shared_ptr<TPageTypeLayerTypesFactory> FRegistry;
};
