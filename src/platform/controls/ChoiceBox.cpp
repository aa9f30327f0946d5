#include "platform/controls/ChoiceBox.h"

#include <QAbstractItemView>
#include <QPainter>
#include <QStylePainter>

namespace {
/// A framed square that fills the height of a line's text.
QIcon Swatch(TColor color, int size) {
  QPixmap pixmap(size, size);
  pixmap.fill(ToQColor(ResolveColor(color)));
  QPainter painter(&pixmap);
  painter.setPen(QColor(0, 0, 0, 90));
  painter.drawRect(0, 0, size - 1, size - 1);
  return pixmap;
}
}  // namespace

TChoiceBox::TChoiceBox(QWidget* parent) : QComboBox(parent) {
  setCursor(Qt::PointingHandCursor);
  // A page of boxes is scrolled by the wheel; only Tab and a click bring the keyboard here.
  setFocusPolicy(Qt::StrongFocus);
}

void TChoiceBox::AddLine(const QString& text, const QString& id, std::optional<TColor> swatch) {
  const int chosen = currentIndex();
  if (swatch)
    QComboBox::addItem(Swatch(*swatch, iconSize().height()), text, id);
  else
    QComboBox::addItem(text, id);
  // The first line would be chosen by itself.
  setCurrentIndex(chosen);
}

void TChoiceBox::SetTextWithoutChoice(const QString& text, bool isValue) {
  FHasValue = isValue;
  setPlaceholderText(text);
  update();
}

void TChoiceBox::AddSeparator() { insertSeparator(count()); }

bool TChoiceBox::Choose(const QString& id) {
  const int line = findData(id, Qt::UserRole, Qt::MatchFixedString);
  if (line < 0) return false;
  setCurrentIndex(line);
  return true;
}

void TChoiceBox::showPopup() {
  // Else a long list jumps by a whole line when the pointer reaches the one that the screen's edge cuts.
  view()->setVerticalScrollMode(QAbstractItemView::ScrollPerPixel);
  QComboBox::showPopup();
}

void TChoiceBox::paintEvent(QPaintEvent*) {
  QStylePainter painter(this);
  QStyleOptionComboBox option;
  initStyleOption(&option);
  painter.drawComplexControl(QStyle::CC_ComboBox, option);
  const QRect place =
      style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
  const auto fitting = [&](const QString& text, int used) {
    return fontMetrics().elidedText(text, Qt::ElideRight, place.width() - used);
  };
  if (HasChoice() || FHasValue) {
    option.currentText = fitting(HasChoice() ? currentText() : placeholderText(),
                                 option.currentIcon.isNull() ? 0 : iconSize().width() + 4);
    painter.drawControl(QStyle::CE_ComboBoxLabel, option);
    return;
  }
  // The skin's colour for texts would make the prompt look like a choice.
  QColor quiet = palette().color(QPalette::Text);
  quiet.setAlphaF(0.65F);
  painter.setPen(quiet);
  painter.drawText(place, Qt::AlignLeft | Qt::AlignVCenter, fitting(placeholderText(), 0));
}
