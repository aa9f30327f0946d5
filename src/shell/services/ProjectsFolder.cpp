/*
 * Checks the stored projects folder and falls back to the program's own one if it cannot be used.
 * CheckProjectsPath decides whether the user has to be told; TellUser then picks a page by the
 * kind of loss, fills in its placeholders and reports whether another folder is wanted. The old
 * path is noted and the new one stored before the settings module opens.
 */
#include "shell/services/ProjectsFolder.h"

#include "foundation/config/OwnProjectsFolder.h"
#include "foundation/config/Settings.h"
#include "foundation/core/ILogger.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlView.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ControlLayout.h"
#include "platform/forms/MainWindow.h"
#include "platform/system/Volumes.h"
#include "platform/text/Text.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/VolumeCaption.h"

#include <QCheckBox>

namespace {
constexpr char SettingsModule[] = "SETTINGS";
constexpr int NoteWidth = 520, WiderButton = 71;

/// A page of the portal that explains what has become of the folder.
struct TNote {
  // Path below "Html/" without its extension; TellUser appends the language as the extension.
  const char* File;
  int Height;
};
constexpr TNote FolderDeleted = {"PROJECTSPATHDELETED/ProjectsPathDeleted", 270};
constexpr TNote DiskRemoved = {"PROJECTSPATHDISKREMOVED/ProjectsPathDiskRemoved", 350};
constexpr TNote DefaultDeleted = {"PROJECTSPATHDEFAULTDELETED/ProjectsPathDefaultDeleted", 250};

TSettings& Settings() { return MainApp.GetContainer()->GetSettings(); }

// A network folder must also be able to tell its space; existing alone is not enough there.
bool IsUsable(const QString& folder) {
  return FolderExists(folder) &&
         (VolumeKind(folder) != TVolumeKind::Network || VolumeSpace(folder).has_value());
}

/// True when the whole program folder has another place or name, and the projects in it came along.
bool HasMovedWithProgram(const QString& folder) {
  // Take "C:/Shop/Projects/" after "C:/Shop" was renamed: the slash is cut so that the last name
  // is "Projects", "C:/Shop" no longer exists, and the own folder has entries, hence true. If
  // "C:/Shop" still exists, only the projects are gone and the answer is false.
  const QString projects = folder.chopped(folder.endsWith('/') ? 1 : 0);
  return FileNameOf(projects) == "Projects" && VolumeKind(folder) == TVolumeKind::Fixed &&
         !FolderExists(FolderOf(projects)) && !ListEntries(OwnProjectsFolder()).empty();
}

const TNote& NoteFor(const QString& folder) {
  // Tested first, so the own folder gets its page whatever kind of volume it is on.
  if (folder == OwnProjectsFolder()) return DefaultDeleted;
  return VolumeKind(folder) == TVolumeKind::Fixed ? FolderDeleted : DiskRemoved;
}

QString TextOf(const QString& file, const QString& folder) {
  QString text = DecodeText(ReadFile(file));
  const QString name = FileNameOf(folder.chopped(folder.endsWith('/') || folder.endsWith('\\') ? 1 : 0));
  for (const auto& [placeholder, value] :
       {std::pair("{FOLDERNAME}", name), std::pair("{PATH}", ProgramFolder()),
        std::pair("{DISK}", VolumeCaption(folder))})
    text.replace(placeholder, value.toHtmlEscaped());
  return text;
}

/// True when the user wants to choose another folder.
bool TellUser(const QString& folder) {
  const TNote& note = NoteFor(folder);
  const QString file = ResourcesFolder() + "Html/" + note.File + '.' + Settings().GetLanguageId();
  if (!FileExists(file)) {
    TDefaultLogger::GetInstance()->Warn("PortalTools.CheckProjectsPath", "file not exists:" + file);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Ihr Projektverzeichnis wurde nicht gefunden.\rNeue Projekte werden im Programmverzeichnis "
          "gespeichert."));
    // The box offers no choice, so the settings are not opened afterwards.
    return false;
  }
  const TCallScope scope;
  TfrmViewerHtmlMessage window(MainWindow());
  window.resize(NoteWidth, note.Height);
  window.chbDisable->hide();
  window.btnOk->show();
  ControlLayout::Arrange(window);
  // Read after Arrange, which may still move the buttons.
  const QRect corner = window.btnClose->geometry();
  window.btnClose->setText(_("Projektverzeichnis wählen"));
  // Only the left edge moves: a button at 400 with a width of 100 then starts at 329 and is 171
  // wide. The other button shifts by the same 71 to make room.
  window.btnClose->setGeometry(corner.adjusted(-WiderButton, 0, 0, 0));
  window.btnOk->move(window.btnOk->x() - WiderButton, corner.y());
  window.HTMLViewer->LoadText(TextOf(file, folder));
  // Only mrNo counts as the wish to choose; with other results the own folder simply stands.
  return window.ShowModal() == mrNo;
}
}  // namespace

void PortalTools::CheckProjectsPath() {
  const QString folder = Settings().GetProjectsPath();
  if (!folder.isEmpty() && IsUsable(folder)) return;
  // An empty path or a program folder that has moved as a whole leads to the own folder without a
  // message.
  const bool isAway = !folder.isEmpty() && !HasMovedWithProgram(folder);
  const bool wantsToChoose = isAway && TellUser(folder);
  // Saves the lost path before the next line replaces it; the own folder is not worth noting, as
  // it is the new path anyway.
  if (isAway && folder != OwnProjectsFolder()) Settings().SetAwayProjectsPath(folder);
  Settings().SetProjectsPath(OwnProjectsFolder());
  if (!CreateFolder(OwnProjectsFolder()))
    TDefaultLogger::GetInstance()->Warn("PortalTools.CheckProjectsPath",
                                        "ForceDirectories failed:" + OwnProjectsFolder());
  // Comes last, so the settings open with the replacement path already stored.
  if (wantsToChoose) MainApp.GetController()->ExecuteOnTop(SettingsModule);
}
