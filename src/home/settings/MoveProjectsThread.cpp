#include "home/settings/MoveProjectsThread.h"

#include "basket/model/Basket.h"
#include "basket/model/ProjectFinder.h"
#include "document/tools/DtpTools.h"
#include "foundation/config/Settings.h"
#include "foundation/config/SettingsWriter.h"
#include "foundation/core/UserInterfaceThread.h"
#include "home/settings/FolderPages.h"
#include "platform/application/Application.h"
#include "platform/files/FolderPlaces.h"
#include "platform/files/Paths.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/state/MainApp.h"

namespace {
/// Whether one of the basket is neither in the new folder nor gone from the old one.
bool MayOneStillCome(const QString& oldFolder, const QString& newFolder) {
  const QStringList ids = MainApp.GetContainer()->GetBasket().GetProjectReferenceKeys();
  return std::ranges::any_of(ids, [&](const QString& id) {
    return !FileExists(newFolder + id + ".prj") && TProjectFinder::MayBeIn(oldFolder, id);
  });
}

/// Raises, and the old folder stays, when the new one does not reach the disk.
void StoreProjectsPath(const QString& oldFolder, const QString& folder) {
  TSettings& settings = MainApp.GetContainer()->GetSettings();
  TSettings changed;
  changed.Assign(settings);
  changed.SetProjectsPath(folder);
  if (MayOneStillCome(oldFolder, folder))
    changed.SetAwayProjectsPath(oldFolder);
  else if (IsSameFolder(settings.GetAwayProjectsPath(), folder))
    changed.SetAwayProjectsPath({});
  // By hand, for nobody hears of a failure when the settings save themselves.
  TUserSettingsWriter(ResourcesFolder() + "UserSettings.xml").Write(changed);
  Guarded([&] { settings.SetProjectsPath(folder); });
  Guarded([&] { settings.SetAwayProjectsPath(changed.GetAwayProjectsPath()); });
}

void TakeOverFolder(const QString& oldFolder, const QString& folder, const QStringList& copiedIds) {
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  // Their pages name the old folder. Opening mends that, but what lies in the basket is ordered as it is.
  for (const QString& id : copiedIds)
    if (basket.IsProjectAdded(id + ".prj")) DtpTools::GetRebuildProject(folder, id);
  StoreProjectsPath(oldFolder, folder);
  for (const QString& id : basket.GetProjectReferenceKeys())
    Guarded([&] { basket.GetProjectReference(id).Unload(); });
}

/// The basket knows a project by its name alone, and would order the new folder's in its place. Gives the
/// titles.
QStringList TakeOutOfBasket(const QString& oldFolder, const QStringList& skippedIds) {
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  QStringList titles;
  for (const QString& id : skippedIds)
    Guarded([&] {
      if (!basket.IsProjectAdded(id + ".prj")) return;
      const QString title = TProjectXmlHelper().GetDescription(oldFolder + id + ".prj");
      titles << (title.isEmpty() ? id : title);
      basket.DeleteProjectReference(id);
    });
  return titles;
}
}  // namespace

TMoveProjectsThread::TMoveProjectsThread(const QString& targetDir, const QString& sourceDir,
                                         std::function<void()> onProgress)
    : FMove(sourceDir, targetDir) {
  FMove.OnProgress = [onProgress = std::move(onProgress)] { RunLater(onProgress); };
  FMove.OnConflict = [](const QString& projectName) {
    TProjectsMoveConflictMsgResult answer;
    SynchronizeEx([&] { answer = FolderPages::ShowProjectsMoveConflictMsg(projectName); });
    return answer;
  };
  FMove.OnCopied = [this, targetDir, sourceDir](const QStringList& copiedIds) {
    SynchronizeEx([&] {
      const QString oldFolder = WithTrailingSlash(sourceDir);
      TakeOverFolder(oldFolder, WithTrailingSlash(targetDir), copiedIds);
      FTakenOutOfBasket = TakeOutOfBasket(oldFolder, FMove.SkippedIds());
    });
  };
}
