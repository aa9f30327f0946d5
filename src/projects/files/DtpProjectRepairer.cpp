#include "projects/files/DtpProjectRepairer.h"

#include "document/storage/dtpResource.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "projects/files/BackupInfoParam.h"
#include "projects/files/ProjectPaths.h"

#include <new>
#include <system_error>

namespace {

constexpr int RestoreTries = 10;

QString OriginalOf(const QString& file) { return file + "_original"; }
QString OriginalProjectOf(const QString& datFilename) {
  return OriginalOf(ChangeExtension(datFilename, ".prj"));
}

/// Whether the fault lies in the machine or the program, not in the file: another day, or with the newer
/// program that wrote it, the file loads.
bool IsPassing(const std::exception& error) {
  if (dynamic_cast<const EFileError*>(&error) || dynamic_cast<const std::system_error*>(&error) ||
      dynamic_cast<const std::bad_alloc*>(&error) || dynamic_cast<const std::logic_error*>(&error) ||
      dynamic_cast<const EInitializationMissing*>(&error) || dynamic_cast<const EStorageIsNewer*>(&error))
    return true;
  const std::exception_ptr inner = InnerExceptionOf(error);
  if (!inner) return false;
  try {
    std::rethrow_exception(inner);
  } catch (const std::exception& reason) {
    return IsPassing(reason);
  }
}

}  // namespace

TDtpProjectRepairer::TDtpProjectRepairer(TExecuteOnTop executeOnTop,
                                         std::shared_ptr<IDtpDocumentAdapter> documentAdapter)
    : FExecuteOnTop(std::move(executeOnTop)), FDtpDocumentAdapter(std::move(documentAdapter)) {
  if (!FExecuteOnTop) Raise(EParamNotAssignedException("Navigation"));
}

TProjectRepairState TDtpProjectRepairer::Repair(const QString& datFilename) {
  if (!FileExists(datFilename))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {datFilename}), TSource(datFilename)));
  const QString project = ProjectPaths::ProjectFileOf(datFilename);
  if (const auto state = FProjectXmlHelper->GetRepairState(project); state != prsOk) return state;
  if (TryLoadDtpDocument(datFilename) != TLoadTest::IsDamaged) return prsOk;

  BackupOriginalFiles(datFilename, project);
  try {
    return ImportBackups(datFilename, project);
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
  struct TFreeing {
    ~TFreeing() { Adapter.FreeDocument(); }
    IDtpDocumentAdapter& Adapter;
  } const freeing{*FDtpDocumentAdapter};
  try {
    FDtpDocumentAdapter->CreateDocument();
    FDtpDocumentAdapter->LoadFromFile(datFilename);
    for (int page = 0; page < FDtpDocumentAdapter->GetPageCount(); ++page)
      FDtpDocumentAdapter->SetCurrentPageIndex(page);
    return TLoadTest::Loads;
  } catch (const std::exception& error) {
    const bool isPassing = IsPassing(error);
    LogExceptAction("TryLoadDtpDocument", error, eaRemoved,
                    Format("Loading file \"%s\" failed", {datFilename}), isPassing ? llWarn : llInfo);
    return isPassing ? TLoadTest::CannotTell : TLoadTest::IsDamaged;
  }
}

void TDtpProjectRepairer::BackupOriginalFiles(const QString& datFilename,
                                              const QString& projectFilename) const {
  if (!FileExists(projectFilename))
    Raise(EFileNotExists(Format("Projectfile \"%s\" does not exist", {projectFilename}),
                         TSource(projectFilename)));
  for (const auto& [source, target] :
       {std::pair(datFilename, OriginalOf(datFilename)), {projectFilename, OriginalProjectOf(datFilename)}}) {
    if (!CopyFileTo(source, target))
      Raise(EFileSystemException(Format("Creating backup for file \"%s\" to \"%s\" failed", {source, target}),
                                 TSource(source)));
    GetLogger()->Info(Place("BackupOriginalFiles"),
                      Format("Backuped file \"%s\" to \"%s\"", {source, target}));
  }
}

/// Backups are tested where they lie. So the damaged document is replaced once, by one that loads, and a kill
/// at any moment leaves the one or the other.
TProjectRepairState TDtpProjectRepairer::ImportBackups(const QString& datFilename,
                                                       const QString& projectFilename) const {
  for (const QString& backup : FBackupManager->GetBackupFilenames(datFilename)) {
    const TLoadTest test = TryLoadDtpDocument(backup);
    if (test == TLoadTest::IsDamaged) continue;
    if (test == TLoadTest::CannotTell)
      Raise(EFileSystemException(Format("Backup-file \"%s\" cannot be read now", {backup}), TSource(backup)));

    for (const auto& [source, target] :
         {std::pair(backup, datFilename), {backup.chopped(3) + "prj", projectFilename}}) {
      if (!CopyFileTo(source, target))
        Raise(EFileSystemException(Format("Copying backup-file \"%s\" to \"%s\" failed", {source, target}),
                                   TSource(source)));
      GetLogger()->Info(Place("ImportBackups"), Format("Replaced file \"%s\" by \"%s\"", {target, source}));
    }
    GetLogger()->Info(Place("Repair"),
                      Format("Project \"%s\" successfully repaired by using a backup", {datFilename}));
    if (!RemoveChildFolder(FolderOf(datFilename), "Previews"))
      GetLogger()->Warn(Place("Repair"), Format("Directory \"%s\" could not be removed successfully",
                                                {FolderOf(datFilename) + "Previews"}));
    return prsBackupImported;
  }
  GetLogger()->Info(Place("ImportBackups"), Format("All backups of \"%s\" are damaged", {datFilename}));
  return prsAllBackupsDamaged;
}

void TDtpProjectRepairer::RestoreOriginalFiles(const QString& datFilename,
                                               const QString& projectFilename) const {
  for (const auto& [source, target] :
       {std::pair(OriginalOf(datFilename), datFilename), {OriginalProjectOf(datFilename), projectFilename}}) {
    bool isRestored = false;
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
  FProjectXmlHelper->SetRepairState(project, prsOk);
  if (repairState == prsAllBackupsDamaged) {
    RenameDamagedPrjFile(project);
    return praReloadProjects;
  }
  const auto param = BackupInfoParam(repairState);
  FExecuteOnTop("BACKUPINFO", param);
  return param->GetModalResult() == 1 ? praOpenProject : praNothing;
}

void TDtpProjectRepairer::RenameDamagedPrjFile(const QString& projectFilename) const {
  const QString place = Place("RenameDamagedPrjFile");
  const QString damaged = ChangeExtension(projectFilename, ".damaged_prj");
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
