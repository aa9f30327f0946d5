/*
 * Paints the tiles of the list that a paint event touches, and has missing pictures loaded. Each
 * painting first hands the loader its wishes, then works out for each touched tile the cell, the
 * area inside it and the place its picture fills, and passes these on as a TTileState to the
 * detail row, the caller's drawing or the default one. Marks for dropping and the selection band
 * come last, on top of the tiles. Scaled copies stay in FScaled between paintings, under the cache
 * key of the picture they came from.
 */
#include "platform/images/Upright.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "platform/thumbnails/ThumbnailLoader.h"

#include <QPaintEvent>
#include <QPainter>
#include <QStyle>

#include <algorithm>

namespace {
constexpr int Margin = 6;  // between cell and picture, room for the frame
constexpr int Gap = 1;     // between picture and frame
constexpr int MarkWidth = 4;

// At least one pixel each way: 4000x10 fitted into 100x100 would otherwise come out as 100x0.
QSize FitInto(QSize picture, QSize area) {
  return picture.scaled(area, Qt::KeepAspectRatio).expandedTo({1, 1});
}
}  // namespace

void TThumbnailList::SetPictureAlignment(Qt::Alignment alignment) {
  // Alignment moves a picture without changing its size, so the scaled copies stay good.
  FPictureAlignment = alignment;
  viewport()->update();
}

void TThumbnailList::SetTurnsUpright(bool turns) {
  if (std::exchange(FTurnsUpright, turns) == turns) return;
  // The copies are kept without their turn. A square picture has the same size turned or not, so
  // Scaled would go on returning the old copy.
  FScaled.clear();
  viewport()->update();
}

void TThumbnailList::SetColors(const TThumbnailColors& colors) {
  FColors = colors;
  viewport()->update();
}

void TThumbnailList::SetTileDrawing(TDrawTile before, TDrawTile after) {
  FDrawBefore = std::move(before);
  FDrawAfter = std::move(after);
  viewport()->update();
}

QRect TThumbnailList::PictureArea(const QRect& cell) const {
  if (FShowsDetails) return DetailPictureArea(cell);
  // With a cell of 100x120 and a font height of 16, the caption takes 20 and the picture area is
  // 88x88.
  const int caption = FShowsCaptions ? fontMetrics().height() + 4 : 0;
  return cell.adjusted(Margin, Margin, -Margin, -Margin - caption);
}

// An item's own picture goes before the loaded one. The reference may point into the loader's
// cache, so use it before anything changes that cache.
const QImage& TThumbnailList::PictureOf(const TItem& item) const {
  static const QImage None;
  if (!item.Picture.isNull()) return item.Picture;
  const auto* loaded = FLoader->Find(item.FileName);
  return loaded ? loaded->Picture : None;
}

int TThumbnailList::QuarterTurnsOf(const TItem& item) const {
  // Only loaded pictures are turned; one that the item brings itself is shown as it is.
  const auto* loaded = FTurnsUpright && item.Picture.isNull() ? FLoader->Find(item.FileName) : nullptr;
  return loaded ? QuarterTurnsUpright(loaded->Orientation) : 0;
}

/// The area itself while there is no picture.
QRect TThumbnailList::PicturePlace(const TItem& item, const QRect& area) const {
  const QImage& picture = PictureOf(item);
  if (picture.isNull()) return area;
  // An odd number of quarter turns swaps the sides: 4000x3000 turned once is laid out as 3000x4000
  // and fills 66x88 of an 88x88 area.
  const QSize size = QuarterTurnsOf(item) % 2 ? picture.size().transposed() : picture.size();
  return QStyle::alignedRect(Qt::LeftToRight, FShowsDetails ? Qt::AlignCenter : FPictureAlignment,
                             FitInto(size, area.size()), area);
}

/// Kept for the next painting: scaling is what costs time here.
const QImage* TThumbnailList::Scaled(const QImage& picture, QSize size, int quarterTurns) {
  // Compared in device pixels, so a move to a screen with another ratio makes a new copy. One copy
  // is kept per picture; another size takes its place.
  const QSize pixels = size * devicePixelRatioF();
  const QImage* kept = FScaled.object(picture.cacheKey());
  if (kept && kept->size() == pixels) return kept;
  // Scaling comes before turning, so the target is transposed: for a place of 66x88 and one turn,
  // the picture is scaled to 88x66 and then turned.
  auto* scaled = new QImage(picture.scaled(quarterTurns % 2 ? pixels.transposed() : pixels,
                                           Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
  if (quarterTurns) *scaled = scaled->transformed(QTransform().rotate(90 * quarterTurns));
  FScaled.insert(picture.cacheKey(), scaled, 1 + static_cast<int>(scaled->sizeInBytes() / 1024));
  return scaled;
}

// Without a picture, an item with a file gets a plain ground, and an item without a file gets
// nothing.
void TThumbnailList::PaintPicture(QPainter& painter, const TItem& item, const QRect& place) {
  if (const QImage& picture = PictureOf(item); !picture.isNull()) {
    if (const auto* scaled = Scaled(picture, place.size(), QuarterTurnsOf(item)))
      painter.drawImage(place, *scaled);
  } else if (!item.FileName.isEmpty()) {
    painter.fillRect(place, palette().alternateBase());
    if (FLoader->Find(item.FileName)) {  // loaded and still empty: it cannot be shown
      painter.setPen(palette().placeholderText().color());
      painter.drawText(place, Qt::AlignCenter, "?");
    }
  }
}

/// Without the room around it, and without marks.
QPixmap TThumbnailList::CarriedPicture(int index) {
  const QRect place = PicturePlace(Item(index), PictureArea(CellRect(index)));
  // A caller's drawing may show more than the picture, and without a picture there is only the
  // ground, so both are taken from the viewport as drawn.
  if (FDrawBefore || PictureOf(Item(index)).isNull()) return viewport()->grab(place);
  QPixmap picture(place.size() * devicePixelRatioF());
  picture.setDevicePixelRatio(devicePixelRatioF());
  // A new pixmap has undefined contents, which would show through transparent parts of the
  // picture.
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  PaintPicture(painter, Item(index), {{}, place.size()});
  return picture;
}

void TThumbnailList::PaintTile(QPainter& painter, const TEntry& entry, const TTileState& state) {
  const TItem& item = entry.Item;
  const QColor accent =
      FColors.SelectedBorder.isValid() ? FColors.SelectedBorder : palette().highlight().color();
  const QColor border = FColors.Border.isValid() ? FColors.Border : palette().mid().color();
  PaintPicture(painter, item, state.Picture);
  const int width = state.IsSelected ? FColors.SelectedBorderWidth : FColors.BorderWidth;
  if (width > 0 && !item.IsLastTile()) {
    // A selected frame of width 3 reaches 1 + 3 = 4 beyond the picture, inside the Margin of 6.
    // Widths above 5 can leave the cell.
    const int gap = state.IsSelected ? Gap : 0;
    const QRect inner = state.Picture.adjusted(-gap, -gap, gap, gap);
    const QRect outer = inner.adjusted(-width, -width, width, width);
    // Only the ring is filled, in parts that do not overlap, so the picture stays uncovered.
    QRegion frame = QRegion(outer) - inner;
    const QColor color = state.IsSelected || state.IsHovered ? accent : border;
    for (const QRect& part : frame) painter.fillRect(part, color);
  }
  if (FShowsCaptions) {
    const QRect line(state.Cell.left() + 2, state.Cell.bottom() - fontMetrics().height() - 2,
                     state.Cell.width() - 4, fontMetrics().height() + 2);
    const bool colored = state.IsSelected && FColors.SelectedText.isValid();
    painter.setPen(colored ? FColors.SelectedText : palette().text().color());
    painter.drawText(line, Qt::AlignCenter,
                     fontMetrics().elidedText(item.Caption, Qt::ElideMiddle, line.width()));
  }
  if (state.IsFocused && !state.IsSelected) {
    painter.setPen(QPen(accent, 1, Qt::DotLine));
    // A pen of width 1 draws one pixel beyond the right and bottom of the rectangle; -2 there
    // leaves the same one-pixel inset as on the other sides.
    painter.drawRect(state.Cell.adjusted(1, 1, -2, -2));
  }
}

/// Asks for the pictures of all visible tiles that are not there yet, or only in a smaller size.
void TThumbnailList::LoadVisible() {
  std::vector<TThumbnailLoader::TWanted> wanted;
  const auto [first, end] = Grid().PositionsIn(viewport()->rect().translated(ContentOffset()));
  // The same for every cell. An 88x88 area at a ratio of 2 gives 176, which is rounded up to 256
  // below.
  const QSize area = PictureArea({{}, Grid().Cell}).size() * devicePixelRatioF();
  // In steps, so that a list that is being resized does not load everything anew for each pixel.
  const int side = (std::max(area.width(), area.height()) + 127) / 128 * 128;
  for (int position = first; position < end; ++position) {
    const TItem& item = Item(FShown[static_cast<size_t>(position)]);
    if (item.FileName.isEmpty() || !item.Picture.isNull()) continue;
    const auto* loaded = FLoader->Find(item.FileName);
    // A loaded but empty picture is one that failed, and a larger size would not help, so it is
    // not wanted again.
    if (!loaded || (!loaded->Picture.isNull() && loaded->Limits.width() < side))
      wanted.push_back({item.FileName, {side, side}});
  }
  // Handed over even when empty, which drops the wishes for tiles that were scrolled away.
  FLoader->Want(std::move(wanted));
}

void TThumbnailList::paintEvent(QPaintEvent* event) {
  // Covers the whole viewport, not just the event's part: Want replaces all waiting wishes, so
  // asking for a strip would lose the others.
  LoadVisible();
  QPainter painter(viewport());
  const auto [first, end] = Grid().PositionsIn(event->rect().translated(ContentOffset()));
  for (int position = first; position < end; ++position) {
    // Positions count the shown tiles; FShown turns them into indices in the list.
    const int index = FShown[static_cast<size_t>(position)];
    const TEntry& entry = Entry(index);
    const QRect cell = CellRect(index);
    const TTileState state{cell, PicturePlace(entry.Item, PictureArea(cell)), entry.IsSelected,
                           hasFocus() && &entry == FFocused, index == FHovered};
    painter.save();
    // The caller's drawing replaces the default only when it returns true, and it is not asked for
    // detail rows.
    if (FShowsDetails)
      PaintDetailRow(painter, entry.Item, state);
    else if (!FDrawBefore || !FDrawBefore(painter, entry.Item, state))
      PaintTile(painter, entry, state);
    painter.restore();
    if (FDrawAfter) {
      painter.save();
      FDrawAfter(painter, entry.Item, state);
      painter.restore();
    }
  }
  QColor accent = palette().highlight().color();
  if (FDropTarget.ShowsInsertMark && FDropPlace.Index >= 0) {
    const QRect cell = CellRect(FDropPlace.Index);
    // The mark straddles the cell's edge: for a cell from 0 to 99 it covers -2 to 1 before it, or
    // 98 to 101 after it.
    const int left = (FDropPlace.IsAfter ? cell.right() + 1 : cell.left()) - MarkWidth / 2;
    painter.fillRect(left, cell.top(), MarkWidth, cell.height(), accent);
  }
  if (!FBand.isNull()) {
    // The band is kept in content coordinates, so it moves along when the list scrolls.
    const QRect band = FBand.translated(-ContentOffset());
    painter.setPen(accent);
    // The pen already has its own copy of the colour, so the outline stays opaque and only the
    // filling becomes translucent.
    accent.setAlpha(48);
    painter.setBrush(accent);
    painter.drawRect(band.adjusted(0, 0, -1, -1));
  }
}
