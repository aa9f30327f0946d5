/*
 * Shows pick points as whole rows and remembers the id of the current one. When a filter resets
 * the dataset, Locate looks for the remembered id again. Rows under maintenance are grey and
 * passed over by mouse and keys, though Locate may still land on one. CurrentIdChanged tells
 * listeners to judge the current row anew.
 */
#include "basket/dialogs/PickPointsGrid.h"

#include <QHeaderView>
#include <QMouseEvent>
#include <QPainter>
#include <QStyledItemDelegate>

class TPickPointsGrid::TRowDelegate : public QStyledItemDelegate {
 public:
  explicit TRowDelegate(TPickPointsGrid& grid) : QStyledItemDelegate(&grid), FGrid(grid) {}

  void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override {
    constexpr int Indent = 9;
    QColor ink = option.palette.color(QPalette::Text);
    // Maintenance goes before selection, so such a row stays grey even when Locate has made it
    // current.
    if (FGrid.IsUnderMaintenance(index)) {
      painter->fillRect(option.rect, QColor(0xC0, 0xC0, 0xC0));
      ink = QColor(0x80, 0x80, 0x80);
    } else if (option.state.testFlag(QStyle::State_Selected)) {
      const QColor ground =
          FGrid.FSelectionColor.isValid() ? FGrid.FSelectionColor : option.palette.color(QPalette::Highlight);
      painter->fillRect(option.rect, ground);
      // The weights add up to 256, so 32768 is half brightness. Pure red gives 61 * 255 = 15555
      // and white text, pure green 174 * 255 = 44370 and black text.
      ink = 61 * ground.red() + 174 * ground.green() + 21 * ground.blue() < 32768 ? Qt::white : Qt::black;
    }
    const QRect place = option.rect.adjusted(Indent, 0, -Indent, 0);
    painter->setPen(ink);
    painter->drawText(place, Qt::AlignVCenter | Qt::TextSingleLine,
                      option.fontMetrics.elidedText(index.data().toString(), Qt::ElideRight, place.width()));
  }

 private:
  const TPickPointsGrid& FGrid;
};

TPickPointsGrid::TPickPointsGrid(QWidget* parent) : QTableView(parent) {
  setItemDelegate(new TRowDelegate(*this));
  setSelectionBehavior(SelectRows);
  setSelectionMode(SingleSelection);
  setEditTriggers(NoEditTriggers);
  setTabKeyNavigation(false);
  setShowGrid(false);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  verticalHeader()->hide();
  verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
  verticalHeader()->setDefaultSectionSize(26);
  horizontalHeader()->setSectionResizeMode(QHeaderView::Fixed);
  horizontalHeader()->setSectionsClickable(false);
  horizontalHeader()->setStretchLastSection(true);
  horizontalHeader()->setDefaultAlignment(Qt::AlignLeft | Qt::AlignVCenter);
}

void TPickPointsGrid::SetDataset(TPickPointsDataset& dataset) {
  if (FDataset == &dataset) return;
  FDataset = &dataset;
  setModel(&dataset);
  // Connected after setModel, so that the table's own reset, which clears the current row, has run
  // before Locate sets it again.
  connect(&dataset, &QAbstractItemModel::modelReset, this, [this] { Locate(FCurrentPickpointID); });
}

void TPickPointsGrid::Locate(int pickPointId) {
  setCurrentIndex(FDataset->index(std::max(FDataset->FindRow(pickPointId), 0), ppcCountry));
  scrollTo(currentIndex());
  // Sent even if the index did not change: a reset clears it silently, and an empty list would
  // otherwise go unnoticed.
  emit CurrentIdChanged();
}

int TPickPointsGrid::CurrentId() const {
  return currentIndex().isValid() ? FDataset->GetRow(currentIndex().row()).Id : 0;
}

void TPickPointsGrid::SetSelectionColor(const QColor& color) {
  FSelectionColor = color;
  viewport()->update();
}

QModelIndex TPickPointsGrid::moveCursor(CursorAction action, Qt::KeyboardModifiers modifiers) {
  if (action == MoveLeft) action = MoveUp;
  if (action == MoveRight) action = MoveDown;
  // The direction in which to look on from a row under maintenance. Ctrl+End lands on the last
  // row, so from there the search goes up. With the second of three rows closed, Down from the
  // first reaches the third. Beyond either end the target is invalid, and the current row stays.
  const int step = action == MoveUp || action == MovePageUp || action == MoveEnd ? -1 : 1;
  QModelIndex target = QTableView::moveCursor(action, modifiers);
  while (IsUnderMaintenance(target)) target = target.siblingAtRow(target.row() + step);
  return target.isValid() ? target : currentIndex();
}

void TPickPointsGrid::mousePressEvent(QMouseEvent* event) {
  const QModelIndex index = indexAt(event->position().toPoint());
  if (index.isValid() && !IsUnderMaintenance(index)) QTableView::mousePressEvent(event);
}

void TPickPointsGrid::mouseDoubleClickEvent(QMouseEvent* event) {
  if (!IsUnderMaintenance(indexAt(event->position().toPoint()))) QTableView::mouseDoubleClickEvent(event);
}

void TPickPointsGrid::currentChanged(const QModelIndex& current, const QModelIndex& previous) {
  QTableView::currentChanged(current, previous);
  // A row under maintenance is not remembered. If 12 is filtered out and the first row is closed,
  // 12 is kept and comes back with a wider filter; an open first row takes its place.
  if (current.isValid() && !IsUnderMaintenance(current)) FCurrentPickpointID = CurrentId();
  emit CurrentIdChanged();
}
