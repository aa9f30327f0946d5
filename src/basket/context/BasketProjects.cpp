#include "basket/context/BasketProjects.h"

#include "basket/model/Basket.h"
#include "foundation/app/MainApp.h"

QStringList TBasketProjects::GetProjectIds(TProductGroup group) {
  IAppDataContainer& data = *MainApp.GetContainer();
  TBasket& basket = data.GetBasket();
  basket.LoadProjects(data.GetSettings(), data.GetMasterdata());
  QStringList ids;
  for (const QString& id : basket.GetProjectReferenceKeys())
    if (const TBaseProject* project = basket.GetProjectReference(id).GetItem();
        project && project->GetProduct() == group)
      ids << id;
  return ids;
}
