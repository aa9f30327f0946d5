#pragma once

#include "platform/forms/Form.h"

class QLineEdit;
class QPushButton;
class TFolderTree;

/// Lets the customer choose a new projects folder. It ends with mrOk only for one that has room for the
/// projects and holds nothing else.
class TfrmDialogDirectory : public TForm {
  Q_OBJECT
 public:
  TfrmDialogDirectory(const QString& projectsFolder, QWidget* owner);

  TFolderTree* vrtShellTree;
  QPushButton *btnOk, *btnAbort, *btnNewFolder;

 protected:
  void BeforeShow() override;

 private:
  void EnableButtons();
  bool CheckProjectsPath() const;
  void btnNewFolderClick();

  const QString FProjectsFolder;
};

/// Asks for a name and makes that folder; mrOk when it is there.
class TfrmDialogDirectoryNewFolder : public TForm {
  Q_OBJECT
 public:
  TfrmDialogDirectoryNewFolder(const QString& path, QWidget* owner);

  QString NewFolder() const;  ///< with a trailing "/"

  const QString Path;  ///< in which it is made
  QLineEdit* edtFolder;
  QPushButton *btnOk, *btnAbort;

 protected:
  void BeforeShow() override;

 private:
  bool CheckFolderName() const;
  void btnOkClick();
};
