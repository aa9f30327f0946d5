#include "editors/creative/suggestions/LayoutFrames.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/ZoomButton.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/suggestions/LayoutErrors.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/text/Text.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ThumbnailListView.h"

#include <QBoxLayout>
#include <QLabel>
#include <QStackedWidget>

TListFrame::TListFrame(const QString& name, int& columns, int zoomError)
    : cbbImages(NewControl<TChoiceBox>("cbbImages")),
      List(NewControl<TThumbnailListView>("pnlListView")),
      FBar(new QHBoxLayout),
      FButtons(new QVBoxLayout) {
  setObjectName(name);
  QLabel* lblImages = NewLabel("lblImages", _("Vorlagen mit"));
  lblImages->setWordWrap(false);
  lblImages->setBuddy(cbbImages);
  cbbImages->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
  cbbImages->setMaxVisibleItems(24);
  auto* choice = new QHBoxLayout;
  choice->addWidget(lblImages);
  choice->addWidget(cbbImages, 1);

  SetSkinSection(*List, "RESOURCELIST");
  List->SetColumns(columns);
  List->setFocusPolicy(Qt::StrongFocus);
  List->setToolTip(_("Auf die Seite ziehen oder doppelt anklicken"));
  connect(List, &TThumbnailList::ColumnsChanged, this, [&columns](int count) { columns = count; });

  btnSave = InsertButton(0, "btnSave", "favorite", "Seite als Favorit speichern");
  FBar->addStretch();
  FBar->addWidget(NewZoomButton(*List, TZoom::Out, "btnPreviewMinus", "Vorschaugröße", zoomError));
  FBar->addWidget(NewZoomButton(*List, TZoom::In, "btnPreviewPlus", "Vorschaugröße", zoomError));

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(6);
  rows->addLayout(choice);
  rows->addWidget(List, 1);
  rows->addLayout(FButtons);
  rows->addLayout(FBar);
  for (QBoxLayout* part : {FButtons, FBar}) part->setSpacing(4);
}

QToolButton* TListFrame::InsertButton(int row, const QString& name, const QString& icon,
                                      const QString& caption) {
  QToolButton* button = NewIconButton(this, name, icon, caption);
  SetSkinSection(*button, "PANELBUTTON");
  button->setText(ToDisplayLines(button->text()));
  button->setToolTip({});
  button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
  button->setIconSize({18, 18});
  button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  FButtons->insertWidget(row, button);
  return button;
}

TfraVeririZadude::TfraVeririZadude(int& columns)
    : TListFrame("fraVeririZadude", columns, SuggestionsNotZoomedError),
      btnReload(InsertButton(0, "btnReload", "reload", "Nichts passendes dabei?\rNeue Vorschläge erzeugen")) {
  List->SetMultiSelect(false);
  GetFrameDesign(*this);
}

TfraLayoutFavorites::TfraLayoutFavorites(int& columns)
    : TListFrame("fraLayoutFavorites", columns, FavoritesNotZoomedError),
      btnDelete(NewIconButton(this, "btnDelete", "delete", "Favorit löschen")) {
  btnDelete->setToolTip(_("Favorit löschen..."));
  btnDelete->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
  btnDelete->setIconSize({20, 20});
  FBar->insertWidget(0, btnDelete);
  connect(List, &TThumbnailList::SelectionChanged, this, &TfraLayoutFavorites::ItemSelectionsChanged);
  ItemSelectionsChanged();

  // It wraps by itself, for the panel's width is the customer's.
  QLabel* lblHint = NewLabel("lblHint",
                             _("Wenn Sie einen Vorschlag mehrfach\rverwenden möchten, speichern Sie "
                               "die\raktuelle Gestaltung einfach als Favorit.")
                                 .simplified(),
                             "LISTHINT");
  lblHint->setAlignment(Qt::AlignCenter);
  (new QVBoxLayout(List->viewport()))->addWidget(lblHint);
  List->SetHintPanel(lblHint);
  GetFrameDesign(*this);
}

void TfraLayoutFavorites::ItemSelectionsChanged() { btnDelete->setEnabled(!List->Selection().empty()); }

TLayoutsSheet::TLayoutsSheet(int& suggestionColumns, int& favoriteColumns)
    : TPanel(nullptr),
      fraVeririZadude(new TfraVeririZadude(suggestionColumns)),
      fraLayoutFavorites(new TfraLayoutFavorites(favoriteColumns)),
      pgcLayouts(NewControl<QStackedWidget>("pgcLayouts")) {
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(0);
  const auto addButton = [&](const char* name, const char* caption) {
    auto* button = NewControl<QToolButton>(name);
    SetSkinSection(*button, "SUBTAB");
    button->setText(_(caption));
    button->setCheckable(true);
    button->setFocusPolicy(Qt::TabFocus);
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    buttons->addWidget(button);
    connect(button, &QToolButton::clicked, this, [this, button] { btnLayoutsAutoClick(button); });
    return button;
  };
  btnLayoutsAuto = addButton("btnLayoutsAuto", "Layout-Assistent");
  btnLayoutsFavorites = addButton("btnLayoutsFavorites", "Favoriten");
  btnLayoutsAuto->setChecked(true);
  pgcLayouts->addWidget(fraVeririZadude);
  pgcLayouts->addWidget(fraLayoutFavorites);

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(8);
  rows->addLayout(buttons);
  rows->addWidget(pgcLayouts, 1);
}

bool TLayoutsSheet::ShowsSuggestions() const { return pgcLayouts->currentWidget() == fraVeririZadude; }

void TLayoutsSheet::btnLayoutsAutoClick(const QToolButton* sender) {
  for (QToolButton* button : {btnLayoutsAuto, btnLayoutsFavorites}) button->setChecked(button == sender);
  pgcLayouts->setCurrentIndex(sender == btnLayoutsAuto ? 0 : 1);
  emit FrameChosen();
}
