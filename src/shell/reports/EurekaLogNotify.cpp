/*
 * Turns an uncaught exception or a crash file into a log entry and at most one window at a time.
 * ExceptionNotify sorts the failure: a lack of memory or disk space ends in a hint, other failures
 * go on to ShowReport and, if the user agrees, to SendReport. Windows pass through Show, which
 * posts them to run later. FIsShowing, FLastFailure and FSinceLast together hold back repeats.
 * OfferCrashReport joins the same path with what an earlier run has left behind.
 */
#include "shell/reports/EurekaLogNotify.h"

#include "foundation/core/DiskFull.h"
#include "foundation/core/Exceptions.h"
#include "foundation/net/DiagnosticMail.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/forms/MainWindow.h"
#include "platform/system/CrashTrace.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/xml/Xml.h"
#include "shell/reports/frmSendReport.h"
#include "shell/state/Translation.h"

#include <QFileInfo>
#include <QMessageBox>

namespace {
/// A window that fails to paint fails again as soon as the dialog uncovers it; nobody clicks that fast.
constexpr int SameFailureMs = 1000;

constexpr char OutOfMemoryHint[] =
    "Für diesen Vorgang steht zu wenig Arbeitsspeicher zur Verfügung.\n\r\n\r"
    "Versuchen Sie zunächst folgende Schritte zur Lösung des Problems:\n\r"
    "1. Speichern Sie das Projekt.\n\r2. Schließen Sie die Bestellsoftware.\n\r"
    "3. Öffnen Sie die Bestellsoftware erneut.\n\r\n\r"
    "Sollte der Fehler wiederholt auftreten, schließen Sie alle Programme\n\rund starten Sie Ihren Computer "
    "neu.\n\r\n\r"
    "Unser Kundendienst steht Ihnen für Rückfragen gerne zur Verfügung.";

constexpr char DiskFullHint[] =
    "Auf dem Datenträger ist kein Platz mehr.\rBitte schaffen Sie Platz und versuchen Sie es noch einmal.";

// Translates the text itself and blocks in exec() until the box is closed. ToDisplayLines takes
// care of the mixed "\n\r" and "\r" breaks in the hints above.
void ShowHint(const QString& text) {
  QMessageBox(QMessageBox::Warning, QCoreApplication::applicationName(), ToDisplayLines(_(text)),
              QMessageBox::Ok, MainWindow())
      .exec();
}

/// What customers can mend themselves is none of the makers' business.
enum class TShortage { None, Memory, Room };

// An exception_ptr does not reveal its type, so the exception is thrown again and sorted by the
// handlers. It must not be null. std::bad_alloc derives from std::exception and therefore has to
// be caught first; the last handler takes what is no std::exception at all.
TShortage ShortageBehind(const std::exception_ptr& exception) {
  try {
    std::rethrow_exception(exception);
  } catch (const std::bad_alloc&) {
    return TShortage::Memory;
  } catch (const std::exception& error) {
    return IsDiskFull(error) ? TShortage::Room : TShortage::None;
  } catch (...) {
    return TShortage::None;
  }
}

// The user's words are stored in the report even on refusal; only mrOk counts as consent.
bool ShowPlainWindow(TBugReport& report) {
  TfrmSendReport form;
  form.SetExceptionText(report.Lines);
  const bool isAgreed = form.ShowModal() == mrOk;
  report.ReproduceText = form.GetReproduceText();
  return isAgreed;
}

}  // namespace

TEurekaLogNotify::TEurekaLogNotify(const QString& prgDir,
                                   TEurekaLogBugReportAttachments::TProjectsPacker packProjects)
    : FPrgDir(prgDir),
      FCrashFile(prgDir + "Log/Crash.txt"),
      FAttachments(prgDir, std::move(packProjects)),
      FOldHook(SetExceptionHook([this](const std::exception_ptr& exception) { ExceptionNotify(exception); })),
      FDialog(ShowPlainWindow),
      FWarning(ShowHint) {
  // The folder has to exist first, because the crash trace goes to a file inside it.
  CreateFolder(prgDir + "Log");
  LeaveCrashTrace(FCrashFile);
}

// Puts back what SetExceptionHook returned at construction; the hook installed there captures this
// object and must not outlive it.
TEurekaLogNotify::~TEurekaLogNotify() { SetExceptionHook(FOldHook); }

void TEurekaLogNotify::ExceptionNotify(const std::exception_ptr& exception) {
  const TBugReport report = TBugReport::From(exception);
  // Lines must not be empty here, as last() needs an entry.
  const QString message = report.Lines.last();
  GetLogger()->Error("Unhandled Exception (" + report.ExceptionClass + "): " + message,
                     message + '\r' + report.StackTrace);
  // FSinceLast starts when a window closes, not when a failure occurs. The same message 300 ms
  // after closing is logged but not shown; after 1500 ms it is shown again. Before the first
  // window has closed the timer is invalid and nothing counts as a repeat.
  const bool isSame = message == FLastFailure && FSinceLast.isValid() && FSinceLast.elapsed() < SameFailureMs;
  FLastFailure = message;
  if (isSame) return;
  const TShortage shortage = ShortageBehind(exception);
  // The memory hint calls ShowHint directly, so SetWarning has no effect on it; only the disk hint
  // goes through FWarning. The report is captured by value, since the window opens after this
  // method has returned.
  if (shortage == TShortage::Memory)
    Show([] { ShowHint(OutOfMemoryHint); });
  else if (shortage == TShortage::Room)
    Show([this] { FWarning(_(DiskFullHint)); });
  else
    Show([this, report] { ShowReport(report); });
}

/// One window at a time, and never from inside the event that has failed.
void TEurekaLogNotify::Show(const std::function<void()>& window) {
  // A window asked for while another is open or still waiting is dropped, not queued. The flag is
  // set before posting, so that a second failure before the posted call runs is caught as well.
  if (FIsShowing) return;
  FIsShowing = true;
  PostTo(*this, [this, window] {
    try {
      window();
    } catch (const std::exception& error) {
      // Without this handler a failing window would leave FIsShowing set, and each later call of
      // Show would return at once.
      LogExceptAction("Show", error, eaRemoved, {}, llError);
    }
    FIsShowing = false;
    FSinceLast.start();
  });
}

// Takes its own copy, because the dialog writes the user's words into it while the report captured
// by the calling lambda is const. If the dialog set by SetDialog throws, the plain window asks
// instead.
void TEurekaLogNotify::ShowReport(TBugReport report) {
  bool isAgreed = false;
  try {
    isAgreed = FDialog(report);
  } catch (const std::exception& error) {
    LogExceptAction("ShowReport", error, eaRemoved, {}, llError);
    isAgreed = ShowPlainWindow(report);
  }
  if (isAgreed) SendReport(report);
}

void TEurekaLogNotify::SendReport(const TBugReport& report) {
  try {
    // Lives to the end of the try block and is thus gone before the failure hint opens.
    const TWaitCursor cursor;
    const std::optional<TDiagnosticMail> mail = TDiagnosticMail::Read(FPrgDir + "Resources/Connections.xml");
    if (!mail)
      Raise(EInvalidConfiguration("Node <diagnosticdata> does not exist in Connections.xml",
                                  TSource("diagnosticdata")));
    const QString version = ReadVersion();
    mail->Send("Fehlerbericht " + version, report.ToText(version), FAttachments.Collect(),
               [](const TNetProgress&) {
                 ProcessMessagesWithoutInput();
                 return true;
               });
    FAttachments.ClearTempDir();
    // Success leaves here; the hint below is reached only after a caught exception.
    return;
  } catch (const std::exception& error) {
    LogExceptAction("SendReport", error, eaRemoved, {}, llWarn);
  }
  ShowHint("Der Fehlerbericht konnte nicht übertragen werden.");
}

// The first matching node decides, even if it has no id. A file without such a node, or one that
// cannot be read, also gives "unknown version", so a report can still go out.
QString TEurekaLogNotify::ReadVersion() const {
  const QString file = FPrgDir + "Resources/Versions.xml";
  try {
    const auto document = TXmlDocument::FromFile(file);
    for (const TXmlNode node : document->Root())
      if (node.HasName("version") && node.AttributeIs("type", "APPLICATION"))
        return node.AttributeOr("id", "unknown version");
  } catch (const std::exception& error) {
    GetLogger()->Warn(
        QualifiedName("ReadVersion", this),
        Format("Error %s with message \"%s\" while loading file \"%s\". Default information will be used",
               {ExceptionClassName(error), ExceptionMessage(error), file}));
  }
  return "unknown version";
}

void TEurekaLogNotify::OfferCrashReport() {
  if (!FileExists(FCrashFile)) return;
  const TDateTime time = ToDateTime(QFileInfo(FCrashFile).lastModified());
  const QString trace = DecodeText(ReadFile(FCrashFile));
  // Time and text are read before the file goes, and the file goes before the window opens, so one
  // crash is not offered twice. Should Show drop the window, the trace is still in the log.
  RemoveFile(FCrashFile);
  GetLogger()->Error("Crash of " + FormatDateTime("yyyy-mm-dd hh:nn:ss", time), trace);
  Show([this, report = TBugReport::FromCrash(trace, time)] { ShowReport(report); });
}
