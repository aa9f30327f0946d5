#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/tools/DateTools.h"

#include <QStringList>

EXCEPTION_CLASS(EProjectBackupManagerException, ESystemException);
EXCEPTION_CLASS(EBackupProjectException, EProjectBackupManagerException);
EXCEPTION_CLASS(ENoBackupsFound, EProjectBackupManagerException);
EXCEPTION_CLASS(EResetProjectToMostCurrentBackupException, EProjectBackupManagerException);

/// Keeps copies of a project's page document and file in the folder "Backup" beside the document: the first
/// state of each of the last ten days of work, and the last ten states.
class TProjectBackupManager : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectBackupManager)
 public:
  explicit TProjectBackupManager(std::shared_ptr<IDateTools> dateTools = std::make_shared<TDateTools>())
      : FDateTools(std::move(dateTools)) {}

  /// Full paths of the copies of the page document that can be used, newest first. Raises EFileNotExists when
  /// the document itself is missing.
  QStringList GetBackupFilenames(const QString& datFilename);
  /// Whether both files of the newest copy are there. While one is still to come, the next older copy would
  /// cost the customer his last work.
  bool HasNewestBackup(const QString& datFilename) const;
  /// Raises EBackupProjectException.
  void BackupProject(const QString& projectFilename);
  /// Brings both files of the project back, or neither. Raises ENoBackupsFound and
  /// EResetProjectToMostCurrentBackupException.
  void ResetProjectToMostCurrentBackup(const QString& projectFilename);

 private:
  /// Deletes the oldest copy of the new one's series, if that has more than ten.
  void Prune(const QString& folder, const QString& newStamp) const;

  const std::shared_ptr<IDateTools> FDateTools;
};

/// For editors, after every save: a copy that fails goes to the log and does not disturb the customer's work.
void BackupProject(const QString& projectsFolder, const QString& projectId);

/// When a copy was made, from its name; 0 for a name that is none of a copy.
TDateTime GetDateTimeOfBackupFilename(const QString& fileName);
