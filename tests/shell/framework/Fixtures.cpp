/*
 * Fills the global MainApp with a settings container, a controller and UI services for as long as
 * one TProgramParts object lives, and clears them again when it goes. WhenShown has to be called
 * before the window is opened, because its timer fires inside the modal loop that blocks the
 * caller.
 */
#include "Fixtures.h"

#include "platform/application/Messages.h"
#include "platform/ui/Form.h"
#include "shell/framework/Skin.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QTimer>

namespace {
class TContainer : public IAppDataContainer {
 public:
  TSettings& GetSettings() override { return FSettings; }

 private:
  TSettings FSettings;
};

TSettings& InstallSettings() {
  MainApp.SetContainer(std::make_shared<TContainer>());
  return MainApp.GetContainer()->GetSettings();
}
}  // namespace

TProgramParts::TProgramParts() : Settings(InstallSettings()) {
  Settings.SetLanguageId("de");
  Settings.SetTitle("Bilderglück");
  Settings.SetCompany("Bilderglück GmbH");
  MainApp.SetController(Controller);
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  // Static, so the skin is loaded once per process, by the first object made.
  static const bool skinned = (LoadSkin("portal/KeyAccount/Skin.qss"), true);
  EXPECT_TRUE(skinned);
}

TProgramParts::~TProgramParts() {
  MainApp.SetController(nullptr);
  MainApp.SetUIServices(nullptr);
  MainApp.SetContainer(nullptr);
}

void WhenShown(const std::function<void(TForm&)>& act) {
  QTimer::singleShot(60, qApp, [act] {
    auto* form = qobject_cast<TForm*>(QApplication::activeModalWidget());
    ASSERT_TRUE(form) << "no modal window is open";
    ProcessMessages();
    act(*form);
  });
}
