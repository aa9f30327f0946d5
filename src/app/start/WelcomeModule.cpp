#include "app/start/WelcomeModule.h"

#include "foundation/app/Variables.h"
#include "foundation/config/CheckTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/ui/MainWindow.h"
#include "shell/framework/Skin.h"

TWelcomeModule::TWelcomeModule() {
  const QString skin = ResourcesFolder() + "KeyAccount/Skin.qss";
  if (FileExists(skin)) LoadSkin(skin);
  TCheckTools check({Variables::xmlPortal, Variables::xmlSpecifications, Variables::xmlMasterdata});
  if (!check.CheckXmlFiles())
    Raise(EInitializationFailed("CheckXmlFiles returned false. Application is terminated"));
  check.BackupXmlFiles();

  FWindow.setText("<h1>Willkommen bei " + ProgramTitle().toHtmlEscaped() + "</h1>");
  FWindow.setWindowTitle(ProgramTitle());
  FWindow.setAlignment(Qt::AlignCenter);
  FWindow.resize(1022, 580);
  SetMainWindow(&FWindow);
  FWindow.show();
}
