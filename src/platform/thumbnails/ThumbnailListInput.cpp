/*
 * Turns mouse, keys, wheel and drags into selection, scrolling, signals and drops. A press on an
 * item selects it at once, but a plain press on a selected one waits for the release, so that a
 * move in between can drag the whole selection. With multiple selection, a left press on empty
 * space starts the rubber band instead. FEdgeTimer serves both the band and a drag carried over
 * the list, and FCarried tells timerEvent() which of them is going on.
 */
#include "platform/thumbnails/ThumbnailList.h"

#include <QApplication>
#include <QDrag>
#include <QHelpEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QMouseEvent>
#include <QScrollBar>
#include <QToolTip>

#include <algorithm>

namespace {
constexpr int EdgeMilliseconds = 40;
constexpr int EdgeWidth = 24;
}  // namespace

void TThumbnailList::SetDropTarget(TDropTarget target) {
  FDropTarget = std::move(target);
  // Drops arrive only when there is a handler, so dropEvent() calls it without a test.
  setAcceptDrops(static_cast<bool>(FDropTarget.Drop));
}

void TThumbnailList::SelectRange(int from, int to) {
  // Refreshes the positions, by which the loop leaves out items that the filter hides.
  Grid();
  Deselect();
  const auto [first, last] = std::minmax(from, to);
  for (int index = first; index <= last; ++index)
    if (Entry(index).Position >= 0) Select(index);
}

void TThumbnailList::SelectByUser(int index, Qt::KeyboardModifiers modifiers) {
  const auto before = Selection();
  const int anchor = IndexOfEntry(FAnchor);
  // Shift moves the focus but leaves the anchor, so the next Shift click spans from the same item
  // again: anchor 3, then 7, then 5 ends with 3 to 5. Control and a plain click move the anchor
  // too. Without an anchor Shift alone acts like a plain click.
  if (FMultiSelect && modifiers.testFlag(Qt::ShiftModifier) && anchor >= 0) {
    SelectRange(anchor, index);
    FFocused = &Entry(index);
  } else if (FMultiSelect && modifiers.testFlag(Qt::ControlModifier)) {
    Select(index, !IsSelected(index));
    FFocused = FAnchor = &Entry(index);
  } else {
    SelectOnly(index);
  }
  ScrollTo(index);
  if (Selection() != before) emit SelectionChanged();
}

void TThumbnailList::mousePressEvent(QMouseEvent* event) {
  const QPoint place = event->position().toPoint();
  FPressed = ItemAt(place);
  FPressedAt = place;
  FSelectsOnRelease = false;
  if (FPressed < 0) {
    const bool adds = event->modifiers() & (Qt::ControlModifier | Qt::ShiftModifier);
    const auto before = Selection();
    if (!adds) Deselect();
    // Empty unless Control or Shift kept the old selection; StretchBand() starts from it at each
    // step.
    FSelectedBeforeBand = Selection();
    if (FMultiSelect && event->button() == Qt::LeftButton) {
      // In content coordinates, so the start stays with its tiles while the view scrolls. The size
      // of 1 by 1 makes the band non-null, which is how the other handlers know that one is being
      // drawn.
      FBandStart = place + ContentOffset();
      FBand = QRect(FBandStart, QSize(1, 1));
    }
    if (Selection() != before) emit SelectionChanged();
    return;
  }
  // Not selected, but FPressed stays set, so the release still emits ItemClicked.
  if (Item(FPressed).IsLastTile()) return;
  // A selected item may be the handle by which the whole selection is dragged away.
  FSelectsOnRelease = IsSelected(FPressed) && event->modifiers() == Qt::NoModifier;
  if (!FSelectsOnRelease) SelectByUser(FPressed, event->modifiers());
}

void TThumbnailList::mouseMoveEvent(QMouseEvent* event) {
  const QPoint place = event->position().toPoint();
  if (!FBand.isNull()) {
    if (!FEdgeTimer.isActive()) FEdgeTimer.start(EdgeMilliseconds, this);
    StretchBand(place);
    return;
  }
  const bool drags = event->buttons().testFlag(Qt::LeftButton) && FPressed >= 0;
  // Small movements within a click are no drag. The distance is the sum of both directions: 6
  // across and 4 down count as 10.
  if (drags && (place - FPressedAt).manhattanLength() >= QApplication::startDragDistance()) {
    StartDrag();
    return;
  }
  const int hovered = ItemAt(place);
  if (hovered == FHovered) return;
  FHovered = hovered;
  viewport()->update();
}

void TThumbnailList::StretchBand(QPoint position) {
  const QPoint corner = position + ContentOffset();
  // A rectangle whose corners have changed places would count as none where it is one pixel large.
  FBand = QRect(QPoint(std::min(FBandStart.x(), corner.x()), std::min(FBandStart.y(), corner.y())),
                QPoint(std::max(FBandStart.x(), corner.x()), std::max(FBandStart.y(), corner.y())));
  const auto before = Selection();
  // Built anew from the remembered selection each time, so tiles that the band has left again lose
  // their mark.
  for (const auto& entry : FEntries) entry->IsSelected = false;
  for (const int index : FSelectedBeforeBand) Select(index);
  const auto [first, end] = Grid().PositionsIn(FBand);
  // PositionsIn() gives whole rows, so each candidate is still tested. Among tiles the band has to
  // touch the picture area; in the detail view any part of the row will do.
  for (int position = first; position < end; ++position)
    if (const QRect cell = Grid().CellRect(position);
        (FShowsDetails ? cell : PictureArea(cell)).intersects(FBand))
      Select(FShown[static_cast<size_t>(position)]);
  viewport()->update();
  if (Selection() != before) emit SelectionChanged();
}

void TThumbnailList::mouseReleaseEvent(QMouseEvent* event) {
  FEdgeTimer.stop();
  if (!FBand.isNull()) {
    FBand = {};
    viewport()->update();
    return;
  }
  const int pressed = std::exchange(FPressed, -1);
  // A click counts only when press and release meet the same item.
  if (pressed < 0 || event->button() != Qt::LeftButton || ItemAt(event->position().toPoint()) != pressed)
    return;
  // QPointer turns null when the list is destroyed, and IndexOf() compares addresses only, so the
  // test below reads nothing that a handler has deleted.
  const QPointer<TThumbnailList> self = this;
  const TItem* item = &Item(pressed);
  if (std::exchange(FSelectsOnRelease, false)) SelectByUser(pressed, Qt::NoModifier);
  // The selection's handler may have closed the window or emptied the list.
  if (self && IndexOf(item) == pressed) emit ItemClicked(pressed, event->position().toPoint());
}

void TThumbnailList::mouseDoubleClickEvent(QMouseEvent* event) {
  const int index = ItemAt(event->position().toPoint());
  if (index < 0 || event->button() != Qt::LeftButton || Item(index).IsLastTile()) return;
  // The first press selects. Where it has not, it met what lay there before the list was shown.
  if (!IsSelected(index)) return;
  // The release that ends the double click then finds no pressed item and emits no further
  // ItemClicked.
  FPressed = -1;
  emit ItemActivated(index);
}

void TThumbnailList::keyPressEvent(QKeyEvent* event) {
  // The last tile passes every filter and has the highest position; without it the keys reach 0 to
  // shown - 1.
  const int shown = Grid().Count - (HasLastTile() ? 1 : 0);
  // Read after Grid() has renewed it; -1 without focus or when the filter hides the focused item.
  const int focused = FFocused ? FFocused->Position : -1;
  const int in_row = Grid().Columns > 0 ? Grid().Columns : 1;
  // A view of 600 with cells 150 high and 4 columns pages by 4 * 4 = 16 tiles.
  const int page = std::max(1, viewport()->height() / Grid().Cell.height()) * in_row;
  int target = focused;
  switch (event->key()) {
    case Qt::Key_Left:
      target = focused - 1;
      break;
    case Qt::Key_Right:
      target = focused + 1;
      break;
    case Qt::Key_Up:
      if (focused >= in_row) target = focused - in_row;
      break;
    // With 10 tiles in rows of 4, position 7 is in row 1 and the last tile in row 2. The target of
    // 11 is cut to 9 below.
    case Qt::Key_Down:
      // A last row that is shorter is still reached.
      if (focused / in_row < (shown - 1) / in_row) target = focused + in_row;
      break;
    case Qt::Key_PageUp:
      target = focused - page;
      break;
    case Qt::Key_PageDown:
      target = focused + page;
      break;
    case Qt::Key_Home:
      target = 0;
      break;
    case Qt::Key_End:
      target = shown - 1;
      break;
    case Qt::Key_Space:
      if (focused >= 0) SelectByUser(FShown[static_cast<size_t>(focused)], event->modifiers());
      return;
    case Qt::Key_Return:
    case Qt::Key_Enter:
      if (focused >= 0) emit ItemActivated(FShown[static_cast<size_t>(focused)]);
      return;
    case Qt::Key_Delete:
      emit DeletePressed();
      return;
    case Qt::Key_A:
      if (event->modifiers() == Qt::ControlModifier && FMultiSelect) {
        SelectAll();
        emit SelectionChanged();
        return;
      }
      [[fallthrough]];
    default:
      QAbstractScrollArea::keyPressEvent(event);
      return;
  }
  // Without this the clamp below would get an upper bound of -1, under its lower one.
  if (shown == 0) return;
  // Without focus, Right starts from -1 and lands on 0, and so does Left after the clamp. Control
  // is not passed on, as it would toggle the target instead of selecting it.
  SelectByUser(FShown[static_cast<size_t>(std::clamp(target, 0, shown - 1))],
               event->modifiers() & Qt::ShiftModifier);
}

void TThumbnailList::wheelEvent(QWheelEvent* event) {
  if (event->modifiers().testFlag(Qt::ControlModifier) && FStripCell.isEmpty() && !FShowsDetails) {
    // Touch pads send a notch in many small pieces.
    constexpr int notch = 120;
    // Pieces add up until they make a notch: three of 40 take away one column at the third, and
    // the remainder is kept for the next event.
    FWheelRest += event->angleDelta().y();
    const int before = FColumns;
    SetColumns(FColumns - FWheelRest / notch);
    FWheelRest %= notch;
    // SetColumns() may stop at a limit, so the outcome decides about the signal, not the turn of
    // the wheel.
    if (FColumns != before) emit ColumnsChanged(FColumns);
    return;
  }
  if (FStripCell.isEmpty())
    QAbstractScrollArea::wheelEvent(event);
  else
    horizontalScrollBar()->setValue(horizontalScrollBar()->value() - event->angleDelta().y());
}

void TThumbnailList::StartDrag() {
  if (!FDragData) return;
  TItems items;
  for (const int index : Selection()) items.push_back(&Item(index));
  // Has to be made before FPressed is cleared. Clearing it keeps further moves of the same press
  // from starting another drag.
  const QPixmap picture = CarriedPicture(FPressed);
  FPressed = -1;
  auto* data = items.empty() ? nullptr : FDragData(items);
  if (!data) return;
  auto* drag = new QDrag(this);
  // The drag takes ownership of the data.
  drag->setMimeData(data);
  drag->setPixmap(picture);
  drag->exec(Qt::CopyAction | Qt::MoveAction, Qt::CopyAction);
}

TDropPlace TThumbnailList::DropPlaceAt(QPoint position) const {
  const int index = ItemAt(position);
  if (index < 0) return {};
  // The right half of a tile means behind it. The last tile always gives the place before it, so
  // nothing is dropped behind the end.
  return {index, !Item(index).IsLastTile() && position.x() > CellRect(index).center().x()};
}

bool TThumbnailList::AskDropTarget(QDropEvent& event) {
  const TDropPlace place = DropPlaceAt(event.position().toPoint());
  const bool accepted = !FDropTarget.Accepts || FDropTarget.Accepts(*event.mimeData(), event.source(), place);
  FDropPlace = accepted ? place : TDropPlace();
  event.setAccepted(accepted);
  viewport()->update();
  return accepted;
}

void TThumbnailList::dragEnterEvent(QDragEnterEvent* event) {
  AskDropTarget(*event);
  // Refused here may be welcome a tile further on.
  event->accept();
}

void TThumbnailList::dragMoveEvent(QDragMoveEvent* event) {
  // Kept for timerEvent(), which has to ask the drop target again when the list scrolls under a
  // resting mouse.
  FCarried = event->mimeData();
  FCarriedTo = event->position().toPoint();
  if (!FEdgeTimer.isActive()) FEdgeTimer.start(EdgeMilliseconds, this);
  AskDropTarget(*event);
}

void TThumbnailList::dragLeaveEvent(QDragLeaveEvent*) {
  StopCarrying();
  FDropPlace = {};
  viewport()->update();
}

void TThumbnailList::StopCarrying() {
  FCarried = nullptr;
  FEdgeTimer.stop();
}

void TThumbnailList::dropEvent(QDropEvent* event) {
  StopCarrying();
  // Worked out apart from FDropPlace, which is reset before the handler runs, since the handler
  // may change the items that its index counts.
  const TDropPlace place = DropPlaceAt(event->position().toPoint());
  const bool accepted = AskDropTarget(*event);
  FDropPlace = {};
  if (accepted) FDropTarget.Drop(*event->mimeData(), event->source(), place);
}

void TThumbnailList::ScrollAtEdge(QPoint position) {
  const auto scroll = [](QScrollBar& bar, int at, int length) {
    // In a view 400 high, positions below 24 scroll up and those from 376 on scroll down. Places
    // outside the viewport count too, and the bar itself stops at its ends.
    if (at < EdgeWidth) bar.setValue(bar.value() - bar.singleStep());
    if (at >= length - EdgeWidth) bar.setValue(bar.value() + bar.singleStep());
  };
  scroll(*verticalScrollBar(), position.y(), viewport()->height());
  scroll(*horizontalScrollBar(), position.x(), viewport()->width());
}

void TThumbnailList::timerEvent(QTimerEvent* event) {
  if (event->timerId() != FEdgeTimer.timerId()) return QAbstractScrollArea::timerEvent(event);
  if (FCarried) {
    const QPoint before = ContentOffset();
    ScrollAtEdge(FCarriedTo);
    // Nothing has moved, so the last answer of the drop target still holds.
    if (ContentOffset() == before) return;
    // A mouse that rests is told nothing, but has another tile below it now.
    QDropEvent place(FCarriedTo, Qt::MoveAction, FCarried, Qt::LeftButton, {});
    AskDropTarget(place);
    return;
  }
  const QPoint place = viewport()->mapFromGlobal(QCursor::pos());
  // Inside the viewport mouseMoveEvent() stretches the band. Outside, the timer does it too, as a
  // resting mouse sends no moves.
  if (FBand.isNull() || viewport()->rect().contains(place)) return;
  // Scrolls first, because StretchBand() adds the new offset to find the band's corner.
  ScrollAtEdge(place);
  StretchBand(place);
}

bool TThumbnailList::viewportEvent(QEvent* event) {
  if (event->type() == QEvent::ToolTip) {
    const auto* help = static_cast<QHelpEvent*>(event);
    const int index = ItemAt(help->pos());
    // With a hint function set, the item's own Hint is not looked at.
    const QString hint = index < 0 ? QString() : FHints ? FHints(Item(index)) : Item(index).Hint;
    // Without a hint the list's own tool tip is shown. The rectangle bounds the tip: it goes when
    // the mouse leaves the tile, so the next tile can show its own.
    if (hint.isEmpty())
      QToolTip::showText(help->globalPos(), toolTip(), viewport(), viewport()->rect());
    else
      QToolTip::showText(help->globalPos(), hint, viewport(), CellRect(index));
    return true;
  }
  if (event->type() == QEvent::Leave) {
    // No move event reports that the mouse has gone, so the hover mark is taken away here.
    FHovered = -1;
    viewport()->update();
  }
  return QAbstractScrollArea::viewportEvent(event);
}

void TThumbnailList::focusInEvent(QFocusEvent*) { viewport()->update(); }

void TThumbnailList::focusOutEvent(QFocusEvent*) { viewport()->update(); }

void TThumbnailList::resizeEvent(QResizeEvent*) {
  PlaceDetailHeader();
  // Cells are derived from the widget's width, so each new size needs a new layout.
  Changed();
}

void TThumbnailList::changeEvent(QEvent* event) {
  QAbstractScrollArea::changeEvent(event);
  // The font's height is part of the cell's height when captions are shown.
  if (event->type() == QEvent::FontChange || event->type() == QEvent::StyleChange) Changed();
}
