#pragma once

#include "foundation/core/BaseThread.h"
#include "foundation/core/Exceptions.h"

struct TProjectExportInfo {
  QString ProjectsDir, ProjectName, TargetFilename;
};

/// Every failure of the packing but a full disk, which is an EDiskFullError.
EXCEPTION_CLASS(EExportError, ESystemException);

/// Packs a project into one archive. The project is not touched, and an older archive of that name is
/// replaced only by a whole new one.
class TExportThread : public TBaseThread {
  LOGGED_CLASS(TExportThread)
 public:
  /// The percentage is told in the user-interface thread.
  TExportThread(const TProjectExportInfo& exportInfo, std::function<void(int percent)> onProgress);

 protected:
  void Run() override;

 private:
  void ExecuteExport() const;

  const TProjectExportInfo FExportInfo;
  const QString FProjectsDir, FPrjFilename;
  const std::function<void(int)> FOnProgress;
};
