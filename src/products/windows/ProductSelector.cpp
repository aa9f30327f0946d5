#include "products/windows/ProductSelector.h"

#include "platform/application/Messages.h"
#include "platform/controls/FocusFrame.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"

#include <QKeyEvent>
#include <QPainter>

#include <algorithm>

namespace {
constexpr int TickMs = 25, ScrollMs = 200;
constexpr int ItemTop = 4;
}  // namespace

/// A product's picture, with the mark of the chosen one over it.
class TProductSelector::TItem : public TPicture {
 public:
  TItem(TProductSelector& selector, const QString& key) : TPicture(&selector), Key(key), FSelector(selector) {
    setCursor(Qt::PointingHandCursor);
    setFocusPolicy(Qt::TabFocus);
  }

  void SetMarked(bool marked) {
    if (FIsMarked == marked) return;
    FIsMarked = marked;
    update();
  }

  const QString Key;

 protected:
  void mousePressEvent(QMouseEvent* event) override { event->accept(); }
  void mouseReleaseEvent(QMouseEvent* event) override {
    if (event->button() == Qt::LeftButton && rect().contains(event->position().toPoint()))
      FSelector.Click(*this);
  }
  void keyPressEvent(QKeyEvent* event) override {
    switch (event->key()) {
      case Qt::Key_Return:
      case Qt::Key_Enter:
      case Qt::Key_Space:
        return FSelector.Click(*this);
      case Qt::Key_Left:
        focusPreviousChild();
        return;
      case Qt::Key_Right:
        focusNextChild();
        return;
      default:
        TPicture::keyPressEvent(event);
    }
  }
  void focusInEvent(QFocusEvent* event) override {
    TPicture::focusInEvent(event);
    // A window that is activated again must not scroll back.
    if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason)
      FSelector.ShowItem(FSelector.IndexOf(*this));
  }
  void paintEvent(QPaintEvent* event) override {
    TPicture::paintEvent(event);
    if (!FIsMarked) return;
    QPainter painter(this);
    PaintMark(painter);
    PaintFocusFrame(painter, *this);  // the mark has covered it
  }

 private:
  void PaintMark(QPainter& painter) const {
    const QColor color = ToQColor(ResolveColor(FSelector.FBorderColor));
    const int border = FSelector.FBorderFocusWidth;
    if (FSelector.FBorderType == "RECTANGLE") {
      const QRegion inside(rect().adjusted(border, border, -border, -border));
      for (const QRect& side : QRegion(rect()) - inside) painter.fillRect(side, color);
    } else {
      // The bar lies between its corner and the next line, so a width of 2 gives one line.
      const QPoint corner = FSelector.FBorderLeftTop + QPoint(1, 1);
      painter.fillRect(QRect(corner, QSize(width() - corner.x(), border - 1)), color);
    }
  }

  TProductSelector& FSelector;
  bool FIsMarked = false;
};

TProductSelector::TProductSelector(QWidget* parent) : TPanel(parent), FBackground(new TPicture(this)) {
  FBackground->SetStretch(true);
}

TProductSelector::~TProductSelector() = default;

void TProductSelector::SetClientLeft(int value) {
  FClientLeft = value;
  PlaceInClient();
}

void TProductSelector::SetClientWidth(int value) {
  // The row keeps its place while nothing changes.
  if (value == FClientWidth && value == width()) return;
  FClientWidth = value;
  resize(value, height());
  PlaceInClient();
  ShowSelector();
}

void TProductSelector::SetClientHeight(int value) { resize(width(), value); }

void TProductSelector::SetImageWidth(int value) {
  FImageWidth = value;
  if (FClientWidth == 0) resize(value, height());
  FitToWholePictures();
}

void TProductSelector::SetImageOffset(int value) {
  FImageOffset = value;
  if (FImageWidth != 0) FitToWholePictures();
}

void TProductSelector::FitToWholePictures() {
  if (FClientWidth == 0 || Pitch() <= 0) return;
  resize(FClientWidth / Pitch() * Pitch(), height());
  PlaceInClient();
}

void TProductSelector::PlaceInClient() { move(FClientLeft + (FClientWidth - width()) / 2, y()); }

void TProductSelector::SetBackground(const QString& file) {
  if (!file.isEmpty()) FBackground->LoadFile(file);
}

void TProductSelector::AddItem(const QString& imageFile, const QString& key) {
  if (!FileExists(imageFile)) return;
  auto* item = new TItem(*this, key);
  item->LoadFile(imageFile);
  item->resize(FImageWidth, FImageHeight);
  FItems.push_back(item);
}

void TProductSelector::ShowSelector() {
  FDragTimer.stop();
  FLeftButtonNumber = FOffset = FCurrentDelta = 0;
  PlaceItems();
  for (auto* item : FItems) item->show();
  emit ScrollRangeChanged();
  ShowItem(FFocusedButtonNumber);
}

void TProductSelector::Clear() {
  FDragTimer.stop();
  // The click of an item may be what empties the row.
  for (auto* item : FItems) ReleaseWindow(*item);
  FItems.clear();
  FFocusedButtonNumber = -1;
  FLeftButtonNumber = FOffset = FCurrentDelta = 0;
  emit ScrollRangeChanged();
}

QStringList TProductSelector::Keys() const {
  QStringList keys;
  for (const auto* item : FItems) keys << item->Key;
  return keys;
}

void TProductSelector::SelectItem(int index) {
  if (index < 1 || index > GetItemCount()) return;
  Mark(index - 1);
  ShowItem(index - 1);
}

void TProductSelector::Deselect() { Mark(-1); }

void TProductSelector::Mark(int item) {
  FFocusedButtonNumber = item;
  for (int i = 0; i < GetItemCount(); ++i) FItems[static_cast<size_t>(i)]->SetMarked(i == item);
}

void TProductSelector::Click(TItem& item) {
  Mark(IndexOf(item));
  emit ItemClicked(item.Key);
}

int TProductSelector::IndexOf(const TItem& item) const {
  return static_cast<int>(std::ranges::find(FItems, &item) - FItems.begin());
}

int TProductSelector::VisibleCount() const {
  return Pitch() <= 0 || RequiredWidth() < FClientWidth ? GetItemCount() : width() / Pitch();
}

bool TProductSelector::CanScrollNext() const { return FLeftButtonNumber + VisibleCount() < GetItemCount(); }

void TProductSelector::Next() {
  if (!FDragTimer.isActive() && CanScrollNext()) ScrollTo(FLeftButtonNumber + 1);
}

void TProductSelector::Prior() {
  if (!FDragTimer.isActive() && CanScrollPrior()) ScrollTo(FLeftButtonNumber - 1);
}

void TProductSelector::ShowItem(int index) {
  if (index < 0) return;
  if (index < FLeftButtonNumber)
    ScrollTo(index);
  else if (index >= FLeftButtonNumber + VisibleCount())
    ScrollTo(index - VisibleCount() + 1);
}

void TProductSelector::ScrollTo(int firstItem) {
  FLeftButtonNumber = firstItem;
  // The last picture stops at the right edge.
  const int offset = std::clamp(firstItem * Pitch(), 0, std::max(0, RequiredWidth() - width()));
  FCurrentDelta = offset - FOffset;
  FDragDelta = FCurrentDelta * TickMs / ScrollMs;
  if (FDragDelta == 0) FDragDelta = FCurrentDelta;
  if (FCurrentDelta != 0)
    FDragTimer.start(TickMs, this);
  else
    FDragTimer.stop();
  emit ScrollRangeChanged();
}

void TProductSelector::timerEvent(QTimerEvent* event) {
  if (event->timerId() != FDragTimer.timerId()) return TPanel::timerEvent(event);
  const int step = std::abs(FDragDelta) < std::abs(FCurrentDelta) ? FDragDelta : FCurrentDelta;
  FOffset += step;
  FCurrentDelta -= step;
  if (FCurrentDelta == 0) FDragTimer.stop();
  PlaceItems();
}

void TProductSelector::PlaceItems() {
  const int row = RequiredWidth();
  const bool fits = row < FClientWidth;
  FBackground->setGeometry(-FOffset, 0, fits ? FClientWidth : row + FImageWidth, height());
  int x = (fits ? (FClientWidth - row) / 2 : 0) - FOffset;
  for (auto* item : FItems) {
    item->move(x, ItemTop);
    x += Pitch();
  }
}
