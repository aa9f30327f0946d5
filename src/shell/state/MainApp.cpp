#include "shell/state/MainApp.h"

#include "foundation/core/Exceptions.h"
#include "shell/state/NullUiServices.h"

TApplicationRecord MainApp;

namespace {
template <class T>
const std::shared_ptr<T>& Required(const std::shared_ptr<T>& part) {
  if (!part)
    Raise(EInitializationMissing("Instance of type " + TypeName<T>() + " has not yet been initialized",
                                 TSource("MainApp")));
  return part;
}
}  // namespace

const std::shared_ptr<IAppDataContainer>& TApplicationRecord::GetContainer() const {
  return Required(FDataContainer);
}

const std::shared_ptr<IApplicationController>& TApplicationRecord::GetController() const {
  return Required(FController);
}

const std::shared_ptr<IUIServices>& TApplicationRecord::GetUIServices() {
  if (!FUIServices) FUIServices = std::make_shared<TNullUiServices>();
  return FUIServices;
}

void TApplicationRecord::Finalize() {
  // Set before the parts go, so that code run by their destructors already finds IsDestroying
  // true.
  FIsDestroying = true;
  FController.reset();
  FUIServices.reset();
  FDataContainer.reset();
}
