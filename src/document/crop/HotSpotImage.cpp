/*
 * Finds the named area under the mouse, tints it and reports a click on it. The mouse handlers
 * pass through SetHot, which holds the one current spot and whether it is pressed, and paintEvent
 * draws from these two values. A click counts when press and release hit the same spot.
 */
#include "document/crop/HotSpotImage.h"

#include "platform/controls/ControlClass.h"

#include <QMouseEvent>
#include <QPainter>

THotSpotImage::THotSpotImage(QWidget* parent) : TPicture(parent) {
  SetControlClasses(*this, {"THotSpotImage", "TImage"});
  setMouseTracking(true);
}

void THotSpotImage::AddHotSpot(const QString& name, const QPainterPath& area) {
  FSpots.push_back({name, area});
}

int THotSpotImage::SpotAt(QPointF place) const {
  // Where areas overlap, the one added first wins.
  for (size_t i = 0; i < FSpots.size(); ++i)
    if (FSpots[i].Area.contains(place)) return static_cast<int>(i);
  return -1;
}

void THotSpotImage::SetHot(int index, bool isPressed) {
  if (FHot == index && FIsPressed == isPressed) return;
  FHot = index;
  FIsPressed = isPressed;
  setCursor(index < 0 ? Qt::ArrowCursor : Qt::PointingHandCursor);
  update();
}

void THotSpotImage::paintEvent(QPaintEvent* event) {
  TPicture::paintEvent(event);
  if (FHot < 0 || !isEnabled()) return;
  QPainter painter(this);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.fillPath(FSpots[static_cast<size_t>(FHot)].Area, QColor(31, 122, 116, FIsPressed ? 70 : 28));
}

void THotSpotImage::mouseMoveEvent(QMouseEvent* event) {
  // While the button is down the pressed spot stays hot, so that the release can be compared with
  // it.
  if (!FIsPressed) SetHot(SpotAt(event->position()), false);
}

void THotSpotImage::mousePressEvent(QMouseEvent* event) {
  const int spot = SpotAt(event->position());
  if (event->button() == Qt::LeftButton) SetHot(spot, spot >= 0);
}

void THotSpotImage::mouseReleaseEvent(QMouseEvent* event) {
  if (!FIsPressed) return;
  // The pressed spot must be read before SetHot overwrites FHot. It is a valid index, since
  // FIsPressed is set only together with a spot.
  const int pressed = FHot, under = SpotAt(event->position());
  SetHot(under, false);
  if (pressed == under) emit HotSpotClick(FSpots[static_cast<size_t>(pressed)].Name);
}

void THotSpotImage::leaveEvent(QEvent*) {
  if (!FIsPressed) SetHot(-1, false);
}
