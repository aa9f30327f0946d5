#include "basket/context/ShoppingBasketModel.h"

#include "catalogue/readers/ReferenceDataReaders.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/Context.h"
#include "platform/text/Format.h"
#include "shell/state/Variables.h"

void TShoppingBasketModel::Initialize(const std::shared_ptr<IAppDataContainer>& appData) {
  // These may fail, and the model must not count as initialised then.
  FBasket = &appData->GetBasket();
  FCountries = appData->GetCountries();
  TSettingsModel::Initialize(appData);
}

const TPickPoints& TShoppingBasketModel::GetPickpoints() {
  if (FPickpoints) return *FPickpoints;
  FPickpoints = std::make_shared<TPickPoints>(TPickPointsArray());
  if (!TPortalXmlHelper(GetSettings(), Variables::xmlPortal).GetEnabledPortalModules().contains(pmShop))
    return *FPickpoints;
  try {
    FPickpoints = LoadPickPoints(*TContext<IReferenceDataReaderFactory>::GetInstance());
  } catch (const std::exception& error) {
    LogExceptAction("GetPickpoints", error, eaWrapped);
    Raise(EPickpointsInvalid("Invalid pickpoints"));
  }
  if (FPickpoints->GetCount() == 0) Raise(EPickpointsMissing("No pickpoints found"));
  return *FPickpoints;
}

std::unique_ptr<TPickPointsDataset> TShoppingBasketModel::GetPickpointsAsDataset() const {
  try {
    if (!FPickpoints) Raise(EParamNotAssignedException("pickPoints"));
    return std::make_unique<TPickPointsDataset>(*FPickpoints, *FCountries);
  } catch (const std::exception& error) {
    LogExceptAction("GetPickpointsAsDataset", error, eaWrapped);
    Raise(EDBException(Format("Error %s creating a dataset from pickpoints: %s",
                              {ExceptionClassName(error), ExceptionMessage(error)}),
                       TSource("pickpoints")));
  }
}
