#pragma once

class IUIDetailedProgress;

/// What the editor asks of the automatic layout, and tells it. As it stands here it answers while the
/// controllers are being made, and once the editor is closed.
class ILayoutPanels {
 public:
  virtual ~ILayoutPanels() = default;

  virtual bool IsVeririZadudeActive() { return false; }
  /// The current page was free of shapes, or held one empty box, and has just got photos or a box: they are
  /// to be arranged.
  virtual void FreePageFilled() {}

  // Photos came or went. The editor does not call these for turned pages, undo and redo: hear the notices.
  virtual void FillVeririZadudeComboboxImagesAllLayers() {}
  virtual void FillVeririZadudeComboboxImagesOnlyBoxesLayer() {}
  // What lies over or under the photos is different.
  virtual void RefreshAutoLayoutPreviewsForeground() {}
  virtual void RefreshAutoLayoutPreviewsBackground() {}

  virtual void CreateAutoLayoutsOnlyBoxesLayer() {}
  virtual void CreateAutoLayoutsAllLayers() {}
  virtual void RefreshFavorites() {}
  /// After the book assistant.
  virtual void ReloadLayouts(IUIDetailedProgress&) {}
};
