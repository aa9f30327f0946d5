#pragma once

#include "foundation/app/MainApp.h"
#include "foundation/config/Settings.h"
#include "shell/framework/ApplicationController.h"
#include "shell/framework/UiServices.h"

#include <memory>

/// The program's parts as a framework test needs them: settings in memory, a controller, the real dialogs.
/// The sample portal's skin is on, so that pictures show what users see.
class TProgramParts {
 public:
  TProgramParts();
  ~TProgramParts();

  std::shared_ptr<TApplicationController> Controller = std::make_shared<TApplicationController>();
  TSettings& Settings;
};

/// Runs the action once the window has appeared, inside its modal loop.
class TForm;
void WhenShown(const std::function<void(TForm&)>& act);
