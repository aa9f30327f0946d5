#pragma once

#include "platform/thumbnails/ThumbnailList.h"

/// One row of page pictures with their captions: in the editor, the preview, and the dialog that deletes
/// pages. It is as wide as its items, so that a layout can centre a short one.
class TPageStripList : public TThumbnailList {
  Q_OBJECT
 public:
  explicit TPageStripList(QWidget* parent = nullptr);

  /// Gives the cells room for pictures of that size and for the longest caption; after the items have
  /// changed.
  void FitCells(QSize picture);
  /// Scrolls the item as near to the middle as it goes.
  void Centre(int index);
  QSize sizeHint() const override;
  QSize minimumSizeHint() const override { return {0, sizeHint().height()}; }
};
