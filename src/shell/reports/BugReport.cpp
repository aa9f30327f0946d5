/*
 * Turns a failure into a report and the report into the text of a mail. From rethrows the
 * exception to find its kind, and FromCrash fills the same fields from a saved trace. ToText adds
 * the state of the computer at the time it is called, not at the time of the failure.
 */
#include "shell/reports/BugReport.h"

#include "platform/files/Paths.h"
#include "platform/system/SystemInfo.h"
#include "platform/system/Volumes.h"
#include "platform/text/Format.h"
#include "shell/state/ErrorHandler.h"
#include "shell/state/Translation.h"

namespace {
// The integer divisions by this round down: 1,572,864 bytes give 1 MB.
constexpr qint64 Megabyte = 1024 * 1024;

QStringList UserLines(const TUserError& error) {
  return {Format(_("Fehlercode: %d"), {qint64{error.ID}}), error.MSG};
}
}  // namespace

TBugReport TBugReport::From(const std::exception_ptr& exception) {
  TBugReport report;
  report.Time = Now();
  // The pointer must not be null, as rethrow_exception requires. The first matching handler wins,
  // so they go from the special to the general.
  try {
    std::rethrow_exception(exception);
  } catch (const EUserException& error) {
    report.Lines = UserLines({error.Usercode(), error.Message()});
    report.ExceptionClass = error.ClassName();
    report.Details = ExceptionsAsText(error);
    report.StackTrace = error.StackTrace();
  } catch (const std::exception& error) {
    report.Lines = QStringList(ExceptionMessage(error));
    report.ExceptionClass = ExceptionClassName(error);
    report.Details = ExceptionsAsText(error);
    report.StackTrace = GetExceptionStackTrace(error);
  } catch (...) {
    report.Lines = UserLines(UserError(6));
    // Nothing can be read from such an object, so the details and the trace stay empty.
    report.ExceptionClass = "unknown";
  }
  return report;
}

TBugReport TBugReport::FromCrash(const QString& trace, TDateTime time) {
  return {"Crash", {_("Die Anwendung wurde beim letzten Mal unerwartet beendet.")}, "", trace, "", time};
}

QString TBugReport::ToText(const QString& version) const {
  const TMemoryInfo memory = PhysicalMemory();
  const qint64 space = VolumeSpace(ProgramFolder()).value_or(TVolumeSpace()).Available;
  return Format(
             "Time: %s\r\nVersion: %s\r\nSystem: %s (%s)\r\nMemory: %d of %d MB\r\nDisk space: %d MB\r\n\r\n",
             {FormatDateTime("yyyy-mm-dd hh:nn:ss", Time), version, SystemName(), UserLanguage(),
              memory.Available / Megabyte, memory.Total / Megabyte, space / Megabyte}) +
         Format("What the user did:\r\n%s\r\n\r\nWhat the user saw:\r\n%s\r\n\r\n%s\r\nCalls:\r\n%s\r\n",
                {ReproduceText, Lines.join("\r\n"), Details, StackTrace});
}
