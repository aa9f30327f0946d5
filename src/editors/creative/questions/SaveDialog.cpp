#include "editors/creative/questions/SaveDialog.h"

#include "editors/creative/context/RememberedValues.h"
#include "platform/controls/FolderTree.h"
#include "platform/files/FileNames.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QStandardPaths>

namespace {
constexpr auto ArchiveFolderEntry = "projectimport";
}

TfrmCreativeEditorSaveDialog::TfrmCreativeEditorSaveDialog(QWidget* owner, TDialogType dialogType)
    : TEditorDialog(owner, "frmCreativeEditorSaveDialog", _("Speichern")),
      ftShellTree(NewControl<TFolderTree>("ftShellTree", nullptr, _)),
      flShellList(NewControl<QListWidget>("flShellList")),
      edtFilename(NewControl<QLineEdit>("edtFilename")),
      btnCancel(AddButton("btnCancel", _("Abbrechen"), mrCancel)),
      btnSave(AddMainButton("btnSave", _("Speichern"), mrOk)),
      FDialogType(dialogType) {
  resize(760, 480);
  ftShellTree->setAccessibleName(_("Ordner"));
  flShellList->setAccessibleName(_("Dateien"));
  auto* lists = new QHBoxLayout;
  lists->addWidget(ftShellTree, 2);
  lists->addWidget(flShellList, 3);
  auto* label = NewControl<QLabel>("lblFilename", _("Dateiname:"));
  label->setBuddy(edtFilename);
  auto* name = new QHBoxLayout;
  name->addWidget(label);
  name->addWidget(edtFilename);
  Body->addLayout(lists, 1);
  Body->addLayout(name);

  btnSave->setEnabled(false);
  connect(edtFilename, &QLineEdit::textChanged, this, [this] { UpdateSaveButton(); });
  connect(ftShellTree, &TFolderTree::itemSelectionChanged, this, [this] { UpdateSaveButton(); });
  connect(ftShellTree, &TFolderTree::FolderChanged, this,
          [this](const QString& folder) { ShowFolder(folder); });
  const auto takeChosenFile = [this] {
    if (const auto chosen = flShellList->selectedItems(); !chosen.isEmpty())
      SetFileName(chosen.front()->text());
  };
  connect(flShellList, &QListWidget::itemSelectionChanged, this, takeChosenFile);
  connect(flShellList, &QListWidget::itemClicked, this, takeChosenFile);
}

void TfrmCreativeEditorSaveDialog::SetFileName(const QString& value) { edtFilename->setText(value); }

QString TfrmCreativeEditorSaveDialog::FileName() const {
  return ModalResult() == mrOk ? ftShellTree->SelectedPath() + edtFilename->text() : QString();
}

void TfrmCreativeEditorSaveDialog::BeforeShow() {
  TEditorDialog::BeforeShow();
  for (const QString& folder :
       {RememberedValues(ArchiveFolderEntry).AttributeOr("defaultdir"),
        QStandardPaths::writableLocation(QStandardPaths::PicturesLocation), QDir::homePath()})
    if (FolderExists(folder) && ftShellTree->BrowseTo(folder)) break;
  if (FDialogType == dtSave)
    edtFilename->setFocus();
  else
    flShellList->setFocus();
}

bool TfrmCreativeEditorSaveDialog::CanClose() {
  const auto forbidden = ForbiddenSignIn(edtFilename->text());
  if (ModalResult() == mrOk && FDialogType == dtSave && forbidden) {
    MainApp.GetUIServices()->ShowWarningMessage(
        Format(_("Ein Dateiname darf das Zeichen %s nicht enthalten."), {QString(*forbidden)}));
    edtFilename->setFocus();
    return false;
  }
  RememberedValues(ArchiveFolderEntry).SetAttribute("defaultdir", ftShellTree->SelectedPath());
  SaveRememberedValues();
  return true;
}

void TfrmCreativeEditorSaveDialog::ShowFolder(const QString& folder) {
  // A name that was proposed or typed is as good in the next folder.
  if (!flShellList->selectedItems().isEmpty()) edtFilename->clear();
  flShellList->clear();
  FSearch.FindFiles(folder, "*.EXP;*.ZIP", [this](const std::optional<QStringList>& files) {
    for (const QString& file : files.value_or(QStringList())) flShellList->addItem(FileNameOf(file));
  });
}

void TfrmCreativeEditorSaveDialog::UpdateSaveButton() {
  btnSave->setEnabled(!edtFilename->text().isEmpty() && !ftShellTree->SelectedPath().isEmpty());
}
