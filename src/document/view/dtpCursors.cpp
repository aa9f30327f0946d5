#include "document/view/dtpCursors.h"

#include "document/text/dtpTextBaseShape.h"

#include <QPainter>
#include <QPainterPath>
#include <QPixmap>

#include <algorithm>
#include <cmath>
#include <map>

using enum THitTestInfo;

namespace {

QPolygonF ArrowHead(QPointF tip, QPointF way) {
  const QPointF across(-way.y(), way.x());
  return {{tip, tip - way + across, tip - way - across}};
}

/// Lines of one pixel and filled areas. Whole coordinates are the middles of pixels.
struct TCursorDrawing {
  TCursorDrawing() { Areas.setFillRule(Qt::WindingFill); }
  void Line(QPointF from, QPointF to) { Lines.addPolygon(QPolygonF{{from, to}}); }
  /// `way` is the length and the direction of the head.
  void Head(QPointF tip, QPointF way) {
    Areas.addPolygon(ArrowHead(tip, way));
    Areas.closeSubpath();
  }
  void FourArrows(QPointF middle, double reach) {
    for (const QPointF way : {QPointF(1, 0), QPointF(0, 1), QPointF(-1, 0), QPointF(0, -1)}) {
      Line(middle, middle + way * (reach - 2));
      Head(middle + way * reach, way * 3);
    }
  }

  QCursor ToCursor(QPoint hotSpot) const {
    QPixmap picture(32, 32);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5);
    for (const auto& [color, width] : {std::pair(Qt::white, 3.0), std::pair(Qt::black, 1.0)}) {
      const QPen pen(color, width, Qt::SolidLine, Qt::SquareCap, Qt::RoundJoin);
      painter.strokePath(Lines, pen);
      painter.strokePath(Areas, pen);
      painter.fillPath(Areas, color);
    }
    painter.end();
    return QCursor(picture, hotSpot.x(), hotSpot.y());
  }

  QPainterPath Lines, Areas;
};

/// Three quarters of a circle with an arrow at its end.
QCursor MakeRotationCursor() {
  TCursorDrawing drawing;
  QPainterPath arc(QPointF(23, 15));
  arc.arcTo(QRectF(7, 7, 16, 16), 0, 270);
  drawing.Areas.addPath(QPainterPathStroker(QPen(Qt::black, 1)).createStroke(arc));
  drawing.Head({23, 19}, {0, 4});
  return drawing.ToCursor({15, 15});
}

QCursor MakeSizeCopyCursor() {
  TCursorDrawing drawing;
  drawing.FourArrows({12, 12}, 10);
  drawing.Areas.addRect(21, 24, 8, 1);
  drawing.Areas.addRect(24.5, 20.5, 1, 8);
  return drawing.ToCursor({12, 12});
}

/// The arrows stand inside the corners of a box.
QCursor MakeMoveAllCursor() {
  TCursorDrawing drawing;
  const QPointF middle(15, 15);
  drawing.FourArrows(middle, 10);
  for (const double x : {-1, 1})
    for (const double y : {-1, 1})
      drawing.Lines.addPolygon(
          QPolygonF{{QPointF(12 * x, 7 * y), QPointF(12 * x, 12 * y), QPointF(7 * x, 12 * y)}}.translated(
              middle));
  return drawing.ToCursor(middle.toPoint());
}

/// The guide, and the two ways that it can go.
QCursor MakeGuideCursor(bool isHorizontal) {
  TCursorDrawing drawing;
  const QPointF middle(15, 15), along = isHorizontal ? QPointF(1, 0) : QPointF(0, 1);
  drawing.Line(middle - along * 12, middle + along * 12);
  for (const QPointF way : {along.transposed(), -along.transposed()}) {
    drawing.Line(middle + way * 3, middle + way * 8);
    drawing.Head(middle + way * 10, way * 3);
  }
  return drawing.ToCursor(middle.toPoint());
}

QCursor MakeInsertCursor(TdtpInsertCursor kind) {
  using enum TdtpInsertCursor;
  TCursorDrawing drawing;
  drawing.Line({1, 9}, {17, 9});
  drawing.Line({9, 1}, {9, 17});
  const QRectF sign(15, 17, 14, 11);
  if (kind == Line || kind == Arrow) drawing.Line({17, 28}, {28, 17});
  if (kind == Arrow) drawing.Head({28, 17}, {2.5, -2.5});
  if (kind == Rectangle || kind == Image) drawing.Lines.addRect(sign);
  if (kind == Ellipse) drawing.Lines.addEllipse(sign);
  if (kind == Text) {
    drawing.Areas.addRect(17, 17, 11, 1);
    drawing.Areas.addRect(22, 17, 1, 11);
  }
  if (kind == Image) {
    drawing.Head({20, 23}, {0, -3});
    drawing.Areas.addEllipse(QPointF(25.5, 20.5), 1, 1);
  }
  return drawing.ToCursor({9, 9});
}

/// Four arrows on a disc.
QImage MakeCropHandle(const QColor& ground) {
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
  return image;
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

const QCursor& dtpCursors::SizeCopy() {
  static const QCursor cursor = MakeSizeCopyCursor();
  return cursor;
}

const QCursor& dtpCursors::MoveAll() {
  static const QCursor cursor = MakeMoveAllCursor();
  return cursor;
}

const QCursor& dtpCursors::ForGuide(bool isHorizontal) {
  static const QCursor horizontal = MakeGuideCursor(true), vertical = MakeGuideCursor(false);
  return isHorizontal ? horizontal : vertical;
}

const QCursor& dtpCursors::ForInserting(TdtpInsertCursor kind) {
  static std::map<TdtpInsertCursor, QCursor> cursors;
  if (!cursors.contains(kind)) cursors.emplace(kind, MakeInsertCursor(kind));
  return cursors.at(kind);
}

QCursor dtpCursors::ForHandle(const TdtpShape& shape, THitTestInfo hit, const QCursor& own) {
  if (hit < htLT || hit > htTop) return own;
  const bool isText = dynamic_cast<const TdtpTextBaseShape*>(&shape);
  // The corners of a text pull its width alone. Its height follows the lines, so its other edges move it.
  if (isText && (hit == htTop || hit == htBottom)) return Qt::PointingHandCursor;
  const THitTestInfo place = TurnedWithShape(isText ? htLeft : hit, shape.DocAngle());
  if (place == htTop || place == htBottom) return Qt::SizeVerCursor;
  if (place == htLeft || place == htRight) return Qt::SizeHorCursor;
  return place == htLT || place == htRB ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor;
}

const QImage& CropHandlePicture(bool isUnderMouse) {
  static const QImage normal = MakeCropHandle(QColor(255, 255, 255, 200)),
                      hovered = MakeCropHandle(QColor(255, 224, 130));
  return isUnderMouse ? hovered : normal;
}
