/*
 * Builds a calendar design that looks like an album: beige paper with fibres, photos on a white
 * mount, and strips of tape across their corners. PaperDesign chooses the plan for the format and
 * returns a list of layers whose functions draw only when a renderer calls them. They therefore
 * hold copies of local values and refer only to the plan, which lives as long as the program. The
 * tape is laid out upright and turned afterwards, by its layer on the month sheets and by a
 * TPlacement on the cover.
 */
#include "sampleshop/calendars/Design.h"
#include "sampleshop/calendars/Ornaments.h"

#include <QPainterPath>

namespace Calendars {
namespace Paper {
namespace {

const QColor Ground("#f1e5cf"), Ink("#4a382c"), Quiet("#7d6753"), Brick("#a8452f"), Rule("#d6c3a3");
const QColor Sage("#7f9470"), Olive("#a3ab7c"), Tape("#d98d6f");
constexpr TFace Regular{"Caladea"}, Bold{"Caladea", QFont::Bold}, Italic{"Caladea", QFont::Normal, true};

// One entry for each format, in the order of TFormat, whose values are taken to start at 1. Areas
// are in millimetres. The layers keep references to these entries, so they must stay static.
constexpr TPlan Plans[] = {
    {{21, 30, 174, 120},
     {21, 157.5, 174, 10},
     {16, 169, 184, 20},
     {16, 189, 184, 102},
     {23, 50, 170, 122},
     {23, 252, 170, 18},
     {16, 200, 184, 44},
     18},
    {{27, 38, 282, 204},
     {27, 256, 282, 18},
     {327, 50, 87, 22},
     {327, 78, 87, 160},
     {63, 32, 300, 196},
     {63, 274, 300, 15},
     {63, 239, 300, 33},
     24},
    {{97, 22, 103, 67},
     {97, 93, 103, 7},
     {12, 19, 74, 12},
     {12, 32, 74, 67},
     {90, 23, 109, 73},
     {12, 68, 68, 20},
     {12, 38, 68, 26},
     12},
};

// Wider for larger photos: a width of 174 gives 1.2 + 2.9 = 4.1.
double MountWidth(const QRectF& photos) { return 1.2 + photos.width() / 60; }

void DrawGround(QPainter& painter, const QRectF& page, const QRectF& photos) {
  FillPage(painter, page, Ground);
  // The fixed seed gives the same fibres at each call, which the layers rely on when they claim to
  // be the same all year.
  TChance chance(7);
  // One fibre for 28 square millimetres, so a page of 210 by 280 gets 2100. Every third is white,
  // the others are faint brown.
  for (int count = int(page.width() * page.height() / 28); count > 0; --count) {
    const QPointF place = chance.In(page);
    const TPlacement placement(painter, place, chance.Between(0, 360));
    const double length = chance.Between(0.6, 3.4);
    QPainterPath fibre;
    fibre.quadTo(length / 2, chance.Between(-0.7, 0.7), length, 0);
    painter.strokePath(fibre, QPen(count % 3 ? Faded(Quiet, 0.13) : Faded(Qt::white, 0.55), 0.11));
  }
  // After the fibres, so that none of them crosses the mount.
  DrawMount(painter, Grown(photos, MountWidth(photos)), Ink);
}

/// A strip of striped paper tape with torn ends.
void DrawTape(QPainter& painter, const QRectF& area) {
  const double tooth = area.height() / 8;
  QPolygonF outline;
  // Down the left end, then up the right one, so that the outline doesn't cross itself. Odd steps
  // go in by 0.7 of a tooth; the eight steps make up the whole height.
  for (int step = 0; step <= 8; ++step) outline << area.topLeft() + QPointF(step % 2 * 0.7, step) * tooth;
  for (int step = 0; step <= 8; ++step) outline << area.bottomRight() - QPointF(step % 2 * 0.7, step) * tooth;
  painter.setPen(Qt::NoPen);
  painter.setBrush(Faded(Tape, 0.88));
  painter.drawPolygon(outline);
  // Odd columns have dots in rows 2 and 4, even ones in rows 1 and 3. The condition keeps the
  // middle of the last dot more than 1.3 teeth from the right end, clear of a notch of 0.7 and the
  // dot's own radius of 0.42.
  for (int column = 1; (column + 1) * 1.6 * tooth < area.width(); ++column)
    for (int row = 1 + column % 2; row < 5; row += 2)
      DrawDot(painter, area.topLeft() + QPointF(column * 1.6 + 0.3, row * 1.6) * tooth, tooth * 0.42,
              Faded(Qt::white, 0.75));
}

/// Across the upper left corner of the photos.
QRectF TapeArea(const QRectF& photos) {
  // For photos 174 wide, the tape is 12 + 26.8 = 38.8 long and 10.5 high, with its middle 2.7
  // inside the corner in both directions. The area is still upright.
  const double length = 12 + photos.width() / 6.5;
  QRectF area(0, 0, length, length * 0.27);
  area.moveCenter(photos.topLeft() + QPointF(1, 1) * length * 0.07);
  return area;
}

/// Between two sprigs, where the area has room for them.
void DrawTitle(QPainter& painter, const QRectF& area, const QString& words, const TType& type) {
  // The words come first, because the sprigs need the area that they really take.
  const QRectF taken = DrawText(painter, area, words, type.FittedTo(area.width(), words));
  const double gap = type.Size * 0.3;
  // The room to the left of the words decides for both sides. In an area 10 high, sprigs are up to
  // 15 long, and below 7 they are left out.
  const double length = std::min(area.height() * 1.5, taken.left() - area.left() - gap);
  if (length < area.height() * 0.7) return;
  for (const int side : {-1, 1}) {
    // A side of -1 mirrors the sprig after its turn, so that both rise outwards at the same slope.
    const TPlacement placement(painter, taken.center() + QPointF(side * (taken.width() / 2 + gap), gap / 2),
                               -5, side);
    DrawSprig(painter, length, -0.1, 8, {Sage, Olive, Sage});
  }
}

void DrawSheet(QPainter& painter, const TPlan& plan, const TMonth& month) {
  // One size for all months: that at which the longest fits.
  const TType type =
      TType{Italic, plan.Title.height() * 0.68, Ink}.FittedTo(plan.Title.width(), "September 2000");
  DrawTitle(painter, plan.Title, QString("%1 %2").arg(month.Name()).arg(month.Year), type);
  DrawDays(painter, plan.Days, month,
           {.Numbers = Regular,
            .FestiveNumbers = Bold,
            .Words = Regular,
            .Ink = Ink,
            .Quiet = Quiet,
            .Festive = Brick,
            .Rule = Rule,
            .Disc = Brick,
            .OnDisc = QColor("#fff8ea")});
}

void DrawCover(QPainter& painter, const TPlan& plan, const TMonth& start) {
  const QRectF tape = TapeArea(plan.CoverPhotos);
  const QPointF corner = tape.center(), middle = plan.CoverPhotos.center();
  // The second place is the first one mirrored through the middle of the photos, hence at the
  // lower right corner.
  for (const QPointF place : {corner, 2 * middle - corner}) {
    const TPlacement placement(painter, place, -40);
    // Moved to the origin, so that the strip turns around its own middle.
    DrawTape(painter, tape.translated(-corner));
  }
  // A calendar that starts in January gets larger figures: 8.5 instead of 6 in an area 10 high.
  DrawTitle(painter, plan.Years, start.Years(),
            {Italic, plan.Years.height() * (start.Month == 1 ? 0.85 : 0.6), Brick});
}

}  // namespace
}  // namespace Paper

TDesign PaperDesign(TFormat format) {
  using namespace Paper;
  const TPlan& plan = Plans[format - 1];
  const QRectF page = PageOf(format), tape = TapeArea(plan.Photos);
  // Makes the drawing function for a background. Month sheets and cover differ only in where the
  // photos lie, which the inner function keeps as a copy.
  const auto ground = [page](QRectF photos) {
    return [=](QPainter& painter, const TMonth&) { DrawGround(painter, page, photos); };
  };
  // Layers are painted in this order, so the tape must follow the photos it holds. Its area grows
  // evenly on all sides and keeps its middle, around which RenderSheet turns it; 40 there is
  // against the clock and matches the -40 of DrawCover.
  return {"Papier",
          "Warmes Papier",
          "Wie von Hand ins Album geklebt",
          10,
          {"Times New Roman", plan.TextPoints, QColor("#87684a")},
          {{.Kind = Background, .Area = page, .Draw = ground(plan.Photos), .IsSameAllYear = true},
           {Photos, plan.Photos},
           {Calendar, plan.CalendarArea(),
            [&plan](QPainter& painter, const TMonth& month) { DrawSheet(painter, plan, month); }},
           {.Kind = Foreground,
            .Area = Grown(tape, 0.5),
            .Draw = [tape](QPainter& painter, const TMonth&) { DrawTape(painter, tape); },
            .Angle = 40,
            .IsSameAllYear = true},
           {CustomerText, plan.Text},
           {.Kind = CoverBackground, .Area = page, .Draw = ground(plan.CoverPhotos), .IsSameAllYear = true},
           {CoverPhotos, plan.CoverPhotos},
           {CoverForeground, page,
            [&plan](QPainter& painter, const TMonth& start) { DrawCover(painter, plan, start); }},
           {CoverText, plan.CoverText}}};
}

}  // namespace Calendars
