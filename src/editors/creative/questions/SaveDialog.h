#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "operations/photolist/PhotoSearch.h"

class QLineEdit;
class QListWidget;
class TFolderTree;

/// Chooses the archive that a project is exported to or imported from. The caller sets the window's title and
/// the caption of `btnSave`. It opens on the folder that it showed last.
class TfrmCreativeEditorSaveDialog : public TEditorDialog {
  Q_OBJECT
 public:
  enum TDialogType { dtLoad, dtSave };
  TfrmCreativeEditorSaveDialog(QWidget* owner, TDialogType dialogType);

  void SetFileName(const QString& value);  ///< proposes a name, without folder
  /// With its folder; empty unless the dialog was left with mrOk.
  QString FileName() const;

  TFolderTree* ftShellTree;
  QListWidget* flShellList;
  QLineEdit* edtFilename;
  QPushButton *btnCancel, *btnSave;

 protected:
  void BeforeShow() override;
  bool CanClose() override;

 private:
  void ShowFolder(const QString& folder);
  void UpdateSaveButton();

  const TDialogType FDialogType;
  TPhotoSearch FSearch;
};
