#include "products/windows/CatalogueModules.h"

#include "products/windows/PriceList.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"

void RegisterCatalogueModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("PRICELIST", FormClass<TfrmPriceList>(), mvmDesigned));
}
