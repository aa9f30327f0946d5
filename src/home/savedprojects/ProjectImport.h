#pragma once

#include "platform/archive/ZipReader.h"

/// Brings the projects of an exported archive into the projects folder. Each arrives whole or not at all, and
/// shows no picture but its own and the program's: an archive may come from anybody.
class TProjectImport {
 public:
  enum TOutcome {
    Imported,  ///< also an archive without a project
    Declined,
    Damaged,
    NotOffered,
    NoRoom,
    Failed
  };
  struct TResult {
    TOutcome Outcome;
    QStringList Files = {};    ///< of the projects that have come, also before a failure
    QString ShortFolder = {};  ///< NoRoom: on the volume that is too small
    qint64 NeededBytes = 0;
  };

  explicit TProjectImport(const QString& projectsFolder);

  /// Asked with the title of the project that would be replaced; false ends the import.
  std::function<bool(const QString& description)> OnReplace;
  TArchiveProgress OnProgress;

  /// Never raises.
  TResult Import(const QString& archiveFile);

 private:
  TResult ImportArchive(TZipReader& archive);
  QStringList StagedIds() const;
  void Prepare(const QString& id) const;
  bool MayInstall(const QString& id) const;
  void Install(const QString& id) const;
  void MendPages(const QString& id) const;

  const QString FProjectsFolder, FStagingFolder;
  bool FIsArchiveSound = false;
  QStringList FInstalled;
};
