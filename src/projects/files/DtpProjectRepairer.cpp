/*
 * Tests whether a project's page document and project file load, and replaces damaged ones from
 * the first usable backup. Repair decides what is damaged, sets both files aside as originals, and
 * lets ImportBackups copy; an exception there brings the originals back. The state it returns goes
 * to ShowUserMessageAndResetRepairStateAndRenameDamagedPrjFile, which tells the customer and turns
 * it into the caller's next step. RepairProjectBeforeUse runs the two in this order and then
 * checks that there are pages.
 */
#include "projects/files/DtpProjectRepairer.h"

#include "catalogue/types/LayersSetAside.h"
#include "document/storage/dtpResource.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "projects/files/BackupInfoParam.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <algorithm>

namespace {

constexpr int RestoreTries = 10;

// The suffix follows the extension: "a.dat" gives "a.dat_original", and OriginalProjectOf turns
// "a.dat" into "a.prj_original".
QString OriginalOf(const QString& file) { return file + "_original"; }
QString OriginalProjectOf(const QString& datFilename) {
  return OriginalOf(ChangeExtension(datFilename, ".prj"));
}

/// Copies keep the time of the file.
bool IsCopyOf(const QString& copy, const QString& file) {
  // Size and time stand for the content, so neither file is read.
  return FileSize(copy) == FileSize(file) && FileTime(copy) == FileTime(file);
}

QString DesignOf(const TXmlDocument& project) { return project.Root().Child("design").AttributeOr("name"); }

/// Pieces, box and first title are asked after the save that makes the backup, so they stand in the project's
/// own file alone. It stays beside pages of the same state. Pages of an earlier version are converted only
/// with a file of that version, and those of another calendar design keep its layers.
bool IsOfSameState(const QString& project, const QString& projectBackup) {
  // FromFile raises for a file that does not load, so both must have been tested before.
  // ImportBackups does that.
  const auto own = TXmlDocument::FromFile(project), saved = TXmlDocument::FromFile(projectBackup);
  const auto isSame = [&](const char* name) {
    return own->Root().AttributeOr(name) == saved->Root().AttributeOr(name);
  };
  return isSame("article") && isSame("pages") && isSame("version") && DesignOf(*own) == DesignOf(*saved);
}

/// No backup holds the pictures of a calendar's design, and those that are there may show other months.
void DoubtLayerPictures(const QString& datFilename, const QString& projectBackup) {
  // A project without a design name needs no folder. A failure raises before ImportBackups has
  // copied anything.
  if (DesignOf(*TXmlDocument::FromFile(projectBackup)).isEmpty()) return;
  if (const QString folder = FolderOf(datFilename) + LayersSetAsideFolder; !CreateFolder(folder))
    Raise(EFileSystemException(Format("Directory \"%s\" could not be created", {folder}), TSource(folder)));
}

}  // namespace

// A missing document skips the repair, since Repair would raise for it, and ends in the warning of
// CheckPagesFound. Any action other than praContinue is passed on at once, without that check.
TPostRepairAction RepairProjectBeforeUse(const QString& projectFile, const TExecuteOnTop& executeOnTop) {
  const QString document = ProjectPaths::DatFileOf(projectFile);
  if (FileExists(document)) {
    TDtpProjectRepairer repairer(executeOnTop);
    const TPostRepairAction action = repairer.ShowUserMessageAndResetRepairStateAndRenameDamagedPrjFile(
        document, repairer.Repair(document));
    if (action != praContinue) return action;
  }
  return CheckPagesFound(projectFile) ? praContinue : praNothing;
}

bool CheckPagesFound(const QString& projectFile) {
  if (HasContent(ProjectPaths::DatFileOf(projectFile))) return true;
  MainApp.GetUIServices()->ShowWarningMessage(_("Die Seiten dieses Projekts wurden nicht gefunden."));
  return false;
}

TDtpProjectRepairer::TDtpProjectRepairer(TExecuteOnTop executeOnTop,
                                         std::shared_ptr<IDtpDocumentAdapter> documentAdapter)
    : FExecuteOnTop(std::move(executeOnTop)), FDtpDocumentAdapter(std::move(documentAdapter)) {
  // Tests the member, because the parameter has been moved from by now.
  if (!FExecuteOnTop) Raise(EParamNotAssignedException("Navigation"));
}

TProjectRepairState TDtpProjectRepairer::Repair(const QString& datFilename) {
  // Cleared first, so that no early return or exception leaves the answer of an earlier call.
  FFoundSound = false;
  if (!FileExists(datFilename))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {datFilename}), TSource(datFilename)));
  const QString project = ProjectPaths::ProjectFileOf(datFilename);
  const TProjectRepairState state = FProjectXmlHelper->GetRepairState(project);
  // Returned before anything is loaded, and again at each call until the state is reset.
  // prsAllBackupsDamaged does not stop here, so the files are tested anew.
  if (state == prsBackupImported) return state;
  const bool isWhole = HasContent(datFilename) && HasContent(project);
  // With a missing or empty file, the repair goes on only if the newest backup is there.
  if (!isWhole && !FBackupManager->HasNewestBackup(datFilename)) return prsOk;
  const TLoadTest document = TryLoadDtpDocument(datFilename);
  const bool isDocumentSound = document == TLoadTest::Loads;
  // Nothing is touched when the failure may pass. FoundSound stays false and so tells this prsOk
  // from a real one.
  if (document == TLoadTest::CannotTell) return prsOk;
  if (isDocumentSound) {
    // Below a sound document only a damaged project file leads on to the repair. If the document
    // itself is damaged, the project file is tested later, in ImportBackups.
    const TLoadTest projectFile = TryLoadProjectFile(project);
    FFoundSound = projectFile == TLoadTest::Loads;
    if (FFoundSound && state != prsOk) ResetRepairState(project);
    if (projectFile != TLoadTest::IsDamaged) return prsOk;
  }

  // Stands outside the try: RestoreOriginalFiles writes the originals over the project's files, so
  // it may run only after both copies have been made. A failure here goes to the caller.
  BackupOriginalFiles(datFilename, project, isDocumentSound);
  try {
    return ImportBackups(datFilename, project, isDocumentSound);
  } catch (const std::exception& error) {
    // A full disk or a locked file says nothing about the backups: the next start tries again.
    LogExceptAction("Repair", error, eaRemoved,
                    Format("Error (%s) with message \"%s\" while repairing project \"%s\"",
                           {ExceptionClassName(error), ExceptionMessage(error), datFilename}),
                    llWarn);
    RestoreOriginalFiles(datFilename, project);
    return prsOk;
  }
}

TDtpProjectRepairer::TLoadTest TDtpProjectRepairer::TryLoadDtpDocument(const QString& datFilename) const {
  const TdtpCreateTemplate structureOnly;
  // Frees the adapter's document on every way out, also when loading raises. It is destroyed
  // before structureOnly, which was declared earlier.
  struct TFreeing {
    ~TFreeing() { Adapter.FreeDocument(); }
    IDtpDocumentAdapter& Adapter;
  } const freeing{*FDtpDocumentAdapter};
  return TryLoad(datFilename, [&] {
    FDtpDocumentAdapter->CreateDocument();
    FDtpDocumentAdapter->LoadFromFile(datFilename);
    // Goes through all pages, so that an exception from a later page counts as a failed load too.
    for (int page = 0; page < FDtpDocumentAdapter->GetPageCount(); ++page)
      FDtpDocumentAdapter->SetCurrentPageIndex(page);
  });
}

TDtpProjectRepairer::TLoadTest TDtpProjectRepairer::TryLoadProjectFile(const QString& projectFilename) const {
  // The parsed tree is dropped at once; only whether parsing raises matters.
  return TryLoad(projectFilename, [&] { TXmlDocument::FromFile(projectFilename); });
}

// Turns exceptions into an answer: none means Loads, one that IsPassingFailure accepts means
// CannotTell, and any other std::exception means IsDamaged. Callers may replace a file only on
// IsDamaged, so a wrong classification there costs data.
template <class F>
TDtpProjectRepairer::TLoadTest TDtpProjectRepairer::TryLoad(const QString& filename, F load) const {
  try {
    load();
    return TLoadTest::Loads;
  } catch (const std::exception& error) {
    const bool isPassing = IsPassingFailure(error);
    LogExceptAction("TryLoad", error, eaRemoved, Format("Loading file \"%s\" failed", {filename}),
                    isPassing ? llWarn : llInfo);
    return isPassing ? TLoadTest::CannotTell : TLoadTest::IsDamaged;
  }
}

void TDtpProjectRepairer::BackupOriginalFiles(const QString& datFilename, const QString& projectFilename,
                                              bool isDocumentSound) const {
  if (!FileExists(projectFilename))
    Raise(EFileNotExists(Format("Projectfile \"%s\" does not exist", {projectFilename}),
                         TSource(projectFilename)));
  // A repair that was broken off has done so already, and may have replaced the other file since.
  const QString original = OriginalOf(datFilename), originalProject = OriginalProjectOf(datFilename);
  // ImportBackups replaces the damaged file last. While that file still equals its original, both
  // originals date from before the broken-off repair and must stay: copying again would overwrite
  // the other one with a file that came from a backup. With a sound document the damaged file is
  // the project file, otherwise the document.
  const bool hasDamagedOne =
      isDocumentSound ? IsCopyOf(originalProject, projectFilename) : IsCopyOf(original, datFilename);
  if (hasDamagedOne && FileExists(original) && FileExists(originalProject)) return;
  for (const auto& [source, target] :
       {std::pair(datFilename, original), {projectFilename, originalProject}}) {
    if (!CopyFileTo(source, target))
      Raise(EFileSystemException(Format("Creating backup for file \"%s\" to \"%s\" failed", {source, target}),
                                 TSource(source)));
    GetLogger()->Info(Place("BackupOriginalFiles"),
                      Format("Backuped file \"%s\" to \"%s\"", {source, target}));
  }
}

/// Backups are tested where they lie, so that the damaged file is replaced once, by one that loads. It is
/// replaced last: after a kill at any moment the next start finds it whole, or repairs it from the beginning.
TProjectRepairState TDtpProjectRepairer::ImportBackups(const QString& datFilename,
                                                       const QString& projectFilename,
                                                       bool isDocumentSound) const {
  // Never true for a damaged document. The sizes are compared first, which spares reading backups
  // that cannot match.
  const auto isSame = [&](const QString& backup) {
    return isDocumentSound && FileSize(backup) == FileSize(datFilename) &&
           ReadFile(backup) == ReadFile(datFilename);
  };
  QStringList backups = FBackupManager->GetBackupFilenames(datFilename);
  // Backups with the same document come first, the rest keep their order: of A, B, C with only B
  // the same, the loop sees B, A, C.
  std::ranges::stable_partition(backups, isSame);
  const bool hasNewest = FBackupManager->HasNewestBackup(datFilename),
             isProjectSound = TryLoadProjectFile(projectFilename) == TLoadTest::Loads;
  for (const QString& backup : backups) {
    const bool needsDocument = !isSame(backup);
    // Relies on an extension of three letters: "x.dat" loses "dat" and becomes "x.prj".
    const QString projectBackup = backup.chopped(3) + "prj";
    // A backup is usable only as a pair. Its document is loaded only if its project file loads and
    // the document has to be replaced.
    TLoadTest test = TryLoadProjectFile(projectBackup);
    if (test == TLoadTest::Loads && needsDocument) test = TryLoadDtpDocument(backup);
    if (test == TLoadTest::IsDamaged) continue;
    // Going on would pass over a backup that may be good in favour of another. Raising makes
    // Repair restore the originals and answer prsOk.
    if (test == TLoadTest::CannotTell)
      Raise(EFileSystemException(Format("Backup-file \"%s\" cannot be read now", {backup}), TSource(backup)));

    DoubtLayerPictures(datFilename, projectBackup);
    // Repair brings a sound document here only with a damaged project file, so keeping the project
    // file matters for damaged documents. For those the partition has moved nothing, and first()
    // is the first name that the backup manager gave.
    const bool keepsProject = isProjectSound && hasNewest && backup == backups.first() &&
                              IsOfSameState(projectFilename, projectBackup);
    QList<std::pair<QString, QString>> copies;
    if (!keepsProject) copies << std::pair(projectBackup, projectFilename);
    // Puts the damaged file last. A damaged document is inserted at the end, giving project file,
    // then document; a sound one that differs goes to 0, giving document, then project file. If
    // the project file is kept, the document is the only copy.
    if (needsDocument) copies.insert(isDocumentSound ? 0 : copies.size(), {backup, datFilename});
    for (const auto& [source, target] : copies) {
      if (!CopyFileTo(source, target))
        Raise(EFileSystemException(Format("Copying backup-file \"%s\" to \"%s\" failed", {source, target}),
                                   TSource(source)));
      GetLogger()->Info(Place("ImportBackups"), Format("Replaced file \"%s\" by \"%s\"", {target, source}));
    }
    GetLogger()->Info(Place("Repair"),
                      Format("Project \"%s\" successfully repaired by using a backup", {datFilename}));
    // Only a warning, because the files are already replaced: an exception here would make Repair
    // undo a finished repair.
    if (!RemoveChildFolder(FolderOf(datFilename), "Previews"))
      GetLogger()->Warn(Place("Repair"), Format("Directory \"%s\" could not be removed successfully",
                                                {FolderOf(datFilename) + "Previews"}));
    return prsBackupImported;
  }
  // Also reached when there are no backups at all, as the loop then never runs.
  GetLogger()->Info(Place("ImportBackups"), Format("All backups of \"%s\" are damaged", {datFilename}));
  // A damaged project file cannot even hold the state.
  return isDocumentSound ? prsOk : prsAllBackupsDamaged;
}

void TDtpProjectRepairer::RestoreOriginalFiles(const QString& datFilename,
                                               const QString& projectFilename) const {
  for (const auto& [source, target] :
       {std::pair(OriginalOf(datFilename), datFilename), {OriginalProjectOf(datFilename), projectFilename}}) {
    bool isRestored = false;
    // Stops at the first success. The tries follow each other without a pause, and a final failure
    // is only logged, so the other file still gets its turn.
    for (int i = 0; i < RestoreTries && !isRestored; ++i) isRestored = CopyFileTo(source, target);
    if (isRestored)
      GetLogger()->Info(Place("RestoreOriginalFiles"),
                        Format("File \"%s\" restored successfully from \"%s\"", {target, source}));
    else
      GetLogger()->Warn(Place("RestoreOriginalFiles"),
                        Format("Restore file \"%s\" from \"%s\" failed after %d retries. ErrorCode: %d",
                               {target, source, qint64{RestoreTries}, qint64{errno}}));
  }
}

TPostRepairAction TDtpProjectRepairer::ShowUserMessageAndResetRepairStateAndRenameDamagedPrjFile(
    const QString& datFilename, TProjectRepairState repairState) {
  if (repairState == prsOk) return praContinue;
  const QString project = ProjectPaths::ProjectFileOf(datFilename);
  if (!FileExists(project))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {project}), TSource(project)));
  // Must come before the renaming, after which this path no longer leads to the file. It also
  // comes before the message, so that the customer is not told again if the program ends while the
  // window is open.
  ResetRepairState(project);
  if (repairState == prsAllBackupsDamaged) {
    RenameDamagedPrjFile(project);
    return praReloadProjects;
  }
  const auto param = BackupInfoParam(repairState);
  FExecuteOnTop("BACKUPINFO", param);
  // The result is read right after the call, so FExecuteOnTop must not return before the module is
  // closed. A result that was never set is 0 and gives praNothing.
  return param->GetModalResult() == 1 ? praOpenProject : praNothing;
}

// The try covers the whole body and the handler returns normally, so neither Repair nor the
// message to the customer fails because the state could not be written.
void TDtpProjectRepairer::ResetRepairState(const QString& projectFilename) const try {
  FProjectXmlHelper->SetRepairState(projectFilename, prsOk);
} catch (const std::exception& error) {
  LogExceptAction("ResetRepairState", error, eaRemoved, projectFilename, llWarn);
}

void TDtpProjectRepairer::RenameDamagedPrjFile(const QString& projectFilename) const {
  const QString place = Place("RenameDamagedPrjFile");
  const QString damaged = ChangeExtension(projectFilename, ".damaged_prj");
  // "a.prj" becomes "a.damaged_prj". If the move fails, the customer is not told, yet the caller
  // still gets praReloadProjects.
  if (!MoveFileTo(projectFilename, damaged, true)) {
    GetLogger()->Warn(place,
                      Format("File \"%s\" could not be moved to \"%s\". Cannot make irreparably damaged "
                             "project invisible by renaming project-file. WindowsErrorCode: %d",
                             {projectFilename, damaged, qint64{errno}}));
    return;
  }
  GetLogger()->Info(place, Format("Moved irreparably damaged project-file from \"%s\" to \"%s\"",
                                  {projectFilename, damaged}));
  FExecuteOnTop("BACKUPINFO", BackupInfoParam(prsAllBackupsDamaged));
}
