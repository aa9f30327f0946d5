#pragma once

#include "projects/files/ProjectBackupManager.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/state/DocumentTools.h"
#include "shell/state/IApplicationController.h"

#include <functional>

/// How the caller opens a module on top of itself: windows by the application's navigation, presenters by
/// their own.
using TExecuteOnTop = std::function<void(const QString& actionName, const TActionParam& paramData)>;

/// Before a project with pages is opened, previewed or put into the basket: repairs it where needed, tells
/// the customer of that, of an earlier repair or of pages that are away, and says how the caller goes on.
TPostRepairAction RepairProjectBeforeUse(const QString& projectFile, const TExecuteOnTop& executeOnTop);

/// False, and the customer is told, while the page document is missing or empty. It may still come.
bool CheckPagesFound(const QString& projectFile);

/// Brings projects back whose page document or project file is damaged, from their backups.
class TDtpProjectRepairer : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDtpProjectRepairer)
 public:
  /// Raises EParamNotAssignedException without a navigation.
  explicit TDtpProjectRepairer(
      TExecuteOnTop executeOnTop,
      std::shared_ptr<IDtpDocumentAdapter> documentAdapter = std::make_shared<TDtpDocumentAdapter>());

  /// For the start and before a project is opened. An earlier repair is answered until the customer has been
  /// told; one that failed is tried again, for the files may have come meanwhile. Only damage is repaired: a
  /// file that cannot be read for a passing reason counts as well, and is left alone, as is an empty one
  /// while the newest backup is not there either. Raises EFileNotExists for a missing page document or
  /// project file.
  TProjectRepairState Repair(const QString& datFilename);
  /// Whether both files loaded in the last Repair. It also answers prsOk when it could not tell, or not help.
  bool FoundSound() const { return FFoundSound; }
  /// Tells the customer, once, and says how the caller goes on. A project that is beyond repair leaves the
  /// list: its file is renamed.
  TPostRepairAction ShowUserMessageAndResetRepairStateAndRenameDamagedPrjFile(
      const QString& datFilename, TProjectRepairState repairState);

 private:
  enum class TLoadTest { Loads, IsDamaged, CannotTell };
  TLoadTest TryLoadDtpDocument(const QString& datFilename) const;
  TLoadTest TryLoadProjectFile(const QString& projectFilename) const;
  template <class F>
  TLoadTest TryLoad(const QString& filename, F load) const;

  void BackupOriginalFiles(const QString& datFilename, const QString& projectFilename,
                           bool isDocumentSound) const;
  void RestoreOriginalFiles(const QString& datFilename, const QString& projectFilename) const;
  /// A sound document stays where a backup holds the same one: only then does its project file belong to it.
  /// A sound project file stays beside the pages of the newest backup.
  TProjectRepairState ImportBackups(const QString& datFilename, const QString& projectFilename,
                                    bool isDocumentSound) const;
  /// On a full disk it stays until the next time.
  void ResetRepairState(const QString& projectFilename) const;
  void RenameDamagedPrjFile(const QString& projectFilename) const;
  QString Place(const QString& method) const { return QualifiedName(method, this); }

  const TExecuteOnTop FExecuteOnTop;
  const std::shared_ptr<IDtpDocumentAdapter> FDtpDocumentAdapter;
  const std::shared_ptr<TProjectBackupManager> FBackupManager = std::make_shared<TProjectBackupManager>();
  const std::shared_ptr<TProjectXmlHelper> FProjectXmlHelper = std::make_shared<TProjectXmlHelper>();
  bool FFoundSound = false;
};
