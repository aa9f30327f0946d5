#include "home/projectlist/frmProjects.h"

#include "basket/model/Basket.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "foundation/config/Settings.h"
#include "home/projectlist/ArchiveActions.h"
#include "home/projectlist/DiskUse.h"
#include "home/savedprojects/ProjectChanges.h"
#include "platform/application/BesideWindows.h"
#include "platform/controls/ControlClass.h"
#include "platform/text/Format.h"
#include "projects/files/DtpProjectRepairer.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/services/HelpPages.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QStyledItemDelegate>
#include <QTableView>

#include <algorithm>

namespace {
QString ListedFolder() { return MainApp.GetContainer()->GetSettings().GetProjectsPath(); }
IUIServices& Customer() { return *MainApp.GetUIServices(); }

/// Qt reckons the lines of a text without the room that the skin leaves beside it.
struct TGrowingRows : QStyledItemDelegate {
  using QStyledItemDelegate::QStyledItemDelegate;
  QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override {
    QStyleOptionViewItem text = option;
    initStyleOption(&text, index);
    if (option.rect.isValid())
      text.rect = option.widget->style()->subElementRect(QStyle::SE_ItemViewItemText, &text, option.widget);
    return QStyledItemDelegate::sizeHint(text, index);
  }
};
}  // namespace

TfrmProjects::TfrmProjects(QWidget* owner)
    : TEditorDialog(owner, "frmProjects", _("Meine Projekte")),
      FTable(new TProjectTable(this)),
      FDiskUse(new TDiskUse) {
  CreateGrid();
  CreateActions();
  btnBackward = AddButton("btnBackward", _("Zurück"), mrAbort);
  btnBasket = AddButton("btnBasket", _("Projekt in Warenkorb legen"), mrNone);
  btnForward = AddMainButton("btnForward", _("Öffnen"), mrNone);
  connect(btnBasket, &QPushButton::clicked, this, [this] { Lead(&TListedProject::PutIntoBasket); });
  connect(btnForward, &QPushButton::clicked, this, [this] { Lead(&TListedProject::Open); });
  connect(btnPreview, &QPushButton::clicked, this, [this] { Lead(&TListedProject::Preview); });
  connect(sgProjects, &QTableView::doubleClicked, this, [this](const QModelIndex& cell) {
    // With Ctrl the first click may have left only another project marked.
    if (sgProjects->selectionModel()->isRowSelected(cell.row())) btnForward->click();
  });
  setMinimumSize(920, 480);
  resize(1000, 560);
}

void TfrmProjects::CreateGrid() {
  sgProjects = NewControl<QTableView>("sgProjects");
  SetSkinSection(*sgProjects, "PROJECTLIST");
  sgProjects->setModel(FTable);
  sgProjects->setItemDelegate(new TGrowingRows(sgProjects));
  sgProjects->setSelectionBehavior(QAbstractItemView::SelectRows);
  sgProjects->setSelectionMode(QAbstractItemView::ExtendedSelection);
  sgProjects->setVerticalScrollMode(QAbstractItemView::ScrollPerPixel);
  sgProjects->setTabKeyNavigation(false);
  sgProjects->setShowGrid(false);
  sgProjects->verticalHeader()->hide();
  sgProjects->verticalHeader()->setMinimumSectionSize(34);
  sgProjects->verticalHeader()->setSectionResizeMode(QHeaderView::ResizeToContents);
  QHeaderView& header = *sgProjects->horizontalHeader();
  header.setHighlightSections(false);
  header.setSectionResizeMode(QHeaderView::ResizeToContents);
  for (const int column : {TProjectTable::Description, TProjectTable::Product})
    header.setSectionResizeMode(column, QHeaderView::Stretch);
  connect(&header, &QHeaderView::sectionClicked, this,
          [this](int column) { ChangeRows([&] { FTable->ClickHeader(column); }); });
  connect(sgProjects->selectionModel(), &QItemSelectionModel::selectionChanged, this,
          &TfrmProjects::MyProjects_SetButtons);
  lblEmpty = NewLabel("lblEmpty", _("Sie haben noch kein Projekt gespeichert."), "DIALOGNOTE");
  lblEmpty->setAlignment(Qt::AlignCenter);
  Body->addWidget(sgProjects, 1);
  Body->addWidget(lblEmpty, 1);
}

void TfrmProjects::CreateActions() {
  auto* buttons = new QGridLayout;
  buttons->setSpacing(8);
  const auto add = [&](const char* name, const QString& caption, const std::function<void()>& action) {
    auto* button = NewControl<QPushButton>(name, caption);
    SetSkinSection(*button, "SPEEDBUTTON");
    button->setAutoDefault(false);
    buttons->addWidget(button, buttons->count() / 3, buttons->count() % 3);
    if (action)
      connect(button, &QPushButton::clicked, this,
              [this, action] { RunAction([&] { return action(), mrNone; }); });
    return button;
  };
  btnDuplicate = add("btnDuplicate", _("Projekt duplizieren"), [this] { btnDuplicateClick(); });
  btnRename = add("btnRename", _("Projekt umbenennen"), [this] { btnRenameClick(); });
  btnDelete = add("btnDelete", _("Projekt löschen"), [this] { btnDeleteClick(); });
  btnExport = add("btnExport", _("Projekt exportieren"),
                  [this] { ArchiveActions::Export(*this, MarkedProjects().at(0)); });
  btnImport = add("btnImport", _("Projekt importieren"), [this] {
    if (const auto arrived = ArchiveActions::Import(*this, ListedFolder()))
      FillDataSetAndShowProjects(*arrived);
  });
  btnPreview = add("btnPreview", _("Projektvorschau"), {});
  auto* row = new QHBoxLayout;
  row->addWidget(FDiskUse);
  row->addStretch();
  row->addLayout(buttons);
  Body->addLayout(row);
}

void TfrmProjects::BeforeShow() {
  TEditorDialog::BeforeShow();
  const TPleaseWait wait(parentWidget());
  FillDataSetAndShowProjects();
}

bool TfrmProjects::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_F1 || event.modifiers() != Qt::NoModifier)
    return TEditorDialog::PreviewKey(event);
  GetHelpTopic("PRJ001");
  return true;
}

void TfrmProjects::FillDataSetAndShowProjects(const QStringList& arrived) {
  const TWaitCursor cursor;
  std::vector<TSavedProject> projects = ReadSavedProjects(ListedFolder());
  qint64 bytes = 0;
  for (TSavedProject& project : projects) {
    project.IsInBasket = MainApp.GetContainer()->GetBasket().IsProjectAdded(project.File);
    bytes += project.Size;
  }
  sgProjects->setVisible(!projects.empty());
  lblEmpty->setVisible(projects.empty());
  ChangeRows([&] { FTable->SetProjects(std::move(projects)); }, arrived);
  FDiskUse->ShowUse(ListedFolder(), bytes);
}

void TfrmProjects::ChangeRows(const std::function<void()>& change, const QStringList& arrived) {
  const int current = sgProjects->currentIndex().row();
  const QString currentFile = current < 0 ? QString() : FTable->Projects()[current].File;
  QStringList marked;
  for (const TSavedProject& project : MarkedProjects()) marked << project.File;
  int place = FTable->rowCount() == 0 ? 0 : marked.isEmpty() ? -1 : FTable->RowOf(marked[0]);
  change();

  std::vector<int> rows;
  for (const QStringList& files : {arrived, marked})
    if (rows.empty())
      for (const QString& file : files)
        if (const int row = FTable->RowOf(file); row >= 0) rows.push_back(row);
  place = std::min(place, FTable->rowCount() - 1);
  if (rows.empty() && place >= 0) rows = {place};
  QItemSelection marks;
  for (const int row : rows) marks.select(FTable->index(row, 0), FTable->index(row, 0));
  const int keyboard = FTable->RowOf(currentFile);
  const bool isInPlace = rows.empty() || std::ranges::find(rows, keyboard) != rows.end();
  // The view's own call also sets where a range begins that is marked with Shift.
  sgProjects->setCurrentIndex(FTable->index(isInPlace ? keyboard : rows[0], 0));
  sgProjects->selectionModel()->select(marks,
                                       QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
  // Else the scroll bar learns of the rows' heights too late to reach the last one.
  sgProjects->doItemsLayout();
  sgProjects->scrollTo(sgProjects->currentIndex());
  sgProjects->setFocus();
  MyProjects_SetButtons();
}

void TfrmProjects::MyProjects_SetButtons() {
  const std::vector<TSavedProject> marked = MarkedProjects();
  const bool isOne = marked.size() == 1;
  for (QPushButton* button : {btnExport, btnPreview, btnForward}) button->setEnabled(isOne);
  // Both ask for a title, which some articles do not have.
  for (QPushButton* button : {btnDuplicate, btnRename}) button->setEnabled(isOne && marked[0].IsDescribable);
  btnBasket->setEnabled(isOne && !marked[0].IsInBasket);
  btnDelete->setEnabled(FTable->rowCount() > 0);
}

std::vector<TSavedProject> TfrmProjects::MarkedProjects() const {
  std::vector<TSavedProject> marked;
  for (int row = 0; row < FTable->rowCount(); ++row)
    if (sgProjects->selectionModel()->isRowSelected(row)) marked.push_back(FTable->Projects()[row]);
  return marked;
}

void TfrmProjects::RunAction(const std::function<TModalResult()>& action) {
  if (FIsAtWork) return;
  TModalResult result = mrNone;
  {
    const TBusyFlag atWork(FIsAtWork);
    result = action();
  }
  sgProjects->setFocus();
  if (result != mrNone) SetModalResult(result);
}

void TfrmProjects::Lead(TModalResult (TListedProject::*way)()) {
  RunAction([&] {
    TListedProject project(*this, MarkedProjects().at(0), [this] { FillDataSetAndShowProjects(); });
    return (project.*way)();
  });
}

std::optional<QString> TfrmProjects::AskForTitle(const TSavedProject& project, const QString& caption) {
  TfrmCreativeEditorDescription dialog(this);
  dialog.edDescription->setText(project.Description);
  dialog.btnNextOne->setText(caption);
  dialog.btnNextTwo->hide();
  return dialog.ShowModal() == mrOk ? std::optional(dialog.Title()) : std::nullopt;
}

void TfrmProjects::btnRenameClick() {
  const TSavedProject project = MarkedProjects().at(0);
  const auto title = AskForTitle(project, _("Umbenennen"));
  if (!title) return;
  ProjectChanges::Rename(project.File, *title);
  FillDataSetAndShowProjects();
}

void TfrmProjects::btnDuplicateClick() {
  const TSavedProject project = MarkedProjects().at(0);
  if (!CheckPagesFound(project.File)) return;
  const auto title = AskForTitle(project, _("Duplizieren"));
  if (!title) return;
  QStringList copy;
  try {
    const TPleaseWait wait(this);
    WorkBesideWindows([&] { copy << ProjectChanges::Duplicate(project.File, *title); });
  } catch (const std::exception& error) {
    LogExceptAction("frmProjects", "btnDuplicateClick", error, eaRemoved, project.File);
    Customer().ShowWarningMessage(_("Das Projekt konnte nicht dupliziert werden."));
  }
  FillDataSetAndShowProjects(copy);
}

void TfrmProjects::btnDeleteClick() {
  const std::vector<TSavedProject> marked = MarkedProjects();
  const QString question =
      marked.size() > 1 ? Format(_("Wollen Sie die %d ausgewählten Projekte löschen?"), {std::ssize(marked)})
                        : _("Wollen Sie das ausgewählte Projekt löschen?");
  if (Customer().GetUserConfirmation(question) != ctYes) return;
  QStringList warnings;
  {
    const TPleaseWait wait(this);
    for (const TSavedProject& project : marked)
      if (project.IsInBasket)
        warnings << Format(_("Projekt '%s' kann nicht gelöscht\rwerden, da es sich im Warenkorb befindet!"),
                           {project.Description});
      else if (!ProjectChanges::Delete(project.File))
        warnings << Format(_("Projekt '%s' konnte nicht gelöscht werden."), {project.Description});
    FillDataSetAndShowProjects();
  }
  for (const QString& warning : warnings) Customer().ShowWarningMessage(warning);
}
