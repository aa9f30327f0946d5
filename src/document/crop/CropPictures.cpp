/*
 * Paints the crop window's pictures by code, at twice their nominal size in pixels. Draw prepares
 * the image and the painter, and the other functions supply the strokes in nominal units. The
 * pictures with hot spots go through DrawTiles, which takes the painted tiles and their clickable
 * areas from the same paths, so the two cannot drift apart.
 */
#include "document/crop/CropPictures.h"

#include <QPainter>

#include <functional>

namespace {

constexpr double PixelRatio = 2;
const QColor Green("#1f7a74"), Pale("#b9cbc8"), Mist("#e9f2f0");

// A size of 150 by 150 gives an image of 300 by 300 pixels. The ratio is set before the painter
// starts, so `draw` works in the 150 units. Filling is needed because a new QImage holds undefined
// pixels.
QImage Draw(QSize size, const std::function<void(QPainter&)>& draw) {
  QImage image(size * PixelRatio, QImage::Format_ARGB32_Premultiplied);
  image.setDevicePixelRatio(PixelRatio);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  draw(painter);
  return image;
}

QPainterPath Tile(const QRectF& place) {
  QPainterPath tile;
  // Half a unit inwards on each side, so that the outline, 1 wide, lies wholly within the place
  // and is not cut off at the picture's border.
  tile.addRoundedRect(place.adjusted(0.5, 0.5, -0.5, -0.5), 6, 6);
  return tile;
}

void DrawTile(QPainter& painter, const QPainterPath& tile) {
  painter.setPen(QPen(Pale, 1));
  painter.setBrush(Qt::white);
  painter.drawPath(tile);
}

QPen Stroke(double width) { return QPen(Green, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin); }

/// Points to the right, before the painter is turned.
void DrawArrow(QPainter& painter) {
  painter.setPen(Stroke(3));
  painter.setBrush(Qt::NoBrush);
  painter.drawLine(QPointF(-10, 0), QPointF(9, 0));
  painter.drawPolyline(QPolygonF({{2, -8}, {10, 0}, {2, 8}}));
}

void DrawTarget(QPainter& painter) {
  painter.setPen(Stroke(2.5));
  painter.setBrush(Qt::NoBrush);
  painter.drawEllipse(QPointF(), 8, 8);
  // Four turns of 90 degrees make a full circle, so the painter ends as it began.
  for (int i = 0; i < 4; ++i, painter.rotate(90)) painter.drawLine(QPointF(6, 0), QPointF(13, 0));
  painter.setPen(Qt::NoPen);
  painter.setBrush(Green);
  painter.drawEllipse(QPointF(), 2.5, 2.5);
}

/// A sail and its pale mirror image to the right.
void DrawMirrored(QPainter& painter) {
  const QPolygonF sail({{-6, -11}, {-6, 11}, {-21, 11}});
  painter.setPen(Qt::NoPen);
  painter.setBrush(Green);
  painter.drawPolygon(sail);
  painter.setPen(QPen(Green, 1.5, Qt::CustomDashLine));
  QPen dashes(Green, 1.5);
  dashes.setDashPattern({3, 2.5});
  painter.setPen(dashes);
  painter.drawLine(QPointF(0, -16), QPointF(0, 16));
  // Flips the x axis: the sail from -21 to -6 appears again from 6 to 21, on the other side of the
  // dashed line.
  painter.scale(-1, 1);
  painter.setPen(QPen(Green, 1.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  painter.setBrush(Mist);
  painter.drawPolygon(sail);
}

// One button of a picture. Draw paints around the origin, and DrawTiles moves that to the middle
// of Place and turns it by Turn degrees, clockwise for positive values.
struct TTile {
  const char* Name;
  QRectF Place;
  double Turn;
  void (*Draw)(QPainter&);
};

TSpotPicture DrawTiles(QSize size, const std::vector<TTile>& tiles) {
  TSpotPicture picture;
  // Only the pointer to the name is kept, so names have to be literals or live as long as the
  // picture.
  for (const TTile& tile : tiles) picture.Spots.push_back({tile.Name, Tile(tile.Place)});
  picture.Image = Draw(size, [&](QPainter& painter) {
    for (const TTile& tile : tiles) {
      DrawTile(painter, Tile(tile.Place));
      // Without saving and restoring, each tile would inherit the shift and the turn of those
      // before it.
      painter.save();
      painter.translate(tile.Place.center());
      painter.rotate(tile.Turn);
      tile.Draw(painter);
      painter.restore();
    }
  });
  return picture;
}

}  // namespace

TSpotPicture DrawPositioning() {
  // Three tiles of 46 with gaps of 6 fill the 150 exactly: the last one begins at 104. The corners
  // stay empty.
  constexpr double side = 46, step = 52;
  const auto at = [](int column, int row) { return QRectF(column * step, row * step, side, side); };
  return DrawTiles({150, 150}, {{"LEFT", at(0, 1), 180, DrawArrow},
                                {"RIGHT", at(2, 1), 0, DrawArrow},
                                {"UP", at(1, 0), -90, DrawArrow},
                                {"DOWN", at(1, 2), 90, DrawArrow},
                                {"CENTRING", at(1, 1), 0, DrawTarget}});
}

TSpotPicture DrawMirroring() {
  // The name tells how the mirror line stands: upright for VERTICAL, where left and right change
  // places, and turned by 90 degrees for HORIZONTAL. 72 + 6 + 72 make up the width of 150.
  return DrawTiles({150, 52}, {{"VERTICAL", {0, 0, 72, 52}, 0, DrawMirrored},
                               {"HORIZONTAL", {78, 0, 72, 52}, 90, DrawMirrored}});
}

QImage DrawLamp(const QColor& color) {
  return Draw({26, 34}, [&](QPainter& painter) {
    // The light sits to the upper left of the bulb's middle, which is at x = 13, and so makes it
    // look round.
    QRadialGradient glow(QPointF(10, 9), 14);
    glow.setColorAt(0, color.lighter(165));
    glow.setColorAt(1, color);
    painter.setPen(QPen(color.darker(125), 1.2));
    painter.setBrush(glow);
    QPainterPath bulb;
    bulb.moveTo(9, 25);
    bulb.cubicTo(9, 20, 2, 18, 2, 11.5);
    bulb.cubicTo(2, 5, 7, 1.5, 13, 1.5);
    bulb.cubicTo(19, 1.5, 24, 5, 24, 11.5);
    bulb.cubicTo(24, 18, 17, 20, 17, 25);
    bulb.closeSubpath();
    painter.drawPath(bulb);
    painter.setPen(QPen(QColor("#6a7275"), 2, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(10, 28), QPointF(16, 28));
    painter.drawLine(QPointF(11, 31.5), QPointF(15, 31.5));
  });
}

QIcon DrawCropIcon(TCropIcon icon) {
  const auto draw = [icon](QPainter& painter) {
    painter.setPen(Stroke(2.2));
    // Moves the origin to the middle of the 24 units, so the shapes below are given around 0.
    painter.translate(12, 12);
    switch (icon) {
      case TCropIcon::Cut:
        painter.drawPolyline(QPolygonF({{-6, -10}, {-6, 6}, {10, 6}}));
        painter.drawPolyline(QPolygonF({{-10, -6}, {6, -6}, {6, 10}}));
        break;
      case TCropIcon::Effects:
        painter.setBrush(Green);
        painter.drawEllipse(QPointF(), 4, 4);
        for (int i = 0; i < 8; ++i, painter.rotate(45)) painter.drawLine(QPointF(7.8, 0), QPointF(10, 0));
        break;
      case TCropIcon::More:
        painter.drawLine(QPointF(0, -5), QPointF(0, 5));
        // The plus is the upright stroke together with the minus of the next case.
        [[fallthrough]];
      case TCropIcon::Less:
        painter.drawLine(QPointF(-5, 0), QPointF(5, 0));
    }
  };
  return QIcon(QPixmap::fromImage(Draw({24, 24}, draw)));
}
