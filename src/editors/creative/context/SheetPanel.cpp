#include "editors/creative/context/SheetPanel.h"

#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QStackedWidget>
#include <QToolButton>

namespace {

/// In the order of TEditorTab. Two tabs that share a place are never in use together.
constexpr struct {
  const char *Button, *Sheet, *Caption;
  int Row, Column, Columns = 1;
} TabPlaces[] = {{"btnTemplates", "shtTemplates", "Vorlagen", 0, 0},
                 {"btnLayouts", "shtLayouts", "Vorlagen", 0, 0},
                 {"btnDesigns", "shtTemplatesCreative", "Designs", 0, 1},
                 {"btnDesignService", "shtDesignService", "Design", 0, 1},
                 {"btnMasks", "shtMasks", "Masken", 0, 2},
                 {"btnCliparts", "shtCliparts", "Cliparts", 1, 0},
                 {"btnBackgrounds", "shtBackgrounds", "Hintergrund", 1, 1},
                 {"btnEffects", "shtEffects", "Bildkorrektur", 1, 2},
                 {"btnCalendarSettings", "shtCalendarSettings", "Kalendarium", 2, 0, 3}};

}  // namespace

TSheetPanel::TSheetPanel(QWidget* parent) : TPanel(parent), pgcRight(new QStackedWidget(this)) {
  setObjectName("pnlRight");
  setProperty("skin", "SIDEPANEL");
  pgcRight->setObjectName("pgcRight");
  auto* buttons = new TPanel(this);
  buttons->setObjectName("pnlTabButtons");
  buttons->setProperty("skin", "TABBUTTONS");
  auto* grid = new QGridLayout(buttons);
  grid->setContentsMargins(3, 3, 3, 3);
  grid->setSpacing(2);
  for (size_t tab = 0; tab < FTabs.size(); ++tab) {
    const auto& place = TabPlaces[tab];
    auto* button = FTabs[tab].Button = new QToolButton(buttons);
    button->setObjectName(place.Button);
    button->setText(_(place.Caption));
    button->setCheckable(true);
    button->setAutoExclusive(true);
    button->setFocusPolicy(Qt::TabFocus);
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    grid->addWidget(button, place.Row, place.Column, 1, place.Columns);
    connect(button, &QToolButton::clicked, this, [this, tab] { SelectTab(static_cast<TEditorTab>(tab)); });
  }
  for (const TEditorTab tab : {tabLayouts, tabDesignService, tabCalendarSettings}) FTabs[tab].IsInUse = false;

  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(8, 8, 8, 8);
  layout->setSpacing(8);
  layout->addWidget(buttons);
  layout->addWidget(pgcRight, 1);
  ShowTabs();
}

void TSheetPanel::AddSheet(TEditorTab tab, QWidget* sheet) {
  sheet->setObjectName(TabPlaces[tab].Sheet);
  pgcRight->addWidget(sheet);
  FTabs[tab].Sheet = sheet;
  ShowTabs();
}

void TSheetPanel::SetInUse(TEditorTab tab, bool inUse) {
  FTabs[tab].IsInUse = inUse;
  ShowTabs();
}

bool TSheetPanel::HasTabs() const {
  return std::ranges::any_of(FTabs, [](const TTab& tab) { return tab.Sheet && tab.IsInUse; });
}

void TSheetPanel::ShowTabs() {
  for (const TTab& tab : FTabs) tab.Button->setVisible(tab.Sheet && tab.IsInUse);
  setVisible(HasTabs());
  // What is in front must be a sheet that the article has.
  const TTab* front = nullptr;
  for (const TTab& tab : FTabs)
    if (tab.Sheet && tab.IsInUse && (!front || tab.Sheet == pgcRight->currentWidget())) front = &tab;
  if (!front) return;
  front->Button->setChecked(true);
  pgcRight->setCurrentWidget(front->Sheet);
}

void TSheetPanel::SetTabEnabled(TEditorTab tab, bool enabled) {
  FTabs[tab].Button->setEnabled(enabled);
  if (FTabs[tab].Sheet) FTabs[tab].Sheet->setEnabled(enabled);
}

bool TSheetPanel::IsTabEnabled(TEditorTab tab) const {
  return HasTab(tab) && FTabs[tab].Button->isEnabledTo(this);
}

void TSheetPanel::SelectTab(TEditorTab tab) {
  if (!HasTab(tab)) return;
  FTabs[tab].Button->setChecked(true);
  if (IsInFront(tab)) return;
  emit Opening(tab);
  pgcRight->setCurrentWidget(FTabs[tab].Sheet);
}

bool TSheetPanel::IsInFront(TEditorTab tab) const {
  return HasTab(tab) && pgcRight->currentWidget() == FTabs[tab].Sheet;
}
