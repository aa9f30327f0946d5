/*
 * Adds the price list's form to the registry under the key PRICELIST, in mode mvmDesigned.
 */
#include "catalogue/ui/CatalogueModules.h"

#include "catalogue/ui/PriceList.h"
#include "shell/framework/MvpRegistry.h"
#include "shell/framework/PresenterAdapter.h"

void RegisterCatalogueModules(IMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("PRICELIST", FormClass<TfrmPriceList>(), mvmDesigned));
}
