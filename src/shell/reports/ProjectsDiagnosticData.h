#pragma once

#include "foundation/archives/IFileCompression.h"
#include "foundation/core/LoggedObject.h"
#include "platform/text/DateTime.h"

#include <vector>

/// Picks the customer's latest projects, so that the customer service can open them. What is missing among
/// their files is logged and left out.
class TProjectsDiagnosticData : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectsDiagnosticData)
 public:
  TProjectsDiagnosticData(std::shared_ptr<IFileCompressionFactory> fileCompressionFactory,
                          const QString& programDir, const QString& projectsDir);

  void CopyFilesToTempDir(const QString& tempDir) const;
  /// Raises ECompressionError. No copy of a project is left behind, whatever happens.
  void CreateArchive(const QString& archiveFilename) const;

 private:
  /// The latest first.
  QStringList FindFiles(const QString& mask) const;
  /// The page document's project, also when it has been found damaged.
  QString ProjectFileOf(const QString& datFile) const;
  bool MakeFolder(const QString& folder) const;

  const std::shared_ptr<IFileCompressionFactory> FFileCompressionFactory;
  const QString FProgramDir, FProjectsDir;
};
