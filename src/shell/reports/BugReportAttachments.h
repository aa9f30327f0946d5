#pragma once

#include "foundation/core/LoggedObject.h"

#include <QStringList>

#include <functional>
#include <vector>

/// Gathers the files that go with an error report; those that it makes lie below "Log/Tmp" of the program
/// folder. What cannot be had is logged and left out.
class TEurekaLogBugReportAttachments : public TLoggedInterfacedObject {
  LOGGED_CLASS(TEurekaLogBugReportAttachments)
 public:
  /// Packs the customer's latest projects into the archive of that name.
  using TProjectsPacker = std::function<void(const QString& archiveFilename)>;

  TEurekaLogBugReportAttachments(const QString& prgDir, TProjectsPacker packProjects);

  QStringList Collect() const;
  /// After the report was sent. The archive of the projects stays.
  void ClearTempDir() const;

 private:
  QStringList CreateDirListFile() const;
  QStringList CreateLogfilesArchive() const;
  QStringList GetResourcesFilenames() const;
  QStringList CreateProjectFilesArchive() const;

  struct TLogging {
    QString Folder, Archive;
  };
  std::vector<TLogging> ReadLoggings() const;

  const QString FPrgDir, FTempDir;
  const TProjectsPacker FPackProjects;
};
