#include "app/start/Program.h"

#include "app/start/ProgramModules.h"
#include "app/start/Session.h"
#include "catalogue/reference/ResourcesUpdater.h"
#include "foundation/archives/ZipForgeCompression.h"
#include "foundation/config/CheckTools.h"
#include "foundation/config/OwnProjectsFolder.h"
#include "foundation/config/Settings.h"
#include "foundation/core/EarlyLogger.h"
#include "foundation/tools/OsTools.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/files/TwoFiles.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/reports/EurekaLogNotify.h"
#include "shell/reports/ProjectsDiagnosticData.h"
#include "shell/services/SendBugReport.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QIcon>
#include <QLibraryInfo>
#include <QMessageBox>
#include <QTranslator>

namespace {

/// The updater starts the program with this word; without it the program starts the launcher, which leads to
/// the updater.
constexpr char StartArgument[] = "start";

/// "VelmoraApp" is started by "Velmora".
QString LauncherFile(const QString& fileName) {
  return ProgramFolder() + ChangeExtension(fileName, {}).chopped(3) + ExtensionOf(fileName);
}

/// A link to the program itself is no launcher: it would start the program for ever.
bool HasLauncher(const QString& fileName) {
  const QString launcher = LauncherFile(fileName);
  return FileExists(launcher) && AreTwoFiles(ResolvePath(launcher), ResolvePath(ProgramFolder() + fileName));
}

void PackProjects(const QString& archiveFilename) {
  // After a start that has failed there are no settings.
  const QString projects =
      MainApp.HasContainer() ? MainApp.GetContainer()->GetSettings().GetProjectsPath() : OwnProjectsFolder();
  TProjectsDiagnosticData(std::make_shared<TZipForgeCompressionFactory>(), ProgramFolder(), projects)
      .CreateArchive(archiveFilename);
}

std::pair<QString, QString> InnermostNameAndMessage(const std::exception& error) {
  if (const std::exception_ptr inner = InnerExceptionOf(error)) {
    try {
      std::rethrow_exception(inner);
    } catch (const std::exception& reason) {
      return InnermostNameAndMessage(reason);
    } catch (...) {
      return {"unknown", ExceptionText(inner)};
    }
  }
  return {ExceptionClassName(error), ExceptionMessage(error)};
}

/// False on a full disk, and in a folder that belongs to somebody else.
bool CanWriteInto(const QString& folder) {
  const QString probe = folder + "write.tmp";
  try {
    WriteFileSafely(probe, QByteArray(1 << 16, ' '));
    return RemoveFile(probe);
  } catch (const std::exception&) {
    return false;
  }
}

/// The dialogs for printing and for files speak the shop's language, whatever the system's is.
void TranslateStandardDialogs(const QString& language) {
  auto* translator = new QTranslator(qApp);
  if (translator->load("qtbase_" + language, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
    QCoreApplication::installTranslator(translator);
  else
    TDefaultLogger::GetInstance()->Info("PROGRAMSTART",
                                        Format("There are no standard dialogs in \"%s\"", {language}));
}

}  // namespace

TProgram::TProgram(const QStringList& commandLine)
    : FFileName(FileNameOf(commandLine.value(0))), FArguments(commandLine.mid(1)) {}

int TProgram::Run() {
  TDefaultLogger::SetInstance(std::make_shared<TEarlyLogger>());
  if (!IsOnlyCopy()) return 0;
  RestoreDamagedXmlFiles();
  const QString updateError = UpdateResources();

  TEurekaLogNotify crashReports(ProgramFolder(), PackProjects);
  int result = 0;
  try {
    TSession session;
    session.Begin();
    const bool wantsLauncher = FArguments.value(0) != StartArgument;
    if (wantsLauncher && HasLauncher(FFileName)) {
      StartLauncher(LauncherFile(FFileName));
    } else {
      // A start must never end in nothing.
      if (wantsLauncher)
        GetLogger()->Warn("PROGRAMSTART", "There is no launcher. The program goes on itself");
      if (!updateError.isEmpty()) GetLogger()->Error("ProjectFile", updateError);
      RunApplication(crashReports);
    }
  } catch (const EAbortShow& error) {
    // The user has been told why.
    LogExceptAction("Run", error, eaRemoved);
    result = 1;
  } catch (...) {
    ReportFailure(std::current_exception());
    result = 1;
  }
  GetLogger()->Info("PROGRAMCLOSE", "Program ended");
  return result;
}

void TProgram::ReportFailure(const std::exception_ptr& failure) const {
  if (CanWriteInto(ProgramFolder())) {
    ReportException(failure);
    ProcessMessages();
    return;
  }
  // No report would mend this, but the user can.
  GetLogger()->Error("PROGRAMSTART", ExceptionText(failure));
  QMessageBox::critical(
      nullptr, QApplication::applicationName(),
      Format(
          "%s kann nicht arbeiten, weil sich in seinen Ordner nichts schreiben lässt:\n%s\n\n"
          "Bitte schaffen Sie Platz auf dem Datenträger, oder legen Sie den Ordner dorthin, wo Sie schreiben "
          "dürfen.",
          {QApplication::applicationName(), ProgramFolder()}));
}

bool TProgram::IsOnlyCopy() {
  try {
    FLock = std::make_unique<TStartLock>(FFileName);
    return FLock->IsHeld();
  } catch (const std::exception& error) {
    // A system that keeps no locks is no reason not to start.
    LogExceptAction("IsOnlyCopy", error, eaRemoved, {}, llWarn);
    return true;
  }
}

QString TProgram::UpdateResources() const {
  try {
    TResourcesUpdater(ProgramFolder()).Execute();
    return {};
  } catch (const std::exception& error) {
    const auto [name, message] = InnermostNameAndMessage(error);
    QMessageBox::warning(nullptr, QApplication::applicationName(),
                         Format("Fehlercode (%s): %s", {name, message}));
    return Format("Update resources failed (%s): %s", {name, message});
  }
}

void TProgram::StartLauncher(const QString& launcher) {
  // The launcher ends at once while this copy holds the lock.
  FLock.reset();
  const quint32 result = TOsTools(TContext<IPlatformTools>::GetInstance()).ShellOpen(launcher);
  const QString reason = FArguments.isEmpty()
                             ? QString("Program started without parameter.")
                             : Format("Program started with wrong parameter \"%s\".", {FArguments[0]});
  GetLogger()->Info("PROGRAMCLOSE",
                    reason + Format(" Launcher started. ShellOpen-result: %d", {qint64{result}}));
}

void TProgram::RunApplication(TEurekaLogNotify& crashReports) const {
  Variables::SetSettings();
  const QString markers = ResourcesFolder() + "KeyAccount/";
  Variables::Prg = {FileExists(markers + "MAIN00000.png"), FileExists(markers + "NOUPGRADE.png")};
  TSettings& settings = MainApp.GetContainer()->GetSettings();
  if (Variables::Prg.IsTestInstallation) settings.SetTitle(Format("%s (TESTVERSION)", {settings.GetTitle()}));
  QApplication::setApplicationDisplayName(settings.GetTitle());
  TranslateStandardDialogs(settings.GetLanguageId());
  const QString icon = ProgramFolder() + ChangeExtension(FFileName, ".ico");
  if (FileExists(icon)) QApplication::setWindowIcon(QIcon(ResolvePath(icon)));
  CreateFolder(ProgramFolder() + "Temp");
  CreateFolder(ProgramFolder() + "Screenshots");

  TMvpRegistry modules;
  RegisterProgramModules(modules);
  IApplicationController& controller = *MainApp.GetController();
  for (int index = 0; index < modules.GetCount(); ++index) controller.AddModule(*modules.GetItems(index));
  crashReports.SetDialog(AskForBugReport);
  crashReports.SetWarning([](const QString& text) { MainApp.GetUIServices()->ShowWarningMessage(text); });
  controller.GetMainModule()->Show(nullptr, {});
  // Not posted before: what the main window waits for as it opens would let the question through.
  PostTo(crashReports, [&] { crashReports.OfferCrashReport(); });
  controller.Run(qApp);
}
