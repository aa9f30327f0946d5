#include "basket/pricing/BasketPricing.h"

#include "basket/context/BasketProjects.h"
#include "basket/model/ProjectFinder.h"
#include "basket/pricing/BasketContents.h"
#include "basket/pricing/BasketEnrichment.h"
#include "basket/pricing/BasketSplitting.h"
#include "basket/pricing/ProjectReferencesResolver.h"
#include "foundation/config/PortalXmlHelper.h"
#include "platform/files/Folders.h"
#include "shell/state/Variables.h"

void BasketPricing::ResolveProjects(TBasket& basket, IAppDataContainer& data) {
  const TProjectFinder projects(data.GetSettings());
  for (TBasketProjectReference* entry : EntriesInReach(basket))
    if (!HasContent(projects.FileOf(entry->GetId()))) entry->Unload();
  LoadReadableProjects(basket, data);
  TProjectReferencesResolver(data.GetSpecification(), data.GetMasterdata()).Resolve(basket);
}

void BasketPricing::Split(TBasket& basket, IAppDataContainer& data) {
  const TSettings& settings = data.GetSettings();
  const TBasketSplitting splitting(
      TPortalXmlHelper(settings, Variables::xmlPortal).GetBasketSplittingType(),
      {.Reduced = settings.GetVatReduced(), .Standard = settings.GetVatStandard()}, data.GetSpecification(),
      data.GetMasterdata());
  TBasketEnrichment::Get(splitting.Get(basket)->Root(), basket);
}

int BasketPricing::AmountToPay(const TBasket& basket) {
  return basket.GetTotalGross() - std::abs(basket.GetVoucherValue().Value);
}
