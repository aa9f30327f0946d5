/*
 * Loads the countries on first request and guards the way to the basket holder, which may be
 * missing.
 */
#include "shell/state/AppDataContainer.h"

#include "catalogue/readers/ReferenceDataReaders.h"
#include "foundation/core/Context.h"

std::shared_ptr<const TCountries> TAppDataContainer::GetCountries() {
  // A list set earlier through SetCountries is kept, and no factory is asked.
  if (!FCountries) FCountries = LoadCountries(*TContext<IReferenceDataReaderFactory>::GetInstance());
  return FCountries;
}

IBasketHolder& TAppDataContainer::BasketHolder() const {
  if (!FBasket)
    Raise(EInitializationMissing("The program was started without a basket", TSource("IBasketHolder")));
  return *FBasket;
}
