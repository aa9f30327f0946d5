/*
 * Checks the projects in the user's folder, has damaged ones repaired and remembers the sound
 * ones. Each project file leads to its document, which is skipped if its mark stands in the list
 * of the last run and is otherwise given to the repairer. Documents that pass enter a new list,
 * which is saved after the loop. A wait window appears only when the work takes long.
 */
#include "shell/mainwindow/DamagedProjects.h"

#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/ProjectPaths.h"
#include "shell/dialogs/PleaseWait.h"

#include <QElapsedTimer>
#include <QLabel>
#include <QSet>

namespace {
/// Below this a wait window would only flicker.
constexpr int PatienceMs = 300;

/// The documents that have passed, each with the sizes and times that it and its project file had. Losing the
/// list costs a moment.
class TSoundDocuments {
 public:
  // FKnown holds the marks of the last run and FSound collects those of this one. Without the file
  // FKnown stays empty and every document is examined.
  TSoundDocuments() : FFile(ProgramFolder() + "Temp/SoundProjects.txt") {
    if (!FileExists(FFile)) return;
    for (const QByteArray& line : ReadFile(FFile).split('\n')) FKnown += line;
  }
  bool Contains(const QString& document) const { return FKnown.contains(Mark(document)); }
  // The mark is taken after the check, so it describes the files as the check has left them.
  void Add(const QString& document) { FSound += Mark(document); }
  void Save() const {
    // Only the marks of this run are written, so documents that were deleted or changed drop out
    // of the list. If both sets are equal, the file is left alone.
    if (FSound == FKnown) return;
    try {
      WriteFileSafely(FFile, QByteArrayList(FSound.begin(), FSound.end()).join('\n'));
    } catch (const std::exception& error) {
      TDefaultLogger::GetInstance()->Warn("frmMain.TryLoadAndRepairDamagedDtpProjects",
                                          "file not saved:" + FFile + ' ' + ExceptionMessage(error));
    }
  }

 private:
  // A mark is one line: size and time of the document, size and time of the project file, then the
  // path. If either file changes in size or time, the mark no longer matches and the document is
  // examined again. The 17 digits are enough to tell any two different times of type double apart.
  static QByteArray Mark(const QString& document) {
    QByteArray mark;
    for (const QString& file : {document, ProjectPaths::ProjectFileOf(document)})
      mark += QByteArray::number(FileSize(file)) + ' ' + QByteArray::number(FileTime(file), 'g', 17) + ' ';
    return mark + document.toUtf8();
  }

  const QString FFile;
  QSet<QByteArray> FKnown, FSound;
};

bool IsSound(TDtpProjectRepairer& repairer, const QString& document) {
  try {
    const TProjectRepairState state = repairer.Repair(document);
    // Even with prsOk a document counts as sound only if FoundSound says so; otherwise it is not
    // listed and comes up again next time. Other states are recorded in the project file.
    if (state == prsOk) return repairer.FoundSound();
    TProjectXmlHelper().SetRepairState(ProjectPaths::ProjectFileOf(document), state);
  } catch (const std::exception& error) {
    // The others still want to be looked at.
    TDefaultLogger::GetInstance()->Error("frmMain.TryLoadAndRepairDamagedDtpProjects", document, &error);
  }
  return false;
}
}  // namespace

void TryLoadAndRepairDamagedDtpProjects(QWidget& window) {
  const QString folder = MainApp.GetContainer()->GetSettings().GetProjectsPath();
  TDtpProjectRepairer repairer([](const QString& actionName, const TActionParam& paramData) {
    MainApp.GetController()->ExecuteOnTop(actionName, paramData);
  });
  TSoundDocuments sound;
  // Stays empty for quick runs. Once filled, it lasts until the function is left, also by an
  // exception.
  std::optional<TPleaseWait> wait;
  QElapsedTimer time;
  time.start();
  for (const QString& project : ListFiles(folder, "*.prj")) {
    const QString document = ProjectPaths::DatFileOf(folder + project);
    // A project file without its document is passed over and not entered in the list.
    if (!FileExists(document)) continue;
    if (sound.Contains(document) || IsSound(repairer, document)) sound.Add(document);
    // The time is looked at after each document, so the window can appear only between two of
    // them, and is created once.
    if (!wait && time.hasExpired(PatienceMs)) {
      wait.emplace(&window);
      frmPleaseWait->lblCaption->setText(_("Projekte werden aktualisiert..."));
    }
    if (wait) ProcessMessagesWithoutInput();
  }
  sound.Save();
}
