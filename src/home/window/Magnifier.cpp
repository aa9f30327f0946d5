#include "home/window/Magnifier.h"

#include "platform/forms/Guards.h"
#include "shell/state/Translation.h"

#include <QContextMenuEvent>
#include <QMenu>
#include <QPainterPath>

#include <algorithm>

namespace {
constexpr int Zoom = 2, RefreshMs = 100, Corner = 12;
constexpr QSize Lens(360, 220);
}  // namespace

TMagnifier::TMagnifier(QWidget& window) : QWidget(&window) {
  setObjectName("sMagnifier");
  setCursor(Qt::SizeAllCursor);
  resize(Lens);
  QRect place = rect();
  place.moveCenter(window.rect().center());
  move(place.topLeft());
  FTimer.start(RefreshMs, this);
  Look();
  show();
}

void TMagnifier::Look() {
  const TBusyFlag looking(FIsLooking);
  QRect source({}, size() / Zoom);
  source.moveCenter(geometry().center());
  FView = QPixmap(size() * devicePixelRatioF());
  FView.setDevicePixelRatio(devicePixelRatioF());
  FView.fill(Qt::white);
  // Drawn anew at the larger size, texts stay sharp.
  QPainter painter(&FView);
  painter.scale(Zoom, Zoom);
  parentWidget()->render(&painter, {}, source);
  painter.end();
  update();
}

void TMagnifier::paintEvent(QPaintEvent*) {
  if (FIsLooking) return;
  QPainter painter(this);
  painter.setRenderHint(QPainter::Antialiasing);
  QPainterPath edge;
  edge.addRoundedRect(QRectF(rect()).adjusted(1.5, 1.5, -1.5, -1.5), Corner, Corner);
  painter.setClipPath(edge);
  painter.drawPixmap(0, 0, FView);
  painter.setClipping(false);
  painter.setPen(QPen(palette().color(QPalette::Highlight), 3));
  painter.drawPath(edge);
}

void TMagnifier::timerEvent(QTimerEvent*) {
  raise();
  Look();
}

void TMagnifier::mousePressEvent(QMouseEvent* event) { FGrip = event->position().toPoint(); }

void TMagnifier::mouseMoveEvent(QMouseEvent* event) {
  if (!event->buttons().testFlag(Qt::LeftButton)) return;
  // Its middle may reach every corner of the window.
  const QPoint centre = mapToParent(event->position().toPoint() - FGrip) + rect().center();
  const QRect room = parentWidget()->rect();
  move(QPoint(std::clamp(centre.x(), room.left(), room.right()),
              std::clamp(centre.y(), room.top(), room.bottom())) -
       rect().center());
  Look();
}

void TMagnifier::contextMenuEvent(QContextMenuEvent* event) {
  QMenu menu(this);
  menu.addAction(_("Schließen"), this, &QObject::deleteLater);
  menu.exec(event->globalPos());
}
