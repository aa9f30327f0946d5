#include "home/savedprojects/ProjectImport.h"

#include "document/model/dtpDocument.h"
#include "document/tools/DtpTools.h"
#include "foundation/core/DiskFull.h"
#include "foundation/core/LoggedObject.h"
#include "home/savedprojects/ProjectChanges.h"
#include "operations/pages/PagePreviews.h"
#include "operations/upgrade/BookConversions.h"
#include "operations/upgrade/ProjectConverterManager.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/system/Volumes.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectPrice.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectChecker.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectSwap.h"
#include "projects/readers/ProjectReference.h"
#include "shell/state/MainApp.h"

#include <QScopeGuard>

#include <algorithm>

namespace {
constexpr char ImportPlace[] = "TfrmProjects.btnImportClick";
constexpr qint64 SpareBytes = 50'000'000;

void LogImport(const QString& message) { TDefaultLogger::GetInstance()->Info(ImportPlace, message); }

void CheckFileOperation(bool hasWorked, const QString& path) {
  if (!hasWorked) throw EFileError(path, qt_error_string(errno), errno);
}

bool IsOffered(const TXmlDocument& project) {
  const QString product = project.Root().AttributeOr("product"),
                article = project.Root().AttributeOr("article");
  const auto isEnabled = [](TXmlNode node) { return node && !node.AttributeIs("enabled", "0"); };
  if (!isEnabled(CatalogueDocuments::DefProduct(product)) || !CatalogueDocuments::SpecProduct(product) ||
      !isEnabled(CatalogueDocuments::DefArticle(product, article)))
    return false;
  // A scale may begin with more than one piece.
  return !project.Root().Child("additives") || PortalTools::IsPriceScaled(product, article) ||
         GetProjectPrice(project) != 0;
}

bool HasPageDocument(const TZipReader& archive, const QString& id) {
  return std::ranges::any_of(archive.Entries(), [&](const TZipEntry& entry) {
    return SameText(entry.Name, id + '/' + id + ".dat");
  });
}

/// Boxes belong to the basket: the archive brings none, and those of the project that it replaces stay.
void KeepBoxes(TXmlNode project, const QString& replacedFile) try {
  project.Child("crosssellings").Clear();
  if (!HasContent(replacedFile)) return;
  const auto replaced = TXmlDocument::FromFile(replacedFile);
  for (const TXmlNode box : replaced->Root().Child("crosssellings"))
    project.ChildOrAppend("crosssellings").AppendCopy(box);
} catch (const std::exception& error) {
  LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, replacedFile, llWarn);
}

void SettleProjectFile(const QString& file, const QString& presentFolder, const QString& finalFolder) {
  const auto project = TXmlDocument::FromFile(file);
  project->Root().SetAttribute("quantity", "1");
  KeepBoxes(project->Root(), finalFolder.chopped(1) + ".prj");
  ProjectChanges::Settle(project->Root(), presentFolder, finalFolder, ProjectChanges::TWithoutCopy::Confine);
  project->SaveToFile(file);
}

/// Empty without a readable title.
QString TitleOf(const QString& projectFile) try {
  return TXmlDocument::FromFile(projectFile)->Root().AttributeOr("description").trimmed();
} catch (const std::exception& error) {
  LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, projectFile, llWarn);
  return {};
}

/// An archive may have been made while photos were away, which have come back since.
void KeepMissingPhotos(const QString& incomingFolder, const QString& presentFolder) {
  for (const char* pictures : {"/Images/", "/Thumbnails/"})
    for (const QString& name : ListFiles(presentFolder + pictures))
      if (const QString photo = presentFolder + pictures + name, kept = incomingFolder + pictures + name;
          HasContent(photo) && !HasContent(kept))
        CheckFileOperation(
            CreateFolder(incomingFolder + pictures) && RemoveFile(kept) && LinkFileTo(photo, kept), kept);
}

/// As the basket will read it: a project that could be designed but never ordered is damaged. An older one is
/// converted before its first use.
void CheckOrderable(const QString& folder, const QString& id) try {
  const auto file = TXmlDocument::FromFile(folder + id + ".prj");
  if (UpgradeTools::VersionOf(*file) != TProjectConverterManager::CurrentVersion) return;
  TSettings settings;
  settings.SetProjectsPath(folder);
  TProjectReference project;
  project.SetId(id);
  project.Load(settings, MainApp.GetContainer()->GetMasterdata());
} catch (const std::exception& error) {
  if (!IsPassingFailure(error)) throw;
  LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, id, llWarn);
}
}  // namespace

TProjectImport::TProjectImport(const QString& projectsFolder)
    : FProjectsFolder(WithTrailingSlash(projectsFolder)),
      FStagingFolder(ProgramFolder() + "Temp/ImportDir/") {}

TProjectImport::TResult TProjectImport::Import(const QString& archiveFile) try {
  const auto clearAway = qScopeGuard([this] {
    RemoveFolder(FStagingFolder);
    ProjectSwap::Finish(FProjectsFolder);
  });
  FIsArchiveSound = false;
  FInstalled.clear();
  ProjectSwap::Finish(FProjectsFolder);
  if (!RemoveFolder(FStagingFolder) || !CreateFolder(FStagingFolder)) return {Failed};
  LogImport("ZipExtractFileName:" + archiveFile);
  TZipReader archive(archiveFile);
  LogImport("Archive opened");
  TResult result = ImportArchive(archive);
  result.Files = FInstalled;
  return result;
} catch (const std::exception& error) {
  LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, archiveFile, llWarn);
  return {FIsArchiveSound || IsDiskFull(error) ? Failed : Damaged, FInstalled};
}

TProjectImport::TResult TProjectImport::ImportArchive(TZipReader& archive) {
  const qint64 needed = archive.UnpackedSize() + SpareBytes;
  for (const QString& folder : {FStagingFolder, FProjectsFolder})
    if (const auto space = VolumeSpace(folder); space && space->Available < needed) {
      LogImport("Too little free disk");
      return {NoRoom, {}, folder, needed};
    }

  LogImport("Extracting .prj-files...");
  archive.Extract(FStagingFolder, "*.prj");
  const QStringList ids = StagedIds();
  for (const QString& id : ids) {
    const QString file = FStagingFolder + id + ".prj";
    LogImport("Checking .prj-file: " + file);
    if (!ProjectPaths::IsProjectId(id) || !HasPageDocument(archive, id)) return {Damaged};
    const auto project = TXmlDocument::FromFile(file);
    // Only to be judged: its pages are still in the archive.
    PortalTools::ConvertEAS(*project, file);
    // The numbers of former albums may be those of others today.
    if (UpgradeTools::VersionOf(*project) < 2) PortalTools::ConvertALB_V_3_7_0(*project);
    if (!IsOffered(*project)) return {NotOffered};
  }
  if (ids.isEmpty()) return {Imported};

  LogImport("All files will be extracted...");
  archive.Extract(FStagingFolder, "*.*", OnProgress);
  LogImport("Finished extracting all files. Archive will be closed");
  for (const QString& id : ids) Prepare(id);
  FIsArchiveSound = true;
  for (const QString& id : ids) {
    if (!MayInstall(id)) return {Declined};
    Install(id);
    FInstalled << FProjectsFolder + id + ".prj";
    MendPages(id);
  }
  return {Imported};
}

QStringList TProjectImport::StagedIds() const {
  QStringList ids;
  for (const QString& name : ListFiles(FStagingFolder, "*.prj")) ids << ProjectPaths::IdOf(name);
  return ids;
}

/// All that makes it harmless is done before it reaches the projects folder.
void TProjectImport::Prepare(const QString& id) const {
  const QString file = FStagingFolder + id + ".prj", folder = FStagingFolder + id + '/';
  const QString datFile = ProjectPaths::DatFileOf(file), backups = ProjectPaths::BackupFolderOf(datFile);
  CheckFileOperation(RemoveChildFolder(folder, "Previews") && RemoveFile(folder + "project.xml"), folder);
  const auto project = TXmlDocument::FromFile(file);
  PortalTools::ConvertEAS(*project, file);
  TProjectChecker checker;
  LogProjectAdditives(checker, *project, ImportPlace);
  project->SaveToFile(file);
  SettleProjectFile(file, folder, FProjectsFolder + id + '/');
  CheckOrderable(FStagingFolder, id);
  DtpTools::ConfinePictures(datFile, FProjectsFolder, id);
  for (const QString& name : ListFiles(backups)) try {
      if (name.endsWith("PRJ", Qt::CaseInsensitive))
        SettleProjectFile(backups + name, folder, FProjectsFolder + id + '/');
      if (name.endsWith("DAT", Qt::CaseInsensitive))
        DtpTools::ConfinePictures(backups + name, FProjectsFolder, id);
    } catch (const std::exception& error) {
      LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, name, llWarn);
      CheckFileOperation(RemoveFile(backups + name), backups + name);
    }
}

bool TProjectImport::MayInstall(const QString& id) const {
  if (!FileExists(FProjectsFolder + id + ".prj") && !FolderExists(FProjectsFolder + id)) return true;
  // The archive's own may have been renamed since.
  const QString present = TitleOf(FProjectsFolder + id + ".prj");
  const bool replaces =
      OnReplace && OnReplace(present.isEmpty() ? TitleOf(FStagingFolder + id + ".prj") : present);
  LogImport(replaces ? "Project still exists - do override" : "Project still exists - do not override");
  return replaces;
}

void TProjectImport::Install(const QString& id) const {
  const QString staged = FStagingFolder + id, incoming = ProjectSwap::IncomingFolderOf(FProjectsFolder) + id;
  LogImport("CopyDirFrom:" + staged + "|CopyDirTo:" + FProjectsFolder + id);
  CheckFileOperation(CreateFolder(FolderOf(incoming)) && MoveFolder(staged, incoming), incoming);
  KeepMissingPhotos(incoming, FProjectsFolder + id);
  CheckFileOperation(FlushTree(incoming), incoming);
  WriteFileSafely(incoming + ".prj", ReadFile(staged + ".prj"));
  ProjectSwap::SwapIn(FProjectsFolder, id);
}

/// The project is in its place by now, and its next opening would make up for both.
void TProjectImport::MendPages(const QString& id) const try {
  const QString file = FProjectsFolder + id + ".prj";
  DtpTools::GetRebuildProject(FProjectsFolder, id);
  TdtpDocument document;
  document.LoadFromFile(ProjectPaths::DatFileOf(file));
  CreativeEditorTools::MakePreviewImage(document, TXmlDocument::FromFile(file)->Root().AttributeOr("product"),
                                        FProjectsFolder, id);
} catch (const std::exception& error) {
  LogExceptAction("TfrmProjects", "btnImportClick", error, eaRemoved, id, llWarn);
}
