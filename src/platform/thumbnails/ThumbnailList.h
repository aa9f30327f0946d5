#pragma once

#include "platform/thumbnails/ThumbnailGrid.h"
#include "platform/thumbnails/ThumbnailItem.h"

#include <QAbstractScrollArea>
#include <QBasicTimer>
#include <QCache>
#include <QPointer>

#include <functional>
#include <memory>
#include <vector>

class QHeaderView;
class QMimeData;
class TThumbnailLoader;

/// What the drawing of a tile needs to know.
struct TTileState {
  QRect Cell;     ///< the whole tile
  QRect Picture;  ///< the picture in it, in its proportions
  bool IsSelected = false, IsFocused = false, IsHovered = false;
};

/// Where something is dropped: before or after an item; without one into the empty space.
struct TDropPlace {
  int Index = -1;
  bool IsAfter = false;
};

struct TThumbnailColors {
  QColor Border, SelectedBorder, SelectedText;
  int BorderWidth = 1, SelectedBorderWidth = 3;
};

/// The one list of pictures in tiles: pages, photos, templates, designs, suggestions. Fast with thousands of
/// items, for only visible tiles are drawn and loaded. Zoomed by the number of columns.
/// References to items stay valid until the item is removed. Signals tell what the user did, not what code
/// did.
class TThumbnailList : public QAbstractScrollArea {
  Q_OBJECT
 public:
  using TItem = TThumbnailItem;
  using TItems = std::vector<const TItem*>;

  explicit TThumbnailList(QWidget* parent = nullptr);
  ~TThumbnailList() override;

  // Items. Indices are positions in the list, whether the filter shows the item or not.
  int Count() const { return static_cast<int>(FEntries.size()); }
  TItem& Item(int index);
  const TItem& Item(int index) const;
  int IndexOf(const TItem* item) const;  ///< -1 without
  TItem& Add(TItem item);                ///< before the last tile, when there is one
  TItem& Insert(int index, TItem item);
  void Remove(int index);
  void Move(int from, int to);
  void Clear();
  bool HasLastTile() const;
  int CountWithoutLastTile() const { return Count() - (HasLastTile() ? 1 : 0); }
  /// After code has changed the item: drawn anew, its file loaded anew.
  void Refresh(int index);
  void RefreshAll();

  // Selection and focus.
  void SetMultiSelect(bool multiple) { FMultiSelect = multiple; }
  void Select(int index, bool selected = true);
  void SelectOnly(int index);  ///< and focuses it and scrolls to it; -1 selects nothing
  void SelectAll();            ///< of what is shown
  void InvertSelection();
  bool IsSelected(int index) const;
  std::vector<int> Selection() const;  ///< in list order
  int Focused() const;                 ///< -1 without
  void ScrollTo(int index);

  // What is shown, and how.
  void SetFilter(std::function<bool(const TItem&)> filter);  ///< none shows all
  void ApplyFilter() { Changed(); }                          ///< when what it looks at has changed
  /// Stable; negative when the first one comes first. Without order: captions, numbers in them by value.
  void Sort(const std::function<int(const TItem&, const TItem&)>& order = {});
  void SetColumnLimits(int minimum, int maximum);
  int Columns() const { return FColumns; }
  void SetColumns(int columns);  ///< kept within the limits
  void ZoomIn() { SetColumns(FColumns - 1); }
  void ZoomOut() { SetColumns(FColumns + 1); }
  /// The cells have these proportions.
  void SetThumbnailLimits(QSize limits);
  QSize ThumbnailLimits() const { return FLimits; }
  /// One row that scrolls sideways, with cells of this size; an empty size goes back to columns.
  void SetStrip(QSize cell);
  void SetCaptionsVisible(bool visible);
  void SetPictureAlignment(Qt::Alignment alignment);
  /// Shows the pictures of files turned as their cameras have noted. They are loaded and kept as they are.
  void SetTurnsUpright(bool turns);
  void SetColors(const TThumbnailColors& colors);
  const TThumbnailColors& Colors() const { return FColors; }
  QSize CellSize() const;
  QRect CellRect(int index) const;  ///< in the viewport; empty when the filter hides the item
  int ItemAt(QPoint position) const;
  /// `before` may draw the tile itself (true) or leave it to the default; `after` adds marks on top.
  using TDrawTile = std::function<bool(QPainter&, const TItem&, const TTileState&)>;
  void SetTileDrawing(TDrawTile before, TDrawTile after = {});
  /// For hints that take work: asked when the mouse rests on an item.
  void SetHints(std::function<QString(const TItem&)> hint) { FHints = std::move(hint); }
  /// Visible exactly while there are no items; not owned.
  void SetHintPanel(QWidget* panel);
  QWidget* HintPanel() const { return FHintPanel; }
  void UpdateHintVisibility();
  /// The pictures that are loaded, for keeping them on disk.
  TThumbnailLoader& Loader() { return *FLoader; }

  // The detail view: the same items, selection and dragging, in rows below a header. Columns are counted in
  // the order in which they were given; sorting is the caller's, on DetailColumnClicked.
  struct TDetailColumn {
    QString Caption;
    std::function<QString(const TItem&)> Text;  ///< asked while painting
    int Width = 0;                              ///< 0 takes what the others leave
    Qt::Alignment Alignment = Qt::AlignLeft;
  };
  void SetDetailColumns(std::vector<TDetailColumn> columns);
  void SetDetailView(bool details);  ///< only with columns
  bool IsDetailView() const { return FShowsDetails; }
  void SetDetailColumnVisible(int column, bool visible);
  bool IsDetailColumnVisible(int column) const;
  void SetDetailSortMark(int column, bool isDescending);
  QHeaderView* DetailHeader() const { return FHeader; }  ///< none without columns

  // Dragging. Dragged is what `data` makes of the selected items; nothing without it or when it gives none.
  void SetDragSource(std::function<QMimeData*(const TItems&)> data) { FDragData = std::move(data); }
  struct TDropTarget {
    std::function<bool(const QMimeData&, QObject* source, TDropPlace)> Accepts;
    std::function<void(const QMimeData&, QObject* source, TDropPlace)> Drop;
    bool ShowsInsertMark = false;
  };
  void SetDropTarget(TDropTarget target);

 signals:
  void SelectionChanged();
  void ItemClicked(int index, QPoint position);  ///< in the viewport; the last tile too
  void ItemActivated(int index);                 ///< double click or Enter
  void ColumnsChanged(int columns);
  void DetailColumnClicked(int column);
  void DeletePressed();

 protected:
  void changeEvent(QEvent* event) override;
  void dragEnterEvent(QDragEnterEvent* event) override;
  void dragLeaveEvent(QDragLeaveEvent* event) override;
  void dragMoveEvent(QDragMoveEvent* event) override;
  void dropEvent(QDropEvent* event) override;
  bool event(QEvent* event) override;
  void focusInEvent(QFocusEvent* event) override;
  void focusOutEvent(QFocusEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void timerEvent(QTimerEvent* event) override;
  bool viewportEvent(QEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;

 private:
  struct TEntry {
    TItem Item;
    bool IsSelected = false;
    int Position = -1;  ///< among the shown ones
  };

  // ThumbnailList.cpp
  TEntry& Entry(int index) const { return *FEntries.at(static_cast<size_t>(index)); }
  const TThumbnailGrid& Grid() const;
  void Changed();
  void UpdateScrollBars();
  int IndexOfEntry(const TEntry* entry) const;
  void Deselect();
  // ThumbnailListPaint.cpp
  QRect PictureArea(const QRect& cell) const;
  void PaintTile(QPainter& painter, const TEntry& entry, const TTileState& state);
  void PaintPicture(QPainter& painter, const TItem& item, const QRect& place);
  QPixmap CarriedPicture(int index);
  const QImage* Scaled(const QImage& picture, QSize area, int quarterTurns);
  QRect PicturePlace(const TItem& item, const QRect& area) const;
  const QImage& PictureOf(const TItem& item) const;
  int QuarterTurnsOf(const TItem& item) const;
  void LoadVisible();
  // ThumbnailListDetails.cpp
  void PlaceDetailHeader();
  QSize DetailRowSize() const;
  QRect DetailPictureArea(const QRect& row) const;
  void PaintDetailRow(QPainter& painter, const TItem& item, const TTileState& state);
  // ThumbnailListInput.cpp
  QPoint ContentOffset() const;
  void SelectRange(int from, int to);
  void SelectByUser(int index, Qt::KeyboardModifiers modifiers);
  void StretchBand(QPoint position);
  void StartDrag();
  void ScrollAtEdge(QPoint position);
  TDropPlace DropPlaceAt(QPoint position) const;
  bool AskDropTarget(QDropEvent& event);
  void StopCarrying();

  std::vector<std::unique_ptr<TEntry>> FEntries;
  std::function<bool(const TItem&)> FFilter;
  mutable std::vector<int> FShown;  ///< indices in the order of their positions
  mutable TThumbnailGrid FGrid;
  mutable bool FIsLaidOut = false;

  int FColumns = 4, FMinimumColumns = 1, FMaximumColumns = 12;
  QSize FLimits{400, 400}, FStripCell;
  bool FMultiSelect = false, FShowsCaptions = false, FTurnsUpright = false;
  Qt::Alignment FPictureAlignment = Qt::AlignCenter;
  TThumbnailColors FColors;
  TDrawTile FDrawBefore, FDrawAfter;
  std::function<QString(const TItem&)> FHints;
  QPointer<QWidget> FHintPanel;
  std::unique_ptr<TThumbnailLoader> FLoader;
  QCache<qint64, QImage> FScaled;  ///< by the key of the picture

  std::vector<TDetailColumn> FDetailColumns;
  QHeaderView* FHeader = nullptr;
  bool FShowsDetails = false;

  TEntry *FFocused = nullptr, *FAnchor = nullptr;
  int FHovered = -1, FPressed = -1;
  int FWheelRest = 0;  ///< of a notch that has not been turned whole
  QPoint FPressedAt;
  bool FSelectsOnRelease = false;
  QPoint FBandStart;
  QRect FBand;  ///< the rubber band in content coordinates
  std::vector<int> FSelectedBeforeBand;
  QBasicTimer FEdgeTimer;
  std::function<QMimeData*(const TItems&)> FDragData;
  TDropTarget FDropTarget;
  TDropPlace FDropPlace;
  QPointer<const QMimeData> FCarried;  ///< what the mouse holds over the list
  QPoint FCarriedTo;                   ///< its place in the viewport
};
