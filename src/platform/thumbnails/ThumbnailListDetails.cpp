/*
 * Shows the items as rows below a QHeaderView, which also serves as the ruler: PaintDetailRow()
 * takes the place and width of each text from its sections. SetDetailColumns() builds the header
 * and has to come first, since SetDetailView() turns the rows on only when there is one. The
 * header lies in the viewport's top margin, which SetDetailView() sets and PlaceDetailHeader()
 * reads back.
 */
#include "platform/thumbnails/ThumbnailList.h"

#include <QHeaderView>
#include <QPainter>
#include <QScrollBar>
#include <QStandardItemModel>

namespace {
constexpr int DetailRowHeight = 40;
constexpr int DetailPictureWidth = 48;
constexpr int DetailTextMargin = 8;
}  // namespace

void TThumbnailList::SetDetailColumns(std::vector<TDetailColumn> columns) {
  // Takes the old caption model along, which is the header's child.
  delete FHeader;
  FDetailColumns = std::move(columns);
  FHeader = new QHeaderView(Qt::Horizontal, this);
  auto* captions = new QStandardItemModel(FHeader);
  for (int index = 0; const TDetailColumn& column : FDetailColumns) {
    auto* caption = new QStandardItem(column.Caption);
    caption->setTextAlignment(column.Alignment | Qt::AlignVCenter);
    captions->setHorizontalHeaderItem(index++, caption);
  }
  FHeader->setModel(captions);
  FHeader->setSectionsClickable(true);
  FHeader->setSortIndicatorShown(true);
  FHeader->setSortIndicator(-1, Qt::AscendingOrder);
  // A second pass, because sections exist only once the model is set.
  for (int index = 0; const TDetailColumn& column : FDetailColumns) {
    if (column.Width > 0)
      FHeader->resizeSection(index, column.Width);
    else
      FHeader->setSectionResizeMode(index, QHeaderView::Stretch);
    ++index;
  }
  connect(FHeader, &QHeaderView::sectionClicked, this, &TThumbnailList::DetailColumnClicked);
  connect(FHeader, &QHeaderView::sectionResized, viewport(), qOverload<>(&QWidget::update));
  // Applies the current mode to the new header: its visibility, its height as margin and its
  // place.
  SetDetailView(FShowsDetails);
}

void TThumbnailList::SetDetailView(bool details) {
  // Found before the mode changes, while the old grid still matches the scroll offset.
  const int first = ItemAt({1, 1});
  FShowsDetails = details && FHeader;
  if (FHeader) FHeader->setVisible(FShowsDetails);
  setViewportMargins(0, FShowsDetails ? FHeader->sizeHint().height() : 0, 0, 0);
  PlaceDetailHeader();
  Changed();
  if (first < 0) return;
  // What was at the top stays there.
  UpdateScrollBars();
  // Needs the new range, or the value would be cut to the old one. Position 10 in rows of 40
  // scrolls to 400.
  verticalScrollBar()->setValue(Grid().CellRect(Entry(first).Position).top());
}

void TThumbnailList::PlaceDetailHeader() {
  if (!FShowsDetails) return;
  const int height = viewportMargins().top();
  FHeader->setGeometry(viewport()->x(), viewport()->y() - height, viewport()->width(), height);
}

// Like the other calls for single columns, this needs the header that SetDetailColumns() makes.
void TThumbnailList::SetDetailColumnVisible(int column, bool visible) {
  FHeader->setSectionHidden(column, !visible);
  viewport()->update();
}

bool TThumbnailList::IsDetailColumnVisible(int column) const { return !FHeader->isSectionHidden(column); }

void TThumbnailList::SetDetailSortMark(int column, bool isDescending) {
  FHeader->setSortIndicator(column, isDescending ? Qt::DescendingOrder : Qt::AscendingOrder);
}

QSize TThumbnailList::DetailRowSize() const { return {std::max(1, viewport()->width()), DetailRowHeight}; }

QRect TThumbnailList::DetailPictureArea(const QRect& row) const {
  return {row.left() + DetailTextMargin, row.top() + 3, DetailPictureWidth, row.height() - 6};
}

void TThumbnailList::PaintDetailRow(QPainter& painter, const TItem& item, const TTileState& state) {
  QColor ground = FColors.SelectedBorder.isValid() ? FColors.SelectedBorder : palette().highlight().color();
  // Selection goes before hover and focus; an alpha of 0 leaves the ground as it is.
  ground.setAlpha(state.IsSelected ? 50 : state.IsHovered || state.IsFocused ? 16 : 0);
  painter.fillRect(state.Cell, ground);
  PaintPicture(painter, item, state.Picture);
  const bool colored = state.IsSelected && FColors.SelectedText.isValid();
  painter.setPen(colored ? FColors.SelectedText : palette().text().color());
  for (int index = 0; index < FHeader->count(); ++index) {
    if (!IsDetailColumnVisible(index)) continue;
    const TDetailColumn& column = FDetailColumns[static_cast<size_t>(index)];
    QRect place(FHeader->sectionViewportPosition(index), state.Cell.top(), FHeader->sectionSize(index),
                state.Cell.height());
    // Keeps text off the picture, which ends at 8 + 48 = 56. With the margin, text in the first
    // column starts at 64; columns further right are not moved.
    place.setLeft(std::max(place.left(), DetailPictureArea(state.Cell).right() + 1));
    place.adjust(DetailTextMargin, 0, -DetailTextMargin, 0);
    painter.drawText(place, static_cast<int>(column.Alignment | Qt::AlignVCenter),
                     fontMetrics().elidedText(column.Text(item), Qt::ElideMiddle, place.width()));
  }
}
