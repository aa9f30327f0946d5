#pragma once

#include "editors/creative/suggestions/Favorites.h"
#include "editors/creative/suggestions/LayoutFrames.h"
#include "editors/creative/suggestions/Suggestions.h"

/// The automatic layout in the page editor: it brings the sheet with suggestions and favourites, and keeps
/// the one that shows in step with the current page. What does not show costs nothing.
class TLayoutPanels : public TEditorController, public ILayoutPanels {
 public:
  explicit TLayoutPanels(TEditorContext& context);

  bool IsVeririZadudeActive() override;
  void FreePageFilled() override;
  void FillVeririZadudeComboboxImagesAllLayers() override { Refill(true); }
  void FillVeririZadudeComboboxImagesOnlyBoxesLayer() override { Refill(false); }
  void RefreshAutoLayoutPreviewsForeground() override;
  void RefreshAutoLayoutPreviewsBackground() override;
  void CreateAutoLayoutsOnlyBoxesLayer() override;
  void CreateAutoLayoutsAllLayers() override { Refill(true); }
  void RefreshFavorites() override;
  void ReloadLayouts(IUIDetailedProgress& progress) override;

  TLayoutsSheet& Sheet;
  TLayoutSuggestions Suggestions;
  TLayoutFavorites Favorites;

 private:
  bool IsSheetShowing();
  /// Whether the suggestions are showing.
  bool RefreshLayouts() { return IsSheetShowing() && Sheet.ShowsSuggestions(); }
  void Refill(bool allLayers);
  void RefillShownFrame();
  void FollowPage();

  bool FIsOpening = false;  ///< the sheet is about to come to the front
};
