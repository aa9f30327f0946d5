#include "home/settings/FolderPages.h"

#include "foundation/config/Settings.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ControlLayout.h"
#include "platform/text/Text.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/VolumeCaption.h"

#include <QApplication>
#include <QCheckBox>
#include <QPushButton>

namespace FolderPages {
namespace {
using TPlaceholders = std::initializer_list<std::pair<const char*, QString>>;

/// False without the page.
bool LoadPage(TfrmViewerHtmlMessage& window, const QString& page, QSize size, TPlaceholders values = {}) {
  const QString file =
      ResourcesFolder() + "Html/" + page + '.' + MainApp.GetContainer()->GetSettings().GetLanguageId();
  if (!FileExists(file)) return false;
  QString text = DecodeText(ReadFile(file));
  for (const auto& [placeholder, value] : values) text.replace(placeholder, value.toHtmlEscaped());
  window.HTMLViewer->LoadText(text);
  window.resize(size);
  ControlLayout::Arrange(window);  // now, or the anchors would move the controls from their new places
  return true;
}

/// Puts the button before `right`, as wide as its caption needs; gives where the next one ends.
int PlaceButton(QPushButton& button, const QString& caption, int right) {
  button.setText(caption);
  button.show();
  const int width = std::max(button.width(), button.sizeHint().width() + 12);
  button.setGeometry(right - width, button.y(), width, button.height());
  return right - width - 10;
}

void ShowNote(const QString& page, QSize size, const QString& closeCaption, TPlaceholders values = {}) {
  TfrmViewerHtmlMessage window(QApplication::activeModalWidget());
  if (!LoadPage(window, page, size, values)) return;
  window.chbDisable->hide();
  PlaceButton(*window.btnClose, closeCaption, size.width() - 16);
  window.ShowModal();
}
}  // namespace

TProjectsMoveConflictMsgResult ShowProjectsMoveConflictMsg(const QString& projectName) {
  constexpr QSize size(560, 260);
  constexpr int checkRow = 35;
  TfrmViewerHtmlMessage window(QApplication::activeModalWidget());
  if (!LoadPage(window, "PROJECTSMOVECONFLICT/ProjectsMoveConflict", size, {{"{PROJECTNAME}", projectName}}))
    return {};
  int right = PlaceButton(*window.btnClose, _("Abbrechen"), size.width() - 16);
  right = PlaceButton(*window.btnNo, _("Projektdatei nicht ersetzen"), right);
  PlaceButton(*window.btnOk, _("Projektdatei ersetzen"), right);
  window.scbHtmlViewer->setGeometry(window.scbHtmlViewer->geometry().adjusted(0, 0, 0, -checkRow));
  window.chbDisable->setText(_("Vorgang für alle gleichnamigen Projekte durchführen."));
  window.chbDisable->setGeometry(16, window.btnClose->y() - checkRow - 5, size.width() - 32, checkRow);
  window.btnNo->setFocus();
  const TModalResult result = window.ShowModal();
  return {window.chbDisable->isChecked(), result == mrYes, result == mrNo};
}

void ShowMoveSuccess(const QString& folder) {
  ShowNote("PROJECTSMOVESUCCESS/PROJECTSMOVESUCCESS", {350, 190}, _("Schließen"),
           {{"{DIR}", ProgramFolder()}, {"{FOLDERNAME}", FileNameOf(WithTrailingSlash(folder).chopped(1))}});
}

void ShowTooLittleSpace(const QString& folder) {
  ShowNote("PROJECTSFREESPACE/ProjectsFreeSpace", {470, 230}, _("Ordner wechseln"),
           {{"{DISK}", VolumeCaption(folder)}});
}

void ShowNotAllowed() {
  ShowNote("PROJECTSFOLDERNOTALLOWED/ProjectsFolderNotAllowed", {470, 220}, _("Anderes Verzeichnis wählen"));
}

}  // namespace FolderPages
