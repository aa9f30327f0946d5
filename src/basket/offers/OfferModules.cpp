#include "basket/offers/OfferModules.h"

#include "basket/offers/frmCrossselling.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"

void RegisterOfferModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("CROSSSELLING", FormClass<TfrmCrossselling>(), mvmDesigned));
}
