/*
 * Keeps one list of layers for each kind of page and hands it out on request.
 * TPageTypeLayerPositionsConfiguration fetches the shared registry when it is built and fills it
 * in Init, which has to run before GetAllowedLayers is called, since a kind without an entry
 * raises an exception. Entries are added but not replaced.
 */
#include "catalogue/types/PageTypeLayerTypes.h"

#include "foundation/core/Context.h"

namespace {
TKeyName PageTypeIndex(TPageType pageType) {
  return TKeyName(Format("Index of TPageType-enum: %d", {qint64(pageType)}));
}
}  // namespace

void TPageTypeLayerTypesFactory::RegisterPageTypeLayerTypes(TPageType pageType,
                                                            const TLayerTypes& layerTypes) {
  if (FLayerTypes.Contains(pageType))
    Raise(EKeyDuplicatedException("Key does already exist in dictionary", PageTypeIndex(pageType)));
  FLayerTypes.Add(pageType, layerTypes);
}

TLayerTypes TPageTypeLayerTypesFactory::GetAllowedDesignLayerTypes(TPageType pageType) const {
  const TLayerTypes* types = FLayerTypes.Find(pageType);
  if (!types) Raise(EKeyNotFoundException("Key not found", PageTypeIndex(pageType)));
  return *types;
}

TLayerTypes GetAllowedLayers(TPageType pageType) {
  return TContext<TPageTypeLayerTypesFactory>::GetInstance()->GetAllowedDesignLayerTypes(pageType);
}

TPageTypeLayerPositionsConfiguration::TPageTypeLayerPositionsConfiguration()
    : FRegistry(TContext<TPageTypeLayerTypesFactory>::GetInstance()) {}

// Meant to run once for a registry: a second run would stop at ptCalendarCoverSheet with
// EKeyDuplicatedException, because that kind is registered by then.
void TPageTypeLayerPositionsConfiguration::Init() {
  FRegistry->RegisterPageTypeLayerTypes(
      ptCalendarCoverSheet, {ltCoverCustomerText, ltCoverBackground, ltCoverForeground, ltCoverVeririZadude});
  FRegistry->RegisterPageTypeLayerTypes(
      ptCalendarMonthSheet, {ltBackground, ltVeririZadude, ltCalendar, ltForeground, ltCustomerText});
}
