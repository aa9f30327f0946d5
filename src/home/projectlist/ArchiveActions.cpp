/*
 * Leads the customer through exporting one saved project into an archive file and importing
 * projects from such a file. An export first checks the project, then the target, and only then
 * starts a thread that does the work while a local event loop waits for it. An import runs in the
 * calling thread and handles messages from its progress callback; afterwards the projects folder
 * is brought up to the current version and the outcome is told.
 */
#include "home/projectlist/ArchiveActions.h"

#include "editors/creative/questions/SaveDialog.h"
#include "home/projectlist/frmProjectImportError.h"
#include "home/savedprojects/ProjectExport.h"
#include "home/savedprojects/ProjectImport.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/LateFiles.h"
#include "shell/dialogs/MsgDlgHtm.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/dialogs/WriteAccess.h"
#include "shell/state/MainApp.h"
#include "shell/state/VolumeCaption.h"

#include <QEventLoop>
#include <QProgressBar>
#include <QPushButton>

namespace {
void Warn(const QString& message) { MainApp.GetUIServices()->ShowWarningMessage(message); }

bool AskToReplace(const QString& what, const QString& name) {
  return MainApp.GetUIServices()->GetUserConfirmation(
             what + '"' + name + "\"\r\n" + _("ist bereits vorhanden.") + "\r\n\r\n" +
             _("Möchten Sie die vorhandene Datei ersetzen?")) == ctYes;
}

void ShowPercent(int percent) { ShowWaitProgress(percent, 100); }

// Gives an empty string when nothing was chosen. The result of ShowModal is not looked at: a path
// without a file name stands for a cancelled dialog.
QString ChooseArchive(QWidget& owner, TfrmCreativeEditorSaveDialog::TDialogType type, const QString& caption,
                      const QString& button, const QString& proposal = {}) {
  TfrmCreativeEditorSaveDialog dialog(&owner, type);
  dialog.setWindowTitle(caption);
  dialog.btnSave->setText(button);
  if (!proposal.isEmpty()) dialog.SetFileName(proposal);
  dialog.ShowModal();
  return FileNameOf(dialog.FileName()).isEmpty() ? QString() : dialog.FileName();
}

/// Gives the warning of a failure.
QString RunExportThread(QWidget& owner, const TProjectExportInfo& info) {
  const TPleaseWait wait(&owner, true);
  const auto thread = std::make_shared<TExportThread>(info, ShowPercent);
  QString warning;
  QEventLoop running;
  // The handlers hold references to locals of this function and to info, so it must not return
  // before the thread has ended. The text they leave in warning is the result; it stays empty when
  // no error was reported.
  thread->SetOnError([&](const std::exception& error) {
    TDefaultLogger::GetInstance()->Error("TfrmProjects.OnExportError", ExceptionMessage(error), &error);
    // The full disk gets a text of its own, naming the volume of the target, because the customer
    // can do something about it. All other errors share one message, and the details go to the
    // log.
    warning = dynamic_cast<const EDiskFullError*>(&error)
                  ? Format(_("Ihr Projekt konnte nicht exportiert werden, \rda Ihre Festplatte %s voll ist."),
                           {QuotedVolumeCaption(FolderOf(info.TargetFilename))})
                  : _("Beim Exportieren Ihres Projekts ist ein\runbekannter Fehler aufgetreten.");
  });
  thread->SetOnTerminate([&] { running.quit(); });
  thread->Start();
  running.exec();
  // The loop also ends with the program.
  thread->WaitFor();
  // The handler refers to the event loop, which dies with this function, while the shared thread
  // object may be held elsewhere for longer.
  thread->SetOnTerminate({});
  TDefaultLogger::GetInstance()->Info("TfrmProjects.OnExportTerminate", "Export-thread finished working");
  return warning;
}

void TellOfTooLittleRoom(QWidget& owner, const TProjectImport::TResult& result) {
  constexpr qint64 megabyte = 1 << 20;
  TfrmMsgDlgHtm dialog(&owner);
  // The message is HTML, hence the escaped volume caption. The needed room is rounded up to whole
  // megabytes, so that the figure is never too small: 1 byte gives 1 MB, 1048577 bytes give 2 MB.
  dialog.Initialize(
      "Warning",
      Format(_("<p><font face=\"Arial\"><font size=\"10\"><b>Zu wenig Speicherplatz</b><br>Der Speicherplatz "
               "auf dem "
               "Laufwerk %s reicht nicht aus, um das Projekt zu importieren. Bitte erzeugen Sie zunächst "
               "&lt;mindestens %d MB&gt; freien Speicherplatz auf dem Datenträger. Versuchen Sie den Import "
               "dann "
               "erneut.</font></p><br><p><font face=\"Arial\"><font size=\"10\"><b>Unser Tipp:</b><br>Unter "
               "\"Einstellungen &gt; Projektverzeichnis\" können Sie den Speicherort Ihrer Projekte ändern, "
               "z. B. auf "
               "eine Festplatte mit mehr Speicherkapazität.</font></p><br><p><font face=\"Arial\"><font "
               "size=\"10\">Bei "
               "weiteren Fragen wenden Sie sich gerne an unserem Kundendienst.</font></p>"),
             {QuotedVolumeCaption(result.ShortFolder).toHtmlEscaped(),
              (result.NeededBytes + megabyte - 1) / megabyte}));
  dialog.Buttons.btnOK->setText(_("OK"));
  dialog.ShowModal();
}

TProjectImport::TResult RunImport(QWidget& owner, const QString& projectsFolder, const QString& archive) {
  // Optional, so that the waiting window can be taken down and put up again in the middle of the
  // import.
  std::optional<TPleaseWait> wait(std::in_place, &owner, true);
  TProjectImport importer(projectsFolder);
  // The import runs in this thread, so without handling messages here the progress would not be
  // painted until the end.
  importer.OnProgress = [](double percent) {
    ShowPercent(qRound(percent));
    ProcessMessages();
    return true;
  };
  importer.OnReplace = [&](const QString& description) {
    // The waiting window has to go before the question is asked and returns once it is answered,
    // whatever the answer.
    wait.reset();
    const bool replaces = AskToReplace(_("Projekt "), description);
    wait.emplace(&owner);
    return replaces;
  };
  const TProjectImport::TResult result = importer.Import(archive);
  wait.reset();
  // Also after a refusal: the projects before it have arrived.
  TUpgradeWindows windows(&owner);
  PortalTools::UpdateProjectsToCurrentVersion(projectsFolder, windows);
  return result;
}
}  // namespace

void ArchiveActions::Export(QWidget& owner, const TSavedProject& project) {
  if (!CheckPagesFound(project.File)) return;
  // Seen a year later, every photo with some content counts as whole: to read the new ones takes seconds.
  if (HasLateFiles(project.File, QDateTime::currentDateTime().addYears(1)) &&
      MainApp.GetUIServices()->GetUserConfirmation(
          _("Fotos dieses Projekts wurden nicht gefunden.\rMöchten Sie es ohne diese Fotos exportieren?")) !=
          ctYes)
    return;
  // The proposed name carries the date and the time down to the second, so that exports made one
  // after the other do not propose the same file.
  QString target =
      ChooseArchive(owner, TfrmCreativeEditorSaveDialog::dtSave, _("Projekt exportieren"), _("Exportieren"),
                    "EXPORT_" + FormatDateTime("yyyymmdd_hhnnss", Now()) + ".EXP");
  if (target.isEmpty()) return;
  // Case does not matter: "a.exp" stays as it is, while "a.zip" becomes "a.zip.EXP". This must
  // come before the checks below, as they have to see the name that is really written.
  if (!SameText(ExtensionOf(target), u".EXP")) target += ".EXP";
  // A disc that can only be read has no room either.
  if (!CheckWriteAccess(FolderOf(target))) return;
  // Where the volume tells no figures the export goes ahead; a disk that fills up is then reported
  // through the thread's error handler.
  if (const auto space = VolumeSpace(FolderOf(target)); space && space->Available < project.Size)
    return Warn(Format(_("Ihr Projekt kann nicht exportiert werden,\rda auf Ihrer Festplatte %s zu wenig "
                         "Speicherplatz\rverfügbar ist."),
                       {QuotedVolumeCaption(FolderOf(target))}));
  // Asked last, when no other check can stop the export any more, so that nobody agrees to a
  // replacement that then does not happen.
  if (FileExists(target) && !AskToReplace(_("Die Datei "), target)) return;
  TDefaultLogger::GetInstance()->Info(
      "TfrmProjects.btnExportClick",
      "ZipFileName:" + target + "|ZipPart1:" + project.Id() + "/*.*|ZipPart2:" + FileNameOf(project.File));
  const QString warning = RunExportThread(owner, {FolderOf(project.File), project.Id(), target});
  if (!warning.isEmpty()) Warn(warning);
}

std::optional<QStringList> ArchiveActions::Import(QWidget& owner, const QString& projectsFolder) {
  const QString archive =
      ChooseArchive(owner, TfrmCreativeEditorSaveDialog::dtLoad, _("Projekt importieren"), _("Importieren"));
  // Covers the cancelled dialog, whose name is empty, as well as a name typed for a file that is
  // not there. The caller can tell this from an import that brought nothing, which gives an empty
  // list.
  if (!FileExists(archive)) return std::nullopt;
  const TProjectImport::TResult result = RunImport(owner, projectsFolder, archive);
  switch (result.Outcome) {
    case TProjectImport::Damaged:
      Warn(_("Die Datei ist kein exportiertes Projekt oder ist beschädigt."));
      break;
    case TProjectImport::Failed:
      Warn(_("Das Projekt konnte nicht importiert werden."));
      break;
    case TProjectImport::NotOffered:
      TfrmProjectImportError(&owner).ShowModal();
      break;
    case TProjectImport::NoRoom:
      TellOfTooLittleRoom(owner, result);
      break;
    // Neither needs a message: the import went well, or the customer turned it down in answer to
    // the question about replacing.
    case TProjectImport::Imported:
    case TProjectImport::Declined:
      break;
  }
  // Returned for every outcome, as projects may have arrived before a later one failed or was
  // refused.
  return result.Files;
}
