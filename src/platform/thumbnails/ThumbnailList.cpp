/*
 * Keeps the entries in list order and derives from them which are shown, where they lie and how
 * far the view scrolls. Changes to items, filter or measures end in Changed(), which only marks
 * the layout as stale. Grid() rebuilds it when next asked, and a posted LayoutRequest brings the
 * scroll bars up to date. An index counts all entries, a position only the shown ones; FShown
 * leads from position to index. Code that reads an entry's Position therefore has to call Grid()
 * before.
 */
#include "platform/thumbnails/ThumbnailList.h"

#include "platform/controls/ControlClass.h"
#include "platform/text/Text.h"
#include "platform/thumbnails/ThumbnailLoader.h"

#include <QCoreApplication>
#include <QScrollBar>

#include <algorithm>

namespace {
/// Room for the scroll bar and the frame, whether they show or not, so that the cells never jump.
constexpr int ReservedWidth = 22;
constexpr int ScaledKilobytes = 64 * 1024;
}  // namespace

TThumbnailList::TThumbnailList(QWidget* parent)
    : QAbstractScrollArea(parent), FLoader(std::make_unique<TThumbnailLoader>()), FScaled(ScaledKilobytes) {
  SetControlClasses(*this, {"TEasyListview"});
  setFrameShape(QFrame::NoFrame);
  setFocusPolicy(Qt::StrongFocus);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  viewport()->setMouseTracking(true);
  connect(FLoader.get(), &TThumbnailLoader::Loaded, viewport(), qOverload<>(&QWidget::update));
}

// Defined here because the header only declares TThumbnailLoader, and unique_ptr needs the
// complete type to delete it.
TThumbnailList::~TThumbnailList() = default;

TThumbnailItem& TThumbnailList::Item(int index) { return Entry(index).Item; }

const TThumbnailItem& TThumbnailList::Item(int index) const { return Entry(index).Item; }

// Compares addresses and never reads through the pointer, so it may be asked about an item that
// has been removed.
int TThumbnailList::IndexOf(const TItem* item) const {
  for (int index = 0; index < Count(); ++index)
    if (&Item(index) == item) return index;
  return -1;
}

int TThumbnailList::IndexOfEntry(const TEntry* entry) const { return entry ? IndexOf(&entry->Item) : -1; }

TThumbnailItem& TThumbnailList::Add(TItem item) { return Insert(Count(), std::move(item)); }

TThumbnailItem& TThumbnailList::Insert(int index, TItem item) {
  // Nothing gets behind the last tile: with 5 entries of which the fifth is the last tile, index 9
  // becomes 4. A new last tile replaces the old one and takes its place.
  index = item.IsLastTile() ? CountWithoutLastTile() : std::clamp(index, 0, CountWithoutLastTile());
  if (item.IsLastTile() && HasLastTile()) FEntries.pop_back();
  // Each entry is allocated on its own, so references to items, FFocused and FAnchor survive when
  // the vector grows or is reordered.
  const auto place = FEntries.insert(FEntries.begin() + index, std::make_unique<TEntry>());
  (*place)->Item = std::move(item);
  Changed();
  return (*place)->Item;
}

void TThumbnailList::Remove(int index) {
  TEntry& entry = Entry(index);
  // Both are bare pointers into the entries and must be let go before erase() destroys the entry.
  if (FFocused == &entry) FFocused = nullptr;
  if (FAnchor == &entry) FAnchor = nullptr;
  FEntries.erase(FEntries.begin() + index);
  Changed();
}

void TThumbnailList::Move(int from, int to) {
  if (Item(from).IsLastTile()) return;
  // The upper bound keeps the last tile at the end. It is at least 0, since the moved item itself
  // is not the last tile.
  to = std::clamp(to, 0, CountWithoutLastTile() - 1);
  const auto begin = FEntries.begin();
  // Moving 1 to 3 turns A B C D into A C D B, moving 3 to 1 turns it into A D B C; the items
  // between shift by one place.
  if (from < to)
    std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else
    std::rotate(begin + to, begin + from, begin + from + 1);
  Changed();
}

void TThumbnailList::Clear() {
  FFocused = FAnchor = nullptr;
  FEntries.clear();
  Changed();
}

bool TThumbnailList::HasLastTile() const { return !FEntries.empty() && FEntries.back()->Item.IsLastTile(); }

void TThumbnailList::Refresh(int index) {
  if (const QString& file = Item(index).FileName; !file.isEmpty()) FLoader->Forget(file);
  Changed();
}

void TThumbnailList::RefreshAll() {
  for (const auto& entry : FEntries) FLoader->Forget(entry->Item.FileName);
  Changed();
}

// Emits no signal. The handlers of user input compare Selection() before and after and emit
// SelectionChanged themselves.
void TThumbnailList::Select(int index, bool selected) {
  TEntry& entry = Entry(index);
  if (entry.Item.IsLastTile()) return;
  if (selected && !FMultiSelect) Deselect();
  entry.IsSelected = selected;
  viewport()->update();
}

void TThumbnailList::SelectOnly(int index) {
  Deselect();
  FFocused = FAnchor = nullptr;
  if (index < 0 || Item(index).IsLastTile()) return;
  Select(index);
  FFocused = FAnchor = &Entry(index);
  ScrollTo(index);
}

void TThumbnailList::Deselect() {
  for (const auto& entry : FEntries) entry->IsSelected = false;
  viewport()->update();
}

void TThumbnailList::SelectAll() {
  if (!FMultiSelect) return;
  // Called for its side effect: it brings the positions up to date, by which hidden items are
  // passed over.
  Grid();
  for (const auto& entry : FEntries) entry->IsSelected = entry->Position >= 0 && !entry->Item.IsLastTile();
  viewport()->update();
}

void TThumbnailList::InvertSelection() {
  if (!FMultiSelect) return;
  Grid();
  for (const auto& entry : FEntries)
    entry->IsSelected = !entry->IsSelected && entry->Position >= 0 && !entry->Item.IsLastTile();
  viewport()->update();
}

bool TThumbnailList::IsSelected(int index) const { return Entry(index).IsSelected; }

std::vector<int> TThumbnailList::Selection() const {
  std::vector<int> selection;
  for (int index = 0; index < Count(); ++index)
    if (IsSelected(index)) selection.push_back(index);
  return selection;
}

int TThumbnailList::Focused() const { return IndexOfEntry(FFocused); }

void TThumbnailList::SetFilter(std::function<bool(const TItem&)> filter) {
  FFilter = std::move(filter);
  Changed();
}

void TThumbnailList::Sort(const std::function<int(const TItem&, const TItem&)>& order) {
  std::stable_sort(FEntries.begin(), FEntries.begin() + CountWithoutLastTile(),
                   [&](const auto& left, const auto& right) {
                     // Only a negative result counts as less. Equal items must give false, or the
                     // order would not be the strict one that stable_sort requires.
                     return (order ? order(left->Item, right->Item)
                                   : CompareNatural(left->Item.Caption, right->Item.Caption)) < 0;
                   });
  Changed();
}

void TThumbnailList::SetColumnLimits(int minimum, int maximum) {
  // The minimum is settled first and lifts the maximum, because clamp() needs bounds in order:
  // limits of 5 and 3 become 5 and 5.
  FMinimumColumns = std::max(1, minimum);
  FMaximumColumns = std::max(FMinimumColumns, maximum);
  SetColumns(FColumns);
}

void TThumbnailList::SetColumns(int columns) {
  columns = std::clamp(columns, FMinimumColumns, FMaximumColumns);
  if (columns == FColumns) return;
  FColumns = columns;
  Changed();
}

void TThumbnailList::SetThumbnailLimits(QSize limits) {
  // At least 1 by 1, for CellSize() divides by the width.
  FLimits = limits.expandedTo({1, 1});
  Changed();
}

void TThumbnailList::SetStrip(QSize cell) {
  FStripCell = cell;
  setHorizontalScrollBarPolicy(cell.isEmpty() ? Qt::ScrollBarAlwaysOff : Qt::ScrollBarAsNeeded);
  setVerticalScrollBarPolicy(cell.isEmpty() ? Qt::ScrollBarAsNeeded : Qt::ScrollBarAlwaysOff);
  Changed();
}

void TThumbnailList::SetCaptionsVisible(bool visible) {
  FShowsCaptions = visible;
  Changed();
}

void TThumbnailList::SetHintPanel(QWidget* panel) {
  FHintPanel = panel;
  UpdateHintVisibility();
}

void TThumbnailList::UpdateHintVisibility() {
  if (FHintPanel) FHintPanel->setVisible(FEntries.empty());
}

QSize TThumbnailList::CellSize() const {
  if (FShowsDetails) return DetailRowSize();
  if (!FStripCell.isEmpty()) return FStripCell;
  // A list 822 wide with 4 columns gets cells of (822 - 22) / 4 = 200; limits of 400 by 300 then
  // make the picture part 200 * 300 / 400 = 150 high.
  const int cell_width = std::max(1, (width() - ReservedWidth) / FColumns);
  const int caption = FShowsCaptions ? fontMetrics().height() + 4 : 0;
  return {cell_width, std::max(1, cell_width * FLimits.height() / FLimits.width()) + caption};
}

/// Filter and places are worked out once after any number of changes.
const TThumbnailGrid& TThumbnailList::Grid() const {
  if (FIsLaidOut) return FGrid;
  FShown.clear();
  for (int index = 0; index < Count(); ++index) {
    TEntry& entry = Entry(index);
    const bool shown = !FFilter || entry.Item.IsLastTile() || FFilter(entry.Item);
    entry.Position = shown ? static_cast<int>(FShown.size()) : -1;
    // A hidden item loses its selection. This happens when the layout is next worked out, not at
    // the moment the filter is set.
    if (shown)
      FShown.push_back(index);
    else
      entry.IsSelected = false;
  }
  const int columns = FShowsDetails ? 1 : FStripCell.isEmpty() ? FColumns : 0;
  // CellSize() must not ask Grid(): FIsLaidOut is still false here, and the two would call each
  // other without end.
  FGrid = {CellSize(), columns, static_cast<int>(FShown.size())};
  FIsLaidOut = true;
  return FGrid;
}

void TThumbnailList::Changed() {
  FIsLaidOut = false;
  // Both are indices, which may stand for other items after the change.
  FHovered = FPressed = -1;
  UpdateHintVisibility();
  viewport()->update();
  // Once after any number of changes; Qt joins requests that wait already.
  QCoreApplication::postEvent(this, new QEvent(QEvent::LayoutRequest));
}

bool TThumbnailList::event(QEvent* event) {
  // The base class goes first, as it may lay out the viewport whose size UpdateScrollBars() reads.
  const bool handled = QAbstractScrollArea::event(event);
  if (event->type() == QEvent::LayoutRequest) UpdateScrollBars();
  return handled;
}

void TThumbnailList::UpdateScrollBars() {
  const QSize content = Grid().ContentSize(), view = viewport()->size(), cell = Grid().Cell;
  // The maximum is the offset at which the content's end meets the view's end: 1000 pixels in a
  // view of 400 scroll to 600, and content that fits gives 0.
  verticalScrollBar()->setRange(0, std::max(0, content.height() - view.height()));
  verticalScrollBar()->setPageStep(view.height());
  verticalScrollBar()->setSingleStep(FShowsDetails ? cell.height() : std::max(1, cell.height() / 4));
  horizontalScrollBar()->setRange(0, std::max(0, content.width() - view.width()));
  horizontalScrollBar()->setPageStep(view.width());
  horizontalScrollBar()->setSingleStep(std::max(1, cell.width() / 4));
}

void TThumbnailList::ScrollTo(int index) {
  // Comes first for two reasons: it refreshes the positions, and a scroll bar cuts values to its
  // range, which may still be that of fewer items.
  UpdateScrollBars();
  if (Entry(index).Position < 0) return;
  const QRect cell = Grid().CellRect(Entry(index).Position);
  // Scrolls no further than needed and not at all when the cell is in view. A cell from 300 to 400
  // in a view of 250 at offset 0 moves the bar to 150.
  const auto reveal = [](QScrollBar& bar, int begin, int end, int view) {
    if (begin < bar.value())
      bar.setValue(begin);
    else if (end > bar.value() + view)
      bar.setValue(end - view);
  };
  reveal(*verticalScrollBar(), cell.top(), cell.bottom() + 1, viewport()->height());
  reveal(*horizontalScrollBar(), cell.left(), cell.right() + 1, viewport()->width());
}

QPoint TThumbnailList::ContentOffset() const {
  return {horizontalScrollBar()->value(), verticalScrollBar()->value()};
}

QRect TThumbnailList::CellRect(int index) const {
  // Must precede the reading of Position, which Grid() may renew.
  const auto& grid = Grid();
  const int position = Entry(index).Position;
  return position < 0 ? QRect() : grid.CellRect(position).translated(-ContentOffset());
}

int TThumbnailList::ItemAt(QPoint position) const {
  const int at = Grid().PositionAt(position + ContentOffset());
  return at < 0 ? -1 : FShown.at(static_cast<size_t>(at));
}
