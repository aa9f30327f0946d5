#include "foundation/core/PlatformTools.h"
#include "foundation/tools/OsTools.h"
#include "shell/services/PlatformCheck.h"
#include "shell/services/ViewerFrameMessage.h"
#include "shell/state/AppConfiguration.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"

#include <QPushButton>

namespace {
struct TNamedSystem : TOsTools {
  TNamedSystem() : TOsTools(std::make_shared<TVclTools>()) {}
  QString GetWinVersion() const override { return Version; }
  QString GetWinServicepack() const override { return Servicepack; }
  QString Version = "Windows Vista", Servicepack = "Service Pack 2";
};
using PlatformCheck = TProgramFolderFixture;
}  // namespace

TEST_F(PlatformCheck, RefusesOneSystemAndExplainsItWhereThePortalHasAPage) {
  const TProgramParts parts;
  TServiceSlots services;
  const auto system = std::make_shared<TNamedSystem>();
  services.Store<IOsTools>(system);
  EXPECT_TRUE(CheckPlatform(true));
  system->Servicepack = "Service Pack 1";
  EXPECT_FALSE(CheckPlatform(true));

  QDir(ResourcesFolder()).mkpath("Html/PLATFORMERROR");
  WriteResource("Html/PLATFORMERROR/PLATFORMERROR.de", "<p>Bitte aktualisieren</p>");
  EXPECT_FALSE(CheckPlatform(false));
  WhenShown<TfrmViewerFrameMessage>([](TfrmViewerFrameMessage& form) { form.btnClose->click(); });
  EXPECT_FALSE(CheckPlatform(true));
}
