#include "editors/creative/preview/PageStripList.h"

#include "platform/controls/ControlClass.h"

#include <QScrollBar>

#include <algorithm>

namespace {
/// The page is what matters in the window: upright pictures are shown smaller than they are.
constexpr int HighestStripPicture = 64;
constexpr int StripCellMargins = 12;
}  // namespace

TPageStripList::TPageStripList(QWidget* parent) : TThumbnailList(parent) {
  setObjectName("vrtPages");
  SetControlClasses(*this, {"TEasyListview"});
  SetSkinSection(*this, "PAGESTRIP");
  SetCaptionsVisible(true);
  setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
  FitCells({80, 60});
}

void TPageStripList::FitCells(QSize picture) {
  ensurePolished();
  if (picture.height() > HighestStripPicture)
    picture.scale(picture.width(), HighestStripPicture, Qt::KeepAspectRatio);
  int width = picture.width();
  for (int index = 0; index < Count(); ++index)
    width = std::max(width, fontMetrics().horizontalAdvance(Item(index).Caption));
  const QSize cell(width + StripCellMargins,
                   picture.height() + StripCellMargins + fontMetrics().height() + 4);
  if (cell != CellSize()) SetStrip(cell);
  updateGeometry();
}

void TPageStripList::Centre(int index) {
  if (index < 0 || index >= Count()) return;
  QScrollBar& bar = *horizontalScrollBar();
  bar.setValue(bar.value() + CellRect(index).center().x() - viewport()->width() / 2);
}

QSize TPageStripList::sizeHint() const {
  return {Count() * CellSize().width() + 2 * frameWidth(),
          CellSize().height() + horizontalScrollBar()->sizeHint().height() + 2 * frameWidth()};
}
