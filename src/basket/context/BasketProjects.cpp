#include "basket/context/BasketProjects.h"

#include "basket/model/Basket.h"
#include "shell/state/MainApp.h"

void LoadReadableProjects(TBasket& basket, IAppDataContainer& data) {
  try {
    basket.LoadProjects(data.GetSettings(), data.GetMasterdata());
  } catch (const std::exception& error) {
    // The others have been read by now.
    LogExceptAction("BasketProjects", "LoadReadableProjects", error, eaRemoved, {}, llWarn);
  }
}

QStringList TBasketProjects::GetProjectIds(TProductGroup group) {
  IAppDataContainer& data = *MainApp.GetContainer();
  TBasket& basket = data.GetBasket();
  LoadReadableProjects(basket, data);
  QStringList ids;
  for (const QString& id : basket.GetProjectReferenceKeys())
    if (const TBaseProject* project = basket.GetProjectReference(id).GetItem();
        project && project->GetProduct() == group)
      ids << id;
  return ids;
}
