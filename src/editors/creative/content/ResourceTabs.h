#pragma once

#include "editors/creative/content/ResourceSheet.h"
#include "editors/creative/context/EditorController.h"

/// The five sheets of ready-made content: what their lists hold, which of them the current page has a use
/// for, and the way to the library that brings more. What their items do is left to TContentController.
class TResourceTabs : public TEditorController {
 public:
  explicit TResourceTabs(TEditorContext& context);

  /// Reads its categories and its items anew.
  void Refresh(TResourceSheet& sheet);
  /// Follows the library's answer: seven switches for what has changed, then the chosen file of each list.
  void RefreshResources(const QString& answer);
  /// Whether the library is to show cliparts, backgrounds, masks, templates, designs and patterns.
  QString GetVisibleTabsString() const;
  void RefreshPhotoCounts();

  TResourceSheet &Cliparts, &Backgrounds, &Masks, &Templates, &Designs;

 private:
  /// In the library's order.
  std::array<TResourceSheet*, 5> Sheets() const {
    return {&Cliparts, &Backgrounds, &Masks, &Templates, &Designs};
  }
  TResourceSheet& NewSheet(const TResourceKind& kind, int& columns);
  /// Product and article, which may have a list of their own.
  std::pair<QString, QString> OwnerOf(const TResourceSheet& sheet) const;
  void CategoryChosen(TResourceSheet& sheet);
  void Fill(TResourceSheet& sheet);
  void FollowPage();
  void SettingsResources();
  void LockCommands();
  void LoadMore(TResourceSheet& sheet);

  QComboBox *cbClipartsSub, *cbTemplatesImages;
  QStringList lstClipartsSub;
  int FPageTag = 0;  ///< of the templates that fit the current page
  bool FIsLocked = false, FShowsFlatBack = false;
};
