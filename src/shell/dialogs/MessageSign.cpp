/*
 * Paints the message signs from plain shapes into a transparent image, without any picture files.
 * DrawMessageSign prepares the image and the painter and then calls the one helper for the sign.
 * The helpers use coordinates on the 66-unit square and expect a painter that has no pen and is
 * already scaled; they leave pen and brush changed, so a painter serves for one sign only.
 */
#include "shell/dialogs/MessageSign.h"

#include <QPainter>
#include <QPainterPath>

namespace {
// Drawn on a square of 66 units.
constexpr double Units = 66;

void Dot(QPainter& painter, double x, double y, double radius) {
  painter.drawEllipse(QPointF(x, y), radius, radius);
}

// Leaves the brush white, so that what the caller draws next stands out from the dark inner disc.
void DrawDisc(QPainter& painter) {
  painter.setBrush(QColor("#e0eeeb"));
  Dot(painter, 33, 33, 31);
  painter.setBrush(QColor("#1f7a74"));
  Dot(painter, 33, 33, 24);
  painter.setBrush(Qt::white);
}

void DrawInformation(QPainter& painter) {
  DrawDisc(painter);
  Dot(painter, 33, 22.5, 3.4);
  painter.drawRoundedRect(QRectF(30, 29, 6, 18), 3, 3);
}

void DrawConfirmation(QPainter& painter) {
  DrawDisc(painter);
  Dot(painter, 33, 46, 3.4);
  QPainterPath hook;
  hook.moveTo(25.5, 26.5);
  hook.cubicTo(25.5, 16, 41, 16, 41, 26);
  hook.cubicTo(41, 32, 33, 32.5, 33, 38.5);
  // The hook is an open curve: with a brush, Qt would fill the area between its ends.
  painter.setBrush(Qt::NoBrush);
  painter.setPen(QPen(Qt::white, 5.6, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  painter.drawPath(hook);
}

void DrawWarning(QPainter& painter) {
  QPainterPath triangle;
  triangle.moveTo(33, 12);
  triangle.lineTo(56, 51);
  triangle.lineTo(10, 51);
  triangle.closeSubpath();
  // The outline has the colour of the filling and round joins, which enlarges the triangle and
  // rounds its corners. A pen of 18 reaches 9 units past the edge and one of 7 reaches 3.5, so the
  // light shape must come first to remain as a rim of 5.5 units.
  const auto draw = [&](const char* color, double width) {
    painter.setBrush(QColor(color));
    painter.setPen(QPen(QColor(color), width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPath(triangle);
  };
  draw("#f7e7d0", 18);
  draw("#c9781c", 7);
  painter.setPen(Qt::NoPen);
  painter.setBrush(Qt::white);
  painter.drawRoundedRect(QRectF(30.2, 22, 5.6, 17), 2.8, 2.8);
  Dot(painter, 33, 45, 3.3);
}
}  // namespace

QImage DrawMessageSign(TMessageSign sign, int size, double pixelRatio) {
  QImage image(QSize(size, size) * pixelRatio, QImage::Format_ARGB32_Premultiplied);
  // Must be set before the painter starts, so that it counts in logical units. With size 66 and
  // ratio 2 the image has 132 pixels a side, while the scale below is 66 / 66 = 1.
  image.setDevicePixelRatio(pixelRatio);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.scale(size / Units, size / Units);
  switch (sign) {
    case TMessageSign::Information:
      DrawInformation(painter);
      break;
    case TMessageSign::Confirmation:
      DrawConfirmation(painter);
      break;
    case TMessageSign::Warning:
      DrawWarning(painter);
      break;
  }
  return image;
}
