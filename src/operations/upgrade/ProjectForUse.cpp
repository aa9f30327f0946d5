#include "operations/upgrade/ProjectForUse.h"

#include "document/tools/DtpTools.h"
#include "foundation/core/LoggedObject.h"
#include "operations/upgrade/ProjectConverterManager.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "operations/upgrade/UpgradeTools.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

bool ConvertProjectForUse(const QString& projectFile, QWidget* owner) try {
  TProjectRewrite::UndoBrokenOff(FolderOf(projectFile));
  // The start has failed with it or has not seen it. The manager would only raise its number, for good.
  if (!Variables::Prg.SkipsProjectUpgrade &&
      UpgradeTools::VersionOf(*TXmlDocument::FromFile(projectFile)) < 2) {
    TUpgradeWindows windows(owner);
    PortalTools::UpgradeOldProject(projectFile, windows);
    if (!FileExists(projectFile)) return false;  // the message of the split has said where it is now
  }
  TProjectConverterManager(MainApp.GetContainer()->GetMasterdata(), MainApp.GetUIServices())
      .Convert(projectFile);
  return true;
} catch (const std::exception& error) {
  TDefaultLogger::GetInstance()->Error("ConvertProjectForUse", projectFile, &error);
  MainApp.GetUIServices()->ShowWarningMessage(
      _("Das Projekt konnte nicht an diese Programmversion angepasst werden."));
  return false;
}

void MendPagesForUse(const QString& projectFile, QWidget* owner) try {
  TPleaseWaitProgress progress(owner, _("Projekt wird geladen..."), 0);
  DtpTools::GetRebuildProject(FolderOf(projectFile), ProjectPaths::IdOf(projectFile),
                              [&](int index, int lastIndex) {
                                progress.SetMax(lastIndex);
                                progress.SetPosition(index);
                              });
} catch (const EFileError& error) {
  // On a full disk the editor finds the photos itself, and tells when the project cannot be saved.
  LogExceptAction("ProjectForUse", "MendPagesForUse", error, eaRemoved, projectFile, llWarn);
}
