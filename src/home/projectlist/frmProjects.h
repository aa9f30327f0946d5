#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "home/projectlist/ListedProject.h"
#include "home/projectlist/ProjectTable.h"

class QTableView;
class TDiskUse;

/// "Meine Projekte". It ends with mrYes when Variables::Project is to be opened in its editor, with mrOk when
/// a project was put into the basket, and with mrAbort when there is nothing to do.
class TfrmProjects : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmProjects(QWidget* owner = nullptr);

  QTableView* sgProjects;
  QPushButton *btnDuplicate, *btnRename, *btnDelete, *btnExport, *btnImport, *btnPreview;
  QPushButton *btnBackward, *btnBasket, *btnForward;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;
  bool CanClose() override { return !FIsAtWork; }

 private:
  void CreateGrid();
  void CreateActions();
  /// Marks the projects whose files have `arrived`.
  void FillDataSetAndShowProjects(const QStringList& arrived = {});
  /// Marks what has `arrived` with the change, or else what was marked, wherever its rows have gone, or else
  /// what has taken the place of the first.
  void ChangeRows(const std::function<void()>& change, const QStringList& arrived = {});
  void MyProjects_SetButtons();
  std::vector<TSavedProject> MarkedProjects() const;

  /// No action starts inside another, and the window stays open while one runs.
  void RunAction(const std::function<TModalResult()>& action);
  void Lead(TModalResult (TListedProject::*way)());
  std::optional<QString> AskForTitle(const TSavedProject& project, const QString& caption);
  void btnRenameClick();
  void btnDuplicateClick();
  void btnDeleteClick();

  TProjectTable* const FTable;
  TDiskUse* const FDiskUse;
  QLabel* lblEmpty;
  bool FIsAtWork = false;
};
