#include "home/window/FirstShowing.h"

#include "foundation/config/Settings.h"
#include "foundation/core/ILogger.h"
#include "foundation/tools/FolderTools.h"
#include "home/window/DamagedProjects.h"
#include "operations/pages/ProjectCreation.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "products/lookups/InstalledResources.h"
#include "projects/files/ProjectSwap.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/services/ProjectsFolder.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QLabel>

namespace {
/// The updater leaves a flag when it has brought new files.
void FinishResourcesUpdate(QWidget& window) {
  const QString flag = ResourcesFolder() + "Resources.update";
  if (!FileExists(flag)) return;
  ILogger& log = *TDefaultLogger::GetInstance();
  log.Info("frmMain.FormShow", "Resources Update");
  const TPleaseWait wait(&window);
  frmPleaseWait->lblCaption->setText(_("Stammdaten werden aktualisiert..."));
  ProcessMessagesWithoutInput();
  const bool isWhole =
      FolderTools::CompareDir(ResourcesFolder() + "CreativeTemplates", ResourcesFolder() + "Designs");
  PortalTools::CheckInstalledResources();
  // A full disk may have room again at the next start.
  if (!isWhole) return log.Warn("frmMain.FormShow", "Resources Update is not complete");
  if (!RemoveFile(flag)) log.Warn("frmMain.FormShow", "Resources.update cannot be deleted");
}
}  // namespace

void PrepareFirstUse(QWidget& window) {
  // What fails here is reported and tried again at the next start; the other steps are needed all the same.
  Guarded([&] { FinishResourcesUpdate(window); });
  Guarded(PortalTools::CheckProjectsPath);
  const QString projects = MainApp.GetContainer()->GetSettings().GetProjectsPath();
  ProjectSwap::Finish(projects);
  Guarded([&] { CreativeEditorTools::DeleteAbandonedFolders(projects); });
  if (Variables::Prg.SkipsProjectUpgrade) return;
  TUpgradeWindows windows(&window);
  Guarded([&] { TryLoadAndRepairDamagedDtpProjects(windows); });
  Guarded([&] { PortalTools::UpdateProjectsToCurrentVersion(projects, windows); });
}
