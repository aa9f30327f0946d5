#pragma once

#include "platform/application/Messages.h"
#include "platform/forms/Form.h"
#include "shell/dialogs/UiServices.h"
#include "shell/modules/ApplicationController.h"
#include "shell/skin/Skin.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "support/WhenShown.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QTimer>

#include <functional>
#include <memory>

/// The program's parts as tests of windows need them: settings in memory, a controller, the real dialogs. The
/// sample portal's skin is on, so that pictures show what users see.
/// For tests of rooms that stand on shell/dialogs.
class TProgramParts {
 public:
  TProgramParts() {
    Settings().SetLanguageId("de");
    Settings().SetTitle("Velmora");
    Settings().SetCompany("Velmora Fotomanufaktur");
    MainApp.SetContainer(FContainer);
    MainApp.SetController(Controller);
    MainApp.SetUIServices(std::make_shared<TUIServices>());
    static const bool skinned = (LoadSkin("portal/KeyAccount/Skin.qss"), true);
    EXPECT_TRUE(skinned);
  }
  ~TProgramParts() {
    MainApp.SetController(nullptr);
    MainApp.SetUIServices(nullptr);
    MainApp.SetContainer(nullptr);
  }

  TSettings& Settings() { return FContainer->Settings; }
  std::shared_ptr<TApplicationController> Controller = std::make_shared<TApplicationController>();

 private:
  struct TContainer : TAppDataContainer {
    TSettings& GetSettings() override { return Settings; }
    TSettings Settings;
  };
  std::shared_ptr<TContainer> FContainer = std::make_shared<TContainer>();
};
