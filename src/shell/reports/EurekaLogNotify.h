#pragma once

#include "platform/application/Application.h"
#include "shell/reports/BugReport.h"
#include "shell/reports/BugReportAttachments.h"

#include <QElapsedTimer>
#include <QObject>

/// What happens to an exception that no handler has caught: it is logged, shown to the user once the event in
/// which it arose has ended, and sent to the makers if the user agrees. Also offers to send what a crash has
/// left.
///
/// Lives from the first lines of the program to its last; while it lives, it is the application object's
/// hook.
class TEurekaLogNotify : public QObject, public TLoggedObject {
  LOGGED_CLASS(TEurekaLogNotify)
 public:
  /// Shows the report and takes in what the user says to it; true when it may be sent.
  using TDialog = std::function<bool(TBugReport& report)>;

  TEurekaLogNotify(const QString& prgDir, TEurekaLogBugReportAttachments::TProjectsPacker packProjects);
  ~TEurekaLogNotify() override;

  /// In place of the plain window, once there are modules and a skin.
  void SetDialog(TDialog dialog) { FDialog = std::move(dialog); }
  /// In place of the plain box that tells of a full disk, likewise.
  void SetWarning(std::function<void(const QString&)> warning) { FWarning = std::move(warning); }
  /// Called after the main window has appeared.
  void OfferCrashReport();

 private:
  void ExceptionNotify(const std::exception_ptr& exception);
  void Show(const std::function<void()>& window);
  void ShowReport(TBugReport report);
  void SendReport(const TBugReport& report);
  QString ReadVersion() const;

  const QString FPrgDir, FCrashFile;
  const TEurekaLogBugReportAttachments FAttachments;
  const TApplication::TExceptionHook FOldHook;
  TDialog FDialog;
  std::function<void(const QString&)> FWarning;
  bool FIsShowing = false;
  QString FLastFailure;
  QElapsedTimer FSinceLast;
};
