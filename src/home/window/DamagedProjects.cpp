#include "home/window/DamagedProjects.h"

#include "foundation/config/Settings.h"
#include "foundation/core/Exceptions.h"
#include "operations/upgrade/IUpgradeDisplay.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/PassedProjects.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/MainApp.h"

namespace {
bool IsSound(TDtpProjectRepairer& repairer, const QString& document) {
  try {
    const TProjectRepairState state = repairer.Repair(document);
    if (state == prsOk) return repairer.FoundSound();
    TProjectXmlHelper().SetRepairState(ProjectPaths::ProjectFileOf(document), state);
  } catch (const std::exception& error) {
    // The others still want to be looked at.
    TDefaultLogger::GetInstance()->Error("frmMain.TryLoadAndRepairDamagedDtpProjects", document, &error);
  }
  return false;
}
}  // namespace

void TryLoadAndRepairDamagedDtpProjects(IUpgradeDisplay& display) {
  const QString folder = MainApp.GetContainer()->GetSettings().GetProjectsPath();
  TDtpProjectRepairer repairer([](const QString& actionName, const TActionParam& paramData) {
    MainApp.GetController()->ExecuteOnTop(actionName, paramData);
  });
  TPassedProjects sound("SoundProjects");
  for (const QString& name : ListFiles(folder, "*.prj")) {
    const QString project = folder + name, document = ProjectPaths::DatFileOf(project);
    if (!FileExists(document)) continue;
    if (sound.Contains(project) || IsSound(repairer, document)) sound.Add(project);
    display.KeepAlive();
  }
  sound.Save();
}
