#include "basket/ui/BasketModules.h"

#include "basket/checkout/BasketPresenter.h"
#include "basket/ui/ShoppingBasketView.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/ApplicationModule.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/skin/DesignTools.h"

namespace {

class TShoppingBasketModuleBuilder : public TAbstractBuilder {
 public:
  QString GetActionName() const override { return "SHOPPINGBASKET"; }

  std::shared_ptr<IApplicationModule> Build() override {
    auto module = std::make_shared<TApplicationModule>(GetActionName(), nullptr, cvmPartialView);
    module->SetPresenter(std::make_shared<TBasketPresenter>(
        GetActionName(), module.get(), std::make_shared<TShoppingBasketView>(*LegacyFactory()),
        std::make_shared<TShoppingBasketModel>()));
    return module;
  }
};

}  // namespace

void RegisterBasketModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TShoppingBasketModuleBuilder>());
}
