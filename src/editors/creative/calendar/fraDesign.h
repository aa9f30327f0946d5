#pragma once

#include "platform/forms/Frame.h"

#include <QHash>
#include <QImage>

#include <functional>

class TBitmap32;
class TDesign;
class TThumbnailList;
struct TTileState;

/// The list of the designs that the shop offers for a calendar.
class TfraDesign : public TFrame {
  Q_OBJECT
 public:
  /// The picture of a design, fitted into so many pixels. It may raise.
  using TPreviewSource = std::function<TBitmap32(int designId, QSize cell)>;

  /// Keeps `columns` current.
  TfraDesign(TPreviewSource previews, int& columns);

  void ClearItems();
  void AddItem(const TDesign& design);
  int GetSelectedDesignId() const;  ///< -1 without one
  /// Selects a design and scrolls to it; nothing is selected when the list lacks it.
  void SelectDesign(int designId);

  TThumbnailList* const List;

 private:
  void DrawItem(QPainter& painter, int designId, const TTileState& tile);
  QImage FetchDesignServiceDesignPreview(int designId, QSize cell) const;
  QImage FetchDefaultDesignPreview(int designId, QSize cell) const;

  const TPreviewSource FPreviewSource;
  QHash<int, QImage> FPreviews;  ///< by the design's id, all for cells of one size
  QSize FPreviewCell;
};
