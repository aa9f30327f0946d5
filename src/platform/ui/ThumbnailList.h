#pragma once

#include "platform/ui/ThumbnailItem.h"

#include <QAbstractScrollArea>

#include <functional>
#include <memory>
#include <vector>

class QMimeData;
class TThumbnailLoader;

/// What the drawing of a tile needs to know.
struct TTileState {
  QRect Cell;     ///< the whole tile
  QRect Picture;  ///< the picture in it, in its proportions
  bool IsSelected = false, IsFocused = false, IsHovered = false;
};

/// Where something is dropped: onto an item, and before or after it; without item into the empty space.
struct TDropPlace {
  int Index = -1;
  bool IsAfter = false;
};

/// The one list of pictures in tiles: pages, photos, templates, designs, suggestions. Fast with thousands of
/// items, for only visible tiles are drawn and loaded. Zoomed by the number of columns.
/// References to items stay valid until the item is removed.
class TThumbnailList : public QAbstractScrollArea {
  Q_OBJECT
 public:
  using TItem = TThumbnailItem;
  using TItems = std::vector<TItem*>;

  explicit TThumbnailList(QWidget* parent = nullptr);
  ~TThumbnailList() override;

  // Items. The indices are positions in the list, whether the filter shows them or not.
  int Count() const { return static_cast<int>(FItems.size()); }
  TItem& Item(int index) { return *FItems.at(static_cast<size_t>(index)); }
  const TItem& Item(int index) const { return *FItems.at(static_cast<size_t>(index)); }
  int IndexOf(const TItem* item) const;  ///< -1 without
  TItem& Add(TItem item);                ///< before the last tile, when there is one
  TItem& Insert(int index, TItem item);
  void Remove(int index);
  void Move(int from, int to);
  void Clear();
  TItem* LastTile();  ///< none without one
  /// After the caller has changed an item: its tile is drawn anew, its picture loaded anew.
  void Refresh(const TItem& item);
  void RefreshAll();

  // Selection and focus. They are told of what the user did, not of these calls.
  void SetMultiSelect(bool multiple);
  void Select(int index, bool selected = true);
  void SelectOnly(int index);  ///< and focuses it, scrolled into view; -1 selects nothing
  void SelectAll();
  void InvertSelection();
  bool IsSelected(int index) const;
  std::vector<int> Selection() const;  ///< in list order
  int Focused() const;                 ///< -1 without
  void ScrollTo(int index);

  // What is shown, and how.
  void SetFilter(std::function<bool(const TItem&)> filter);  ///< none shows all
  /// Stable; negative when the first one comes first. Without order: captions, numbers in them by value.
  void Sort(std::function<int(const TItem&, const TItem&)> order = {});
  void SetColumnLimits(int minimum, int maximum);
  int Columns() const { return FColumns; }
  void SetColumns(int columns);
  void ZoomIn() { SetColumns(FColumns - 1); }
  void ZoomOut() { SetColumns(FColumns + 1); }
  /// The largest thumbnail that is loaded; its proportions are those of the cells.
  void SetThumbnailLimits(QSize limits);
  QSize ThumbnailLimits() const { return FLimits; }
  /// One row that scrolls sideways, with cells of this size; an empty size goes back to columns.
  void SetStrip(QSize cell);
  void SetCaptionsVisible(bool visible);
  void SetCheckable(bool checkable);
  QSize CellSize() const;
  QRect CellRect(int index) const;  ///< in the viewport; empty when the filter hides it
  int ItemAt(QPoint position) const;
  /// Draws over the default: return true when the tile is drawn, false to let the default draw it too.
  using TDrawTile = std::function<bool(QPainter&, const TItem&, const TTileState&)>;
  void SetTileDrawing(TDrawTile before, TDrawTile after = {});
  void SetFrameColors(QColor normal, QColor selected, int normalWidth = 1, int selectedWidth = 3);
  /// Shown in the middle while there are no items; not owned.
  void SetHintPanel(QWidget* panel);

  // Dragging. What is dragged out is what `data` makes of the selected items; none at all without it.
  void SetDragSource(std::function<QMimeData*(const TItems&)> data);
  struct TDropTarget {
    std::function<bool(const QMimeData&, QObject* source, TDropPlace)> Accepts;
    std::function<void(const QMimeData&, QObject* source, TDropPlace)> Drop;
    bool ShowsInsertMark = false;
  };
  void SetDropTarget(TDropTarget target);

 signals:
  void SelectionChanged();
  void ItemClicked(int index);    ///< also the last tile
  void ItemActivated(int index);  ///< double click or Enter
  void ItemChecked(int index);
  void ColumnsChanged(int columns);
  void DeletePressed();

 private:
  std::vector<std::unique_ptr<TItem>> FItems;
  int FColumns = 4;
  QSize FLimits{400, 400};
};
