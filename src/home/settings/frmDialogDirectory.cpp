#include "home/settings/frmDialogDirectory.h"

#include "home/settings/DialogButtons.h"
#include "home/settings/FolderPages.h"
#include "platform/controls/FolderTree.h"
#include "platform/files/FileNames.h"
#include "platform/files/FolderPlaces.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/system/Volumes.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QLineEdit>
#include <QVBoxLayout>

TfrmDialogDirectory::TfrmDialogDirectory(const QString& projectsFolder, QWidget* owner)
    : TForm(owner),
      vrtShellTree(new TFolderTree(this, _)),
      btnOk(new QPushButton(_("Ordner wählen"), this)),
      btnAbort(new QPushButton(_("Abbrechen"), this)),
      btnNewFolder(new QPushButton(_("Neuer Ordner"), this)),
      FProjectsFolder(projectsFolder) {
  setObjectName("frmDialogDirectory");
  setWindowTitle(ProgramTitle());
  resize(480, 480);
  vrtShellTree->setObjectName("vrtShellTree");
  btnNewFolder->setObjectName("btnNewFolder");
  btnNewFolder->setAutoDefault(false);
  QHBoxLayout* buttons = ConfirmationRow(*btnOk, "btnOk", *btnAbort);
  buttons->insertWidget(0, btnNewFolder);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(16, 16, 16, 16);
  rows->setSpacing(12);
  rows->addWidget(vrtShellTree, 1);
  rows->addLayout(buttons);

  SetButtonResult(*btnAbort, mrCancel);
  connect(vrtShellTree, &TFolderTree::itemSelectionChanged, this, &TfrmDialogDirectory::EnableButtons);
  connect(btnNewFolder, &QPushButton::clicked, this, &TfrmDialogDirectory::btnNewFolderClick);
  connect(btnOk, &QPushButton::clicked, this, [this] {
    if (CheckProjectsPath()) SetModalResult(mrOk);
  });
}

void TfrmDialogDirectory::BeforeShow() {
  LoadDesign(*this);
  EnableButtons();
  vrtShellTree->setFocus();
}

void TfrmDialogDirectory::EnableButtons() {
  for (QPushButton* button : {btnOk, btnNewFolder})
    button->setEnabled(!vrtShellTree->SelectedPath().isEmpty());
}

bool TfrmDialogDirectory::CheckProjectsPath() const {
  const QString folder = vrtShellTree->SelectedPath();
  if (const auto space = VolumeSpace(folder);
      space && !IsSameVolume(folder, FProjectsFolder) &&
      TProjectsMove::RequiredBytes(FProjectsFolder) > space->Available) {
    FolderPages::ShowTooLittleSpace(folder);
    return false;
  }
  if (TProjectsMove::IsAllowedTarget(FProjectsFolder, folder)) return true;
  FolderPages::ShowNotAllowed();
  return false;
}

void TfrmDialogDirectory::btnNewFolderClick() {
  TfrmDialogDirectoryNewFolder dialog(vrtShellTree->SelectedPath(), this);
  if (dialog.ShowModal() != mrOk) return;
  vrtShellTree->Rebuild();
  vrtShellTree->BrowseTo(dialog.NewFolder());
  vrtShellTree->setFocus();
}

TfrmDialogDirectoryNewFolder::TfrmDialogDirectoryNewFolder(const QString& path, QWidget* owner)
    : TForm(owner),
      Path(WithTrailingSlash(path)),
      edtFolder(new QLineEdit(_("Neuer Ordner"), this)),
      btnOk(new QPushButton(_("Ordner anlegen"), this)),
      btnAbort(new QPushButton(_("Abbrechen"), this)) {
  setObjectName("frmDialogDirectoryNewFolder");
  setWindowTitle(_("Ordner anlegen"));
  edtFolder->setObjectName("edtFolder");
  edtFolder->setMinimumWidth(340);
  edtFolder->selectAll();
  auto* rows = new QVBoxLayout(this);
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->setContentsMargins(16, 16, 16, 16);
  rows->setSpacing(12);
  rows->addWidget(edtFolder);
  rows->addLayout(ConfirmationRow(*btnOk, "btnOk", *btnAbort));
  SetButtonResult(*btnAbort, mrCancel);
  connect(btnOk, &QPushButton::clicked, this, &TfrmDialogDirectoryNewFolder::btnOkClick);
}

void TfrmDialogDirectoryNewFolder::BeforeShow() { LoadDesign(*this); }

QString TfrmDialogDirectoryNewFolder::NewFolder() const { return Path + edtFolder->text() + '/'; }

bool TfrmDialogDirectoryNewFolder::CheckFolderName() const { return !ForbiddenSignIn(edtFolder->text()); }

void TfrmDialogDirectoryNewFolder::btnOkClick() {
  IUIServices& user = *MainApp.GetUIServices();
  if (edtFolder->text().trimmed().isEmpty())
    user.ShowWarningMessage(_("Bitte geben Sie einen Ordnernamen ein."));
  else if (!CheckFolderName())
    user.ShowWarningMessage(
        _("Ein Dateiname darf keines der folgenden Zeichen enthalten:\r\n/ \\ : * \" ? < > |"));
  else if (FolderExists(NewFolder()))
    user.ShowWarningMessage(
        _("Das Verzeichnis existiert bereits.\r\nBitte wählen Sie einen anderen Verzeichnisnamen."));
  else if (!FolderExists(Path) || !CreateFolder(NewFolder()))
    user.ShowWarningMessage(
        _("Verzeichnis konnte nicht erstellt werden.\r\nBitte überprüfen Sie Ihre Schreibrechte."));
  else
    SetModalResult(mrOk);
}
