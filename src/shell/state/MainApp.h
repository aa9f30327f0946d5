#pragma once

#include "shell/state/IAppDataContainer.h"
#include "shell/state/IApplicationController.h"
#include "shell/state/IUIServices.h"

#include <memory>

/// The program's long-lived parts. `app/` hands in the container and the controller at the start; the user
/// interface services show nothing until the real ones are set.
class TApplicationRecord {
 public:
  /// Raise EInitializationMissing before they are set.
  const std::shared_ptr<IAppDataContainer>& GetContainer() const;
  const std::shared_ptr<IApplicationController>& GetController() const;
  const std::shared_ptr<IUIServices>& GetUIServices();

  /// False early in the start, when a message may have to be shown already.
  bool HasContainer() const { return FDataContainer != nullptr; }
  void SetContainer(std::shared_ptr<IAppDataContainer> value) { FDataContainer = std::move(value); }
  void SetController(std::shared_ptr<IApplicationController> value) { FController = std::move(value); }
  void SetUIServices(std::shared_ptr<IUIServices> value) { FUIServices = std::move(value); }

  /// Late failures are ignored from here on.
  bool IsDestroying() const { return FIsDestroying; }
  /// Ends the windows and modules first, then the data that they look at.
  void Finalize();

 private:
  bool FIsDestroying = false;
  std::shared_ptr<IAppDataContainer> FDataContainer;
  std::shared_ptr<IApplicationController> FController;
  std::shared_ptr<IUIServices> FUIServices;
};

extern TApplicationRecord MainApp;
