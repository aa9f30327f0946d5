#include "editors/creative/content/ResourceSheet.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "foundation/app/Translation.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "shell/thumbnails/ExplorerList.h"

#include <QBoxLayout>

TResourceSheet::TResourceSheet(const TResourceKind& kind, int& columns)
    : TPanel(nullptr),
      Kind(kind),
      List(NewControl<TExplorerList>(kind.ListName)),
      More(NewIconButton(this, kind.MoreName, "add", kind.MoreCaption)),
      FBoxes(new QVBoxLayout),
      FButtons(new QVBoxLayout),
      FBar(new QHBoxLayout),
      FLastTile(LoadPicture(ResourcesFolder() + "KeyAccount/ADDIMAGE.png")) {
  Categories = AddFilter(kind.CategoriesName, "Kategorie");
  SetSkinSection(*List, "RESOURCELIST");
  List->SetColumnLimits(1, 5);
  List->SetColumns(columns);
  List->SetCaptionsVisible(false);
  List->setToolTip(_("Auf die Seite ziehen oder doppelt anklicken"));
  AddButton(More);
  FBar->addStretch();
  const auto addZoom = [&](const char* name, const char* icon, const char* hint, int step) {
    QToolButton* button = NewIconButton(this, Kind.ZoomName + name, icon, hint);
    button->setIconSize({20, 20});
    FBar->addWidget(button);
    connect(button, &QToolButton::clicked, this, [this, step] {
      List->SetColumns(List->Columns() + step);
      emit List->ColumnsChanged(List->Columns());
    });
  };
  addZoom("Minus", "zoom-out", "Vorschau verkleinern", 1);
  addZoom("Plus", "zoom-in", "Vorschau vergrößern", -1);
  connect(List, &TThumbnailList::ColumnsChanged, this, [&columns](int count) { columns = count; });

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(6);
  rows->addLayout(FBoxes);
  rows->addWidget(List, 1);
  rows->addLayout(FButtons);
  rows->addLayout(FBar);
  for (QBoxLayout* part : {FBoxes, FButtons, FBar}) part->setSpacing(4);
}

QComboBox* TResourceSheet::AddFilter(const QString& name, const QString& hint) {
  QComboBox* box = NewControl<TChoiceBox>(name);
  box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
  box->setToolTip(_(hint));
  box->setAccessibleName(_(hint));
  FBoxes->addWidget(box);
  return box;
}

void TResourceSheet::AddButton(QToolButton* button) {
  SetSkinSection(*button, "PANELBUTTON");
  button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
  button->setIconSize({18, 18});
  button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  FButtons->addWidget(button);
}

void TResourceSheet::AddToBar(QToolButton* button) {
  button->setIconSize({20, 20});
  FBar->insertWidget(0, button);
}

QString TResourceSheet::CategoryId() const { return CategoryIds.value(Categories->currentIndex()); }

QString TResourceSheet::SelectedFile() const {
  const std::vector<int> selection = List->Selection();
  if (selection.empty()) return {};
  const int focused = List->Focused();
  return List->Item(focused >= 0 && List->IsSelected(focused) ? focused : selection.front()).FileName;
}

void TResourceSheet::SelectFile(const QString& file) {
  const QString name = ChangeExtension(FileNameOf(file), "");
  int found = List->CountWithoutLastTile() - 1;
  while (found >= 0 && List->Item(found).Caption.compare(name, Qt::CaseInsensitive) != 0) --found;
  List->SelectOnly(found);
}

void TResourceSheet::ShowLastTile(bool visible) {
  if (visible == List->HasLastTile()) return;
  if (visible)
    List->Add({{}, {}, FLastTile, _(Kind.MoreCaption), TThumbnailItem::LastTileTag, {}, {}});
  else
    List->Remove(List->Count() - 1);
}
