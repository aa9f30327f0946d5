/*
 * Draws the leaves, flowers, twigs and other ornaments of a calendar sheet, with the paper mount
 * and the random scatter they are placed by. Larger ornaments are put together from smaller ones:
 * a TPlacement sets a local origin and direction, then DrawLeaf, DrawDot or DrawStroke paints
 * there along the x axis. They share the painter's state. DrawDot and DrawStroke leave their pen
 * or brush behind, so a caller sets its own before painting, while a TPlacement brings back the
 * former state when its scope ends.
 */
#include "sampleshop/calendars/Ornaments.h"

#include <QPainterPath>

#include <algorithm>

namespace Calendars {
namespace {

QPen RoundPen(const QColor& color, double width) { return {color, width, Qt::SolidLine, Qt::RoundCap}; }

void DrawStroke(QPainter& painter, QPointF from, QPointF to, const QColor& color, double width) {
  painter.setPen(RoundPen(color, width));
  painter.drawLine(from, to);
}

// Runs from the origin to (length, 0) along the upper side and back along the lower. The control
// points lie further out than the outline gets: halfway along, a side stands 0.375 * (0.75 + 0.6)
// = 0.51 widths off the axis, so the petal is about `width` wide.
QPainterPath Petal(double length, double width) {
  QPainterPath petal;
  petal.cubicTo(length * 0.2, -width * 0.75, length * 0.7, -width * 0.6, length, 0);
  petal.cubicTo(length * 0.7, width * 0.6, length * 0.2, width * 0.75, 0, 0);
  return petal;
}

}  // namespace

TPlacement::TPlacement(QPainter& painter, QPointF origin, double angle, double scaleX, double scaleY)
    : FPainter(painter) {
  // The painter applies the last call first: a point is turned, then scaled, then moved. A
  // negative scale therefore mirrors the ornament after its turn, which callers use to get
  // matching left and right halves.
  painter.save();
  painter.translate(origin);
  painter.scale(scaleX, scaleY);
  painter.rotate(angle);
}

QPointF TChance::In(const QRectF& area) {
  // x is drawn before y. Another order would give another sheet for the same seed.
  const double x = Between(area.left(), area.right());
  return {x, Between(area.top(), area.bottom())};
}

QList<QPointF> TChance::Scatter(const QRectF& area, int count, double distance, const QList<QRectF>& clear) {
  QList<QPointF> points;
  // The limit of 20 tries for a wanted point ends the loop when the area is too full: 400 points
  // get at most 8000 tries, and the list may come back shorter than `count`.
  for (int tries = 0; tries < count * 20 && points.size() < count; ++tries) {
    const QPointF point = In(area);
    if (std::ranges::none_of(clear, [&](const QRectF& each) { return each.contains(point); }) &&
        std::ranges::none_of(points, [&](QPointF each) { return QLineF(each, point).length() < distance; }))
      points << point;
  }
  return points;
}

// A negative `by` shrinks the area.
QRectF Grown(const QRectF& area, double by) { return area.adjusted(-by, -by, by, by); }

QColor Faded(QColor color, double opacity) {
  color.setAlphaF(opacity);
  return color;
}

void FillPage(QPainter& painter, const QRectF& page, const QColor& color) {
  painter.fillRect(Grown(page, 1), color);
}

void DrawMount(QPainter& painter, const QRectF& card, const QColor& shadow) {
  // Eight rings, with reach from 0.1 to 1.5, overlap near the card and thin out away from it.
  // Where they all lie on each other, they cover 1 - 0.96^8 = 28 percent.
  for (double reach = 0.1; reach < 1.6; reach += 0.2) {
    // Only a ring: blending what the card covers would take most of a sheet's time.
    QPainterPath ring;
    // The shift to the right and down puts the light at the upper left. The smallest ring begins
    // 0.2 + 0.5 = 0.7 below the card's top, still outside the hole that begins at 1.
    ring.addRoundedRect(Grown(card, reach - 0.3).translated(0.2, 0.5), reach, reach);
    // The path's default odd-even rule turns this inner rectangle into a hole. It ends 1 inside
    // the card, so the white card painted last hides its edge.
    ring.addRect(Grown(card, -1));
    painter.fillPath(ring, Faded(shadow, 0.04));
  }
  painter.fillRect(card, Qt::white);
}

void DrawDot(QPainter& painter, QPointF middle, double radius, const QColor& color) {
  painter.setPen(Qt::NoPen);
  painter.setBrush(color);
  painter.drawEllipse(middle, radius, radius);
}

void DrawLeaf(QPainter& painter, double length, double width, const QColor& color) {
  painter.fillPath(Petal(length, width), color);
  DrawStroke(painter, {length * 0.08, 0}, {length * 0.75, 0}, Faded(Qt::white, 0.4), width * 0.05);
}

void DrawMapleLeaf(QPainter& painter, double length, const QColor& color) {
  // The lobes spring from 0.28 of the length, and the middle one is 0.72 long, so its tip ends at
  // `length`. It comes last in the list and lies over the side lobes.
  const TPlacement foot(painter, {length * 0.28, 0});
  DrawStroke(painter, {-length * 0.28, 0}, {}, color.darker(125), length * 0.025);
  for (const auto& [angle, share] : {std::pair{-88, 0.38}, {88, 0.38}, {-43, 0.6}, {43, 0.6}, {0, 0.72}}) {
    const TPlacement lobe(painter, {}, angle);
    DrawLeaf(painter, length * share, length * share * 0.42, color);
  }
}

// Needs at least one leaf, as `leaves` is a divisor, and at least one colour. A positive bend bows
// the stem upwards.
void DrawSprig(QPainter& painter, double length, double bend, int leaves, const QList<QColor>& colors) {
  QPainterPath stem;
  stem.quadTo(length * 0.42, -bend * length, length * 0.8, 0);
  painter.strokePath(stem, RoundPen(colors.first().darker(120), length * 0.012));
  for (int index = 0; index <= leaves; ++index) {
    // The last leaf sits at the stem's end, at 0.8 of the length, and is 0.27 - 0.07 = 0.2 long,
    // which makes up the full length.
    const double along = 0.14 + 0.86 * index / leaves, size = length * (0.27 - 0.07 * along);
    const double side = index == leaves ? 0 : index % 2 ? 42 : -42;
    // Rounding may lift the last share above 1, which pointAtPercent doesn't accept.
    const TPlacement joint(painter, stem.pointAtPercent(std::min(along, 1.0)),
                           side - stem.angleAtPercent(std::min(along, 1.0)));
    // The path gives its angle against the clock and the painter turns with it, hence the minus
    // above.
    DrawLeaf(painter, size, size * 0.36, colors[index % colors.size()]);
  }
}

void DrawFirTwig(QPainter& painter, double length, const QColor& color) {
  for (int index = 0; index <= 18; ++index) {
    // Needles get shorter and lie closer to the twig towards its tip: from 0.2 of the length at 48
    // degrees to 0.13 at 14 degrees, where they end at about `length`.
    const double along = index / 18.0, needle = length * (0.2 - 0.07 * along);
    for (const int side : {-1, 1}) {
      const TPlacement joint(painter, {length * 0.87 * along, 0}, side * (48 - 34 * along * along));
      DrawStroke(painter, {}, {needle, 0}, index % 2 ? color : color.lighter(128), length * 0.017);
    }
  }
  // Drawn last, to cover the roots of the needles.
  DrawStroke(painter, {}, {length * 0.87, 0}, QColor("#6b4a35"), length * 0.016);
}

void DrawBerries(QPainter& painter, double length, const QColor& color) {
  // In shares of the length. The first is the tip, whose stalk starts at the origin; the others
  // branch off 0.25 before their berry, so that at 0.72 from 0.47.
  const QPointF berries[] = {{0.9, 0}, {0.72, -0.2}, {0.68, 0.2}, {0.46, -0.24}, {0.42, 0.22}};
  for (const QPointF berry : berries)
    DrawStroke(painter, {berry.x() < 0.9 ? (berry.x() - 0.25) * length : 0, 0}, berry * length,
               QColor("#6b4a35"), length * 0.022);
  // A second loop, so that no stalk crosses a berry.
  for (const QPointF berry : berries) {
    DrawDot(painter, berry * length, length * 0.1, color);
    DrawDot(painter, (berry + QPointF(0.03, -0.03)) * length, length * 0.025, Faded(Qt::white, 0.6));
  }
}

void DrawBlossom(QPainter& painter, double radius, const QColor& petal, const QColor& heart) {
  for (const auto& [share, color] : {std::pair{1.0, petal}, {0.58, petal.darker(108)}})
    for (int index = 0; index < 5; ++index) {
      const TPlacement around(painter, {}, index * 72);
      painter.setPen(Qt::NoPen);
      painter.setBrush(color);
      // The ellipse ends at 0.54 + 0.46 = 1 times the radius, and the smaller, darker round of
      // petals at 0.58 of it.
      painter.drawEllipse(QPointF(radius * share * 0.54, 0), radius * share * 0.46, radius * share * 0.37);
    }
  for (int index = 0; index < 10; ++index) {
    const TPlacement around(painter, {}, index * 36);
    DrawStroke(painter, {}, {radius * 0.34, 0}, heart, radius * 0.025);
    DrawDot(painter, {radius * 0.36, 0}, radius * 0.045, heart);
  }
  DrawDot(painter, {}, radius * 0.15, heart);
}

void DrawRayFlower(QPainter& painter, double radius, const QColor& petal, const QColor& heart,
                   double heartShare) {
  // Twelve darker petals show through the gaps of the twelve in front, 15 degrees apart from them.
  for (const auto& [offset, color] : {std::pair{15, petal.darker(110)}, {0, petal}})
    for (int angle = offset; angle < 360; angle += 30) {
      const TPlacement around(painter, {}, angle);
      painter.fillPath(Petal(radius, radius * 0.3), color);
    }
  DrawDot(painter, {}, radius * heartShare, heart);
  for (int seed = 1; seed <= 34; ++seed) {
    // The golden angle and the square root spread the seeds evenly, like those of a sunflower. The
    // outermost reaches 0.15 * sqrt(34) + 0.06 = 0.93 of the heart and stays inside it.
    const TPlacement around(painter, {}, seed * 137.5);
    DrawDot(painter, {radius * heartShare * 0.15 * std::sqrt(seed), 0}, radius * heartShare * 0.06,
            Faded(Qt::white, 0.3));
  }
}

void DrawSnowflake(QPainter& painter, double radius, const QColor& color) {
  QPainterPath arm;
  arm.lineTo(radius, 0);
  for (const auto& [along, reach] : {std::pair{0.4, 0.22}, {0.68, 0.17}}) {
    // Both branches go outwards at 45 degrees, since they move by `reach` along the arm and across
    // it.
    arm.moveTo(QPointF(along + reach, -reach) * radius);
    arm.lineTo(along * radius, 0);
    arm.lineTo(QPointF(along + reach, reach) * radius);
  }
  QPainterPath flake;
  for (int angle = 0; angle < 360; angle += 60) flake.addPath(QTransform().rotate(angle).map(arm));
  painter.strokePath(flake, RoundPen(color, radius * 0.085));
}

void DrawSparkle(QPainter& painter, double radius, const QColor& color) {
  QPainterPath star({radius * 0.75, 0});
  // Control points close to the middle pull the sides in: with radius 1, the curve from (0.75, 0)
  // to (0, 1) has its at (0.06, 0.08). The star is higher than wide.
  for (const QPointF tip : {QPointF(0, 1), QPointF(-0.75, 0), QPointF(0, -1), QPointF(0.75, 0)})
    star.quadTo((star.currentPosition() + tip * radius) * 0.08, tip * radius);
  painter.fillPath(star, color);
}

void DrawCrescent(QPainter& painter, double radius, const QColor& color) {
  QPainterPath moon({0, -radius});
  // Goes from the top over the left to the bottom; the narrower ellipse then leads back up, also
  // on the left. What remains is half a radius thick in the middle and open to the right.
  moon.arcTo(QRectF(-radius, -radius, 2 * radius, 2 * radius), 90, 180);
  moon.arcTo(QRectF(-radius * 0.5, -radius, radius, 2 * radius), 270, -180);
  painter.fillPath(moon, color);
}

}  // namespace Calendars
