#include "document/view/dtpCursors.h"

#include "document/text/dtpTextBaseShape.h"

#include <QPainter>
#include <QPainterPath>
#include <QPixmap>

#include <algorithm>
#include <cmath>

using enum THitTestInfo;

namespace {

QPolygonF ArrowHead(QPointF tip, QPointF way) {
  const QPointF across(-way.y(), way.x());
  return {{tip, tip - way + across, tip - way - across}};
}

/// Three quarters of a circle with an arrow at its end.
QCursor MakeRotationCursor() {
  QPixmap picture(24, 24);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  for (const auto& [color, width] : {std::pair(Qt::white, 4.5), std::pair(Qt::black, 2.0)}) {
    painter.setPen(QPen(color, width, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
    painter.setBrush(Qt::NoBrush);
    painter.drawArc(QRectF(5, 5, 14, 14), 0, 270 * 16);
    painter.setPen(QPen(color, width - 2));
    painter.setBrush(color);
    painter.drawPolygon(ArrowHead({19, 18}, {0, 4.5}));
  }
  return QCursor(picture, 12, 12);
}

/// Four arrows on a disc.
TBitmap32 MakeCropHandle(const QColor& ground) {
  constexpr int size = 32;
  QImage image(size, size, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(QPen(QColor(90, 90, 90), 1));
  painter.setBrush(ground);
  painter.drawEllipse(QRectF(1.5, 1.5, size - 3, size - 3));
  painter.translate(size / 2.0, size / 2.0);
  painter.setBrush(QColor(60, 60, 60));
  for (int i = 0; i < 4; ++i) {
    painter.setPen(QPen(QColor(60, 60, 60), 2));
    painter.drawLine(QPointF(0, 0), QPointF(0, -7));
    painter.setPen(Qt::NoPen);
    painter.drawPolygon(ArrowHead({0, -11.5}, {0, -4.5}));
    painter.rotate(90);
  }
  painter.end();
  return TBitmap32::FromImage(image);
}

/// The handle's place on the screen, in the order in which they lie around an upright shape.
THitTestInfo TurnedWithShape(THitTestInfo handle, float angle) {
  const int eighths = static_cast<int>(std::nearbyint(angle + 22.5)) / 45;
  const int first = static_cast<int>(htLT);
  return static_cast<THitTestInfo>(first + (static_cast<int>(handle) - first + eighths) % 8);
}

}  // namespace

const QCursor& dtpCursors::Rotation() {
  static const QCursor cursor = MakeRotationCursor();
  return cursor;
}

QCursor dtpCursors::ForHandle(const TdtpShape& shape, THitTestInfo hit, const QCursor& own) {
  if (hit < htLT || hit > htTop) return own;
  const THitTestInfo place = TurnedWithShape(hit, shape.DocAngle());
  const bool isUpOrDown = place == htTop || place == htBottom;
  // The corners of a text pull its width alone, and its height follows the lines.
  if (dynamic_cast<const TdtpTextBaseShape*>(&shape))
    return isUpOrDown ? Qt::PointingHandCursor : Qt::SizeHorCursor;
  if (isUpOrDown) return Qt::SizeVerCursor;
  if (place == htLeft || place == htRight) return Qt::SizeHorCursor;
  return place == htLT || place == htRB ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor;
}

const TBitmap32& CropHandlePicture(bool isUnderMouse) {
  static const TBitmap32 normal = MakeCropHandle(QColor(255, 255, 255, 200)),
                         hovered = MakeCropHandle(QColor(255, 224, 130));
  return isUnderMouse ? hovered : normal;
}
