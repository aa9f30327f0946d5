#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/system/StartLock.h"

#include <QStringList>

class TEurekaLogNotify;

/// The program from its first step to its last: one copy of it, on sound data files, with everything set up
/// that the modules need, and with nothing lost at the end.
class TProgram : public TLoggedObject {
  LOGGED_CLASS(TProgram)
 public:
  /// The program's own name comes first, as the system hands it over.
  explicit TProgram(const QStringList& commandLine);

  /// Gives the exit code.
  int Run();

 private:
  bool IsOnlyCopy();
  /// Gives what went wrong, for the log that is not open yet.
  QString UpdateResources() const;
  void StartLauncher(const QString& launcher);
  void RunApplication(TEurekaLogNotify& crashReports) const;
  void ReportFailure(const std::exception_ptr& failure) const;

  const QString FFileName;
  const QStringList FArguments;
  std::unique_ptr<TStartLock> FLock;
};
