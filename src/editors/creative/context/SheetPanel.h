#pragma once

#include "platform/controls/Panel.h"

#include <array>

class QStackedWidget;
class QToolButton;

enum TEditorTab {
  tabTemplates,
  tabLayouts,
  tabDesigns,
  tabDesignService,
  tabMasks,
  tabCliparts,
  tabBackgrounds,
  tabEffects,
  tabCalendarSettings
};

/// The editor's right panel: three rows of tab buttons over the sheet that is in front. A tab is shown when
/// it has a sheet and the article has a use for it; without any, the whole panel is hidden.
class TSheetPanel : public TPanel {
  Q_OBJECT

 public:
  explicit TSheetPanel(QWidget* parent);

  /// The sheet becomes a child of the panel, and gets the name that the portal knows it by.
  void AddSheet(TEditorTab tab, QWidget* sheet);
  /// Templates or layouts, designs or design service, the calendar: the window says which the article has.
  void SetInUse(TEditorTab tab, bool inUse);
  bool HasTab(TEditorTab tab) const { return FTabs[tab].Sheet && FTabs[tab].IsInUse; }
  bool HasTabs() const;

  void SetTabEnabled(TEditorTab tab, bool enabled);
  bool IsTabEnabled(TEditorTab tab) const;
  /// Brings it to the front, as a click on its button does.
  void SelectTab(TEditorTab tab);
  bool IsInFront(TEditorTab tab) const;

 signals:
  /// Just before another sheet comes to the front.
  void Opening(TEditorTab tab);

 private:
  struct TTab {
    QToolButton* Button = nullptr;
    QWidget* Sheet = nullptr;
    bool IsInUse = true;
  };
  void ShowTabs();

  std::array<TTab, tabCalendarSettings + 1> FTabs;
  QStackedWidget* pgcRight;
};
