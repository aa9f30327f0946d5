#include "editors/creative/lookdialogs/HSVBox.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>

THSVBox::THSVBox() {
  setMinimumSize(230, 170);
  setCursor(Qt::CrossCursor);
}

void THSVBox::SetColor(const QColor& color) {
  FColor = color;
  if (color.hsvHue() >= 0) FHue = color.hsvHue();
  FSat = qRound(color.hsvSaturationF() * 100);
  FVal = qRound(color.valueF() * 100);
  update();
}

void THSVBox::SetHsv(int hue, int sat, int val) {
  FHue = std::clamp(hue, 0, 359);
  FSat = std::clamp(sat, 0, 100);
  FVal = std::clamp(val, 0, 100);
  const auto part = [](int value, float whole) { return static_cast<float>(value) / whole; };
  FColor = QColor::fromHsvF(part(FHue, 360), part(FSat, 100), part(FVal, 100)).rgb();
  update();
}

void THSVBox::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  const QRectF field = Field(), bar = Bar();
  QLinearGradient across(field.topLeft(), field.topRight()), down(field.topLeft(), field.bottomLeft()),
      hues(bar.topLeft(), bar.bottomLeft());
  across.setStops({{0, Qt::white}, {1, QColor::fromHsv(FHue, 255, 255)}});
  down.setStops({{0, QColor(0, 0, 0, 0)}, {1, Qt::black}});
  for (int step = 0; step <= 6; ++step) hues.setColorAt(step / 6.0, QColor::fromHsv(step % 6 * 60, 255, 255));
  painter.fillRect(field, across);
  painter.fillRect(field, down);
  painter.fillRect(bar, hues);
  painter.setRenderHint(QPainter::Antialiasing);
  for (const QPen& pen : {QPen(QColor(0, 0, 0, 150), 3.5), QPen(Qt::white, 1.5)}) {
    painter.setPen(pen);
    painter.drawEllipse(QPointF(field.width() * FSat / 100, field.height() * (100 - FVal) / 100), 5, 5);
    painter.drawRect(QRectF(bar.left() + 1, bar.height() * FHue / 359 - 2, bar.width() - 2, 4));
  }
}

void THSVBox::mousePressEvent(QMouseEvent* event) {
  FHoldsBar = event->position().x() > Field().right() + 5;
  mouseMoveEvent(event);
}

void THSVBox::mouseMoveEvent(QMouseEvent* event) {
  if (!(event->buttons() & Qt::LeftButton)) return;
  const double x = event->position().x() / Field().width(), y = event->position().y() / height();
  if (FHoldsBar)
    SetHsv(qRound(y * 359), FSat, FVal);
  else
    SetHsv(FHue, qRound(x * 100), qRound(100 - y * 100));
  emit Picked();
}
