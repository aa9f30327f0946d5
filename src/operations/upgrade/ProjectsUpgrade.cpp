/*
 * Brings project files of an older version to version 2 and does a few recurring checks on those
 * already there. UpdateProjectsToCurrentVersion walks through a folder and hands each old project
 * to UpgradeOldProject, which runs the steps on it or, if it is a photobook that gets split, on
 * its parts. Changes are made within a TProjectRewrite that is committed last. The steps also work
 * with the global Variables::Project, which therefore has to name the project in hand before they
 * start. In the folder run and for the parts, ForOneProject keeps one failure from stopping the
 * rest.
 */
#include "operations/upgrade/ProjectsUpgrade.h"

#include "document/tools/DtpTools.h"
#include "operations/upgrade/BookChecks.h"
#include "operations/upgrade/BookConversions.h"
#include "operations/upgrade/CalendarChecks.h"
#include "operations/upgrade/GiftConversions.h"
#include "operations/upgrade/IUpgradeDisplay.h"
#include "operations/upgrade/PhotoChecks.h"
#include "operations/upgrade/PhotobookConversion.h"
#include "operations/upgrade/PrintConversions.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/PassedProjects.h"
#include "projects/files/ProjectChecker.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "projects/model/RepairState.h"
#include "shell/state/Variables.h"

#include <QScopedValueRollback>

#include <cerrno>

namespace {
constexpr char UpgradeRoutine[] = "UpdateProjectsToCurrentVersion";
constexpr int UpgradedVersion = 2;

// Returns false, after a warning in the log, for a project that is not worth upgrading: product or
// article is missing or consists of blanks, or its repair state says that all backups are damaged
// too.
bool CheckPrjFileContent(const TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  const char* damage = nullptr;
  if (ProductOf(project).trimmed().isEmpty() || ArticleOf(project).trimmed().isEmpty())
    damage = "Root-node of project-file \"%s\" is damaged.";
  else if (TProjectRepairStateHelper::Parse(project.Root().AttributeOr("repairstate")) ==
           prsAllBackupsDamaged)
    damage = "Project \"%s\" and all its backups are damaged";
  if (damage) LogWarning("CheckPrjFileContent", Format(damage, {file}));
  return !damage;
}

/// Easy books and the first cases have left the catalogue.
bool HasPages(const QString& product) {
  static const QStringList Modules = {"BOOK", "PHOTOWALL", "LASER"};
  return product == "EAS" || product == "SCA" || Modules.contains(PortalTools::GetProductModule(product));
}

void MakeOpenProject(const QString& file) {
  Variables::Project.SetPatch(FolderOf(file));
  Variables::Project.SetName(ProjectPaths::IdOf(file));
  Variables::Project.FileName = file;
}

/// The order counts: a conversion may change the product and the article that the later steps see.
void RunUpgradeSteps(TXmlDocument& project, const QString& file, bool hasPages, IUpgradeDisplay& display) {
  using namespace PortalTools;
  CheckImagePool(project, file);
  CheckPageCount(project, file);
  CheckDPB(project, file, display);
  CheckALB(project, file, display);
  // CheckCAL gives back a text instead of showing it; an empty one means there is nothing to tell.
  if (const QString damage = CheckCAL(project, file); !damage.isEmpty()) display.ShowWarning(damage);
  if (hasPages) CheckImagesAndThumbnails(project, file);
  CheckPrintsAndPosters(project);
  ConvertEAS(project, file);
  ConvertDPB(project);
  ConvertALB(project);
  ConvertALB_V_3_7_0(project);
  CheckALBCrossselling(project);
  ConvertSmartCase(project, file);
  ConvertGIF(project);
  ConvertGIF000038(project);
  ConvertPoster(project, file);
  CheckPrjComponents(project, file);

  // Set after all steps, so an exception in one of them never gets as far as the new version
  // number. A project that still has the old number is taken up again by the next run.
  project.Root().SetAttribute("version", QString::number(UpgradedVersion));
  project.SaveToFile(file);
}

/// Its failure is no reason to leave the others as they are.
void ForOneProject(const QString& file, const std::function<void()>& work) try {
  work();
} catch (const std::exception& error) {
  TDefaultLogger::GetInstance()->Error(QString("PortalTools.") + UpgradeRoutine, file, &error);
}
}  // namespace

void PortalTools::UpgradeOldProject(const QString& projectFile, IUpgradeDisplay& display) {
  using namespace UpgradeTools;
  // Whoever deletes the open project later must not find one of these there.
  const QScopedValueRollback openProject(Variables::Project);
  const QScopedValueRollback choice(Variables::Select);
  // Has to follow the two rollbacks: they store the values found at their creation, and would
  // otherwise bring back this project instead of the one that was open.
  MakeOpenProject(projectFile);
  const auto project = TXmlDocument::FromFile(projectFile);
  // Decided once, by the product before any conversion, and used for the parts of a split book as
  // well.
  const bool hasPages = HasPages(ProductOf(*project));
  // Pages that come to an upgraded file would keep their old measures for good.
  if (const QString pages = ProjectPaths::DatFileOf(projectFile); hasPages && !HasContent(pages))
    throw EFileError(pages, "is away", ENOENT);
  QStringList parts;
  {
    TProjectRewrite rewrite(projectFile);
    if (hasPages) DtpTools::GetRebuildProject(FolderOf(projectFile), ProjectPaths::IdOf(projectFile));
    display.KeepAlive();
    LogInfo(UpgradeRoutine, Format("Filename:\"%s\"|Product:\"%s\"|Article:\"%s\"",
                                   {FileNameOf(projectFile), ProductOf(*project), ArticleOf(*project)}));
    parts = ConvertPhotobookProject(*project, projectFile, display);
    // What remains are the other files that a split has made. With {} or only this file the steps
    // run here; with two new files b and c they are left out here and run below for b and c. The
    // block ends before that, so each part gets a rewrite of its own and its failure does not undo
    // the split.
    parts.removeAll(projectFile);
    if (parts.isEmpty()) RunUpgradeSteps(*project, projectFile, hasPages, display);
    rewrite.Commit();
  }
  // They have their additives, so one that fails here is taken up at this very point next time.
  for (const QString& part : parts)
    ForOneProject(part, [&] {
      MakeOpenProject(part);
      TProjectRewrite rewrite(part);
      RunUpgradeSteps(*TXmlDocument::FromFile(part), part, hasPages, display);
      rewrite.Commit();
    });
}

void PortalTools::UpdateProjectsToCurrentVersion(const QString& projectsFolder, IUpgradeDisplay& display) {
  UpgradeTools::LogInfo(UpgradeRoutine, "START");
  // Comes before the folder is listed and any project is read, so the loop works on the state that
  // it leaves behind.
  TProjectRewrite::UndoBrokenOff(projectsFolder);
  TPassedProjects counted("CountedProjects");
  for (const QString& name : ListFiles(projectsFolder, "*.prj")) {
    const QString file = WithTrailingSlash(projectsFolder) + name;
    if (!ProjectPaths::IsProjectId(ProjectPaths::IdOf(name)) || !CheckPrjFileSize(file)) continue;
    display.KeepAlive();
    ForOneProject(file, [&] {
      const auto project = TXmlDocument::FromFile(file);
      if (!CheckPrjFileContent(*project, file)) return;
      // A file without a version counts as 0 and is upgraded too. The return leaves only the
      // lambda, and the project is not entered in the counted ones, although its pages are counted
      // among the upgrade steps.
      if (UpgradeTools::VersionOf(*project) < UpgradedVersion) return UpgradeOldProject(file, display);
      CheckImagePool(*project, file);
      // The list of photos is checked on every run, the page count only for projects not yet
      // noted. If the count raises, Add is not reached and the next run tries again.
      if (!counted.Contains(file)) CheckPageCount(*project, file);
      counted.Add(file);
    });
  }
  counted.Save();
  UpgradeTools::LogInfo(UpgradeRoutine, "FINISH");
}
