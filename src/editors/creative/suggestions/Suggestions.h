#pragma once

#include "editors/creative/context/EditorController.h"
#include "layout/auto/LayoutManager.h"

#include <QTimer>

class QPainter;
class TDefArticleVeririZadude;
class TfraVeririZadude;
struct TTileState;

/// The article's automatic layout; raises EUserException where the catalogue cannot tell.
std::shared_ptr<const TDefArticleVeririZadude> VeririZadudeOf(const TEditorContext& context);

/// Keeps the list of suggestions for the current page, and puts one of them on the page. When they are wanted
/// is for TLayoutPanels to say.
class TLayoutSuggestions : public TEditorController, private ILayoutUI {
 public:
  TLayoutSuggestions(TEditorContext& context, TfraVeririZadude& frame);

  /// Offers the numbers of photos that the page can take, and chooses the one that it has.
  void FillVeririZadudeComboboxImages();
  /// New suggestions for the chosen number; with the page's other layers painted anew, or as they were.
  void CreateAutoLayouts(bool allLayers);
  void Clear();
  /// Foreground and background are painted as soon as the editor is at rest: that is asked in the middle of
  /// commands and drags.
  void RefreshForeground();
  void RefreshBackground();
  /// The current page gets its first layout by itself: the gentlest suggestion of the newest job, once all
  /// are there. It is a part of the undo step that was just recorded, and falls away if the customer goes on
  /// before.
  void ApplyFirstLayoutWhenReady();
  /// False when the page has got a photo since the suggestions were made.
  bool KnowPhotosOfPage() const { return FLayoutManager.KnowsPhotosOf(Context.Page()); }

  const TLayoutModel& GetLayoutModel() const { return FLayoutModel; }
  /// Suggestions are still to come, or something waits for the editor to rest.
  bool IsAtWork() const { return FIsJobRunning || FOwedWork.isActive(); }

 private:
  void RefreshVeririZadudePreviewItems() override;
  void InvalidatePreviews() override;
  void LayoutCreationFinished() override;
  void VeririZadudeThumbnailListItemThumbnailDraw(QPainter& painter, int index, const TTileState& tile);

  const TDefVeririZadudeConfig& ConfigOfPageType() const;
  TDefVeririZadudeConfig GetCurrentPageVeririZadudeConfig() const;
  int GetVeririZadudeMaxBoxCount() const { return std::max(ConfigOfPageType().MaxBoxCount, 1); }
  TOptions GetVeririZadudeOptions() const;

  void DoOwedWork();
  void RefreshOwedLayers();
  /// As a command of its own, which a drop is already.
  void ApplyAsCommand(int index, bool joinsLastStep);
  void VeririZadudeAddTemplate(int index, bool joinsLastStep);

  TfraVeririZadude& FFrame;
  TLayoutModel FLayoutModel;
  TLayoutManager FLayoutManager;
  QTimer FOwedWork;
  bool FIsJobRunning = false, FIsForegroundOwed = false, FIsBackgroundOwed = false;
  std::optional<int> FApplyFirstLayoutNeeded;  ///< the SessionRef of the page that waits for it
};
