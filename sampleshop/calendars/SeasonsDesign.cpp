/*
 * Builds a calendar design whose colours and plants change with the month. The month leads to a
 * season, which decides what grows in the bouquet and what drifts over the ground, and to a row of
 * MonthColors. SeasonsDesign returns layers that call DrawGround, DrawSheet and DrawBouquet later
 * with the month to be shown. The cover has no month of its own: it mixes the four seasons. Months
 * count from 1 to 12 throughout, and other values would reach outside the table.
 */
#include "sampleshop/calendars/Design.h"
#include "sampleshop/calendars/Ornaments.h"

namespace Calendars {
namespace Seasons {
namespace {

enum TSeason { Winter, Spring, Summer, Autumn };
// December becomes 0 and joins January and February: 12 % 12 / 3 = 0, while 11 / 3 = 3 is autumn.
// Depends on the order of TSeason.
TSeason SeasonOf(int month) { return TSeason(month % 12 / 3); }

// Ground fills the page, Strong colours the title and the festive days, and Flower the plants and
// the festive tiles.
struct TColors {
  QColor Ground, Strong, Flower;
};
// From January to December, read with month - 1.
const TColors MonthColors[] = {
    {"#dcebf3", "#2f6690", "#7fb2d4"}, {"#e4e6f4", "#55579c", "#a3a6dc"}, {"#e6f1da", "#4a7a34", "#f7dd7c"},
    {"#fae6e8", "#b04468", "#f6b3c3"}, {"#efe6f4", "#7d4a9a", "#cdb0e4"}, {"#dcf0ea", "#1c7568", "#f08a72"},
    {"#fdf1cc", "#b2521a", "#f7c242"}, {"#fde5d2", "#b8442f", "#f5a93c"}, {"#f1ecd0", "#6f6a1c", "#dcae3c"},
    {"#f9e2c8", "#a8481a", "#e07f2e"}, {"#eee0d8", "#8a3f34", "#b9543f"}, {"#dfece4", "#a82f35", "#dd6f68"},
};
const QColor Ink("#33393a"), Quiet("#596163"), Green("#5f9160"), YoungGreen("#93b872"), Fir("#2f6355");
const QColor Red("#c53d3d"), Honey("#eeb045"), Cream("#fdf8ec");
constexpr TFace Title{"Caladea", QFont::Bold, true}, Regular{"Carlito"}, Bold{"Carlito", QFont::Bold};

// In the order of TFormat, in millimetres. The layers refer to these entries long after
// SeasonsDesign has returned.
constexpr TPlan Plans[] = {
    {{19, 26, 178, 124},
     {19, 156, 132, 10},
     {16, 168, 184, 19},
     {15, 187, 186, 104},
     {24, 52, 168, 122},
     {24, 252, 168, 16},
     {20, 204, 176, 42},
     16},
    {{126, 36, 282, 204},
     {126, 254, 200, 16},
     {15, 42, 95, 24},
     {14, 72, 97, 162},
     {66, 32, 294, 196},
     {66, 274, 294, 14},
     {110, 240, 206, 32},
     22},
    {{96, 21, 106, 69},
     {96, 93, 76, 7},
     {12, 19, 74, 12},
     {11.5, 32, 75, 67},
     {17, 24, 108, 71},
     {139, 68, 66, 18},
     {139, 40, 66, 24},
     11},
};

/// Draws something at a place of a bouquet.
template <class TDraw, class... TArguments>
void Put(QPainter& painter, QPointF place, double angle, TDraw draw, const TArguments&... arguments) {
  // Lasts for one drawing, so places in a bouquet don't add up. Functions passed as `draw` lose
  // their default arguments, so callers give all of them.
  const TPlacement placement(painter, place, angle);
  draw(painter, arguments...);
}

/// What lies along one edge, from the corner up to 1.
void DrawBouquetArm(QPainter& painter, TSeason season, const QColor& flower) {
  using TPalette = QList<QColor>;
  // Coordinates are shares of the bouquet's size, and later parts lie over earlier ones. The main
  // twig ends at 1: it starts at 0.1 and is 0.9 long, or in autumn at 0.2 and 0.8.
  if (season == Winter) {
    Put(painter, {0.05, 0}, 20, DrawFirTwig, 0.58, Fir.lighter(125));
    Put(painter, {0.1, 0}, -2, DrawFirTwig, 0.9, Fir);
    Put(painter, {0.14, 0}, 2, DrawBerries, 0.38, Red);
  } else if (season == Autumn) {
    Put(painter, {0.2, 0}, 0, DrawSprig, 0.8, 0.06, 8, TPalette{"#b58a3a", "#8f9446", Honey});
    Put(painter, {0.06, 0}, 4, DrawMapleLeaf, 0.52, flower);
    Put(painter, {0.04, 0.03}, 30, DrawBerries, 0.3, Red.darker(115));
  } else {
    Put(painter, {0.05, 0}, 22, DrawSprig, 0.55, -0.1, 6, TPalette{YoungGreen});
    Put(painter, {0.1, 0}, 0, DrawSprig, 0.9, 0.06, 10, TPalette{Green, YoungGreen, Green});
    if (season == Spring) {
      Put(painter, {0.56, 0.01}, 10, DrawBlossom, 0.075, flower, Cream);
      Put(painter, {0.31, -0.01}, 40, DrawBlossom, 0.125, Cream, Honey);
    } else {
      Put(painter, {0.58, 0}, 0, DrawRayFlower, 0.08, Cream, Honey, 0.3);
      Put(painter, {0.35, 0}, 10, DrawRayFlower, 0.13, Cream, Honey, 0.3);
    }
  }
}

/// Lies on a corner of the photos and reaches along both its edges; `inward` says where these run.
void DrawBouquet(QPainter& painter, QPointF corner, QPointF inward, double size, int month) {
  // The signs of `inward` mirror the bouquet, so one drawing serves four corners. With (-1, -1)
  // the arms run left and up, as a lower right corner needs.
  const TPlacement placement(painter, corner, 0, size * inward.x(), size * inward.y());
  const TSeason season = SeasonOf(month);
  const QColor flower = MonthColors[month - 1].Flower;
  DrawBouquetArm(painter, season, flower);
  {
    // Turn and mirroring together swap x and y: the arm's end at (1, 0) goes to (0, 0.85). What
    // lies towards the photos on the first edge does so on this one too, which a turn alone
    // wouldn't give.
    const TPlacement otherEdge(painter, {}, -90, 0.85, -0.85);
    DrawBouquetArm(painter, season, flower);
  }
  // The flower in the middle comes after both arms and hides where they meet.
  const QPointF heart(0.04, 0.04);
  if (season == Winter) {
    DrawDot(painter, heart, 0.17, flower);
    Put(painter, heart, 15, DrawSnowflake, 0.13, QColor(Qt::white));
  }
  if (season == Spring) Put(painter, heart, 0, DrawBlossom, 0.2, flower, Cream);
  if (season == Summer) Put(painter, heart, 0, DrawRayFlower, 0.23, flower, QColor("#6b4530"), 0.38);
  // Points back over the corner: 0.46 long at 225 degrees from (0.2, 0.2), its tip is at about
  // (-0.13, -0.13).
  if (season == Autumn) Put(painter, {0.2, 0.2}, 225, DrawMapleLeaf, 0.46, Honey);
}

// Photos 178 wide get a bouquet of 8 + 35.6 = 43.6.
double BouquetSize(const QRectF& photos) { return 8 + photos.width() * 0.2; }

/// One of the things that drift over the ground in that month.
void DrawDrifting(QPainter& painter, int month, double size) {
  const QColor color = Faded(MonthColors[month - 1].Flower, 0.6);
  switch (SeasonOf(month)) {
    case Winter:
      return DrawSnowflake(painter, size * 1.15, Qt::white);
    case Spring:
      return DrawBlossom(painter, size, Qt::white, color);
    case Summer:
      return DrawRayFlower(painter, size, Qt::white, Honey, 0.28);
    case Autumn:
      // The leaf grows to the right from its foot, so it starts at -size to have its middle on the
      // origin like the others.
      return Put(painter, {-size, 0}, 0, DrawLeaf, size * 2, size * 0.9, color);
  }
}

/// Without a month, things of the whole year drift over it.
void DrawGround(QPainter& painter, const QRectF& page, const QRectF& photos, QList<QRectF> clear,
                std::optional<int> month) {
  FillPage(painter, page, month ? MonthColors[*month - 1].Ground : QColor("#e6efe2"));
  // Larger pages get larger things further apart: 200 by 300 gives 0.6 + 0.6 + 0.1 = 1.3.
  const double scale = 0.6 + page.height() / 500 + page.width() / 2000;
  const QRectF mount = Grown(photos, 1 + photos.width() / 90);
  clear << mount;
  // Scatter tests only the middle of a thing. The largest reaches about 2.6 * 1.15 = 2.99 times
  // the scale, so a margin of 3 keeps it off the texts and the mount.
  for (QRectF& area : clear) area = Grown(area, 3 * scale);
  // The month is the seed, which gives each month its own pattern and the same one at every
  // drawing.
  TChance chance(month.value_or(0));
  int index = 0;
  // 400 is an upper limit; on most pages the distance decides how many fit. At 14 times the scale,
  // neighbours can't touch.
  for (const QPointF place : chance.Scatter(page, 400, 14 * scale, clear)) {
    const TPlacement placement(painter, place, chance.Between(0, 360));
    // Without a month the index runs through 1, 4, 7 and 10, one month of each season in turn.
    DrawDrifting(painter, month.value_or(index++ % 4 * 3 + 1), chance.Between(1.5, 2.6) * scale);
  }
  DrawMount(painter, mount, Ink);
}

void DrawSheet(QPainter& painter, const TPlan& plan, const TMonth& month) {
  const TColors& colors = MonthColors[month.Month - 1];
  // One size for all months: that at which the longest fits beside the year.
  const TType type =
      TType{Title, plan.Title.height() * 0.8, colors.Strong}.FittedTo(plan.Title.width() * 0.74, "September");
  // The year follows the name that was really drawn: at size 10 it starts 3 after the name's end,
  // 1.5 lower. The 0.74 above keeps a quarter of the width for it.
  const QRectF name = DrawText(painter, plan.Title, month.Name(), type, Qt::AlignLeft);
  DrawText(painter, name.translated(name.width() + type.Size * 0.3, type.Size * 0.15),
           QString::number(month.Year), {Regular, type.Size * 0.55, Quiet}, Qt::AlignLeft);
  DrawDays(painter, plan.Days, month,
           {.Numbers = Regular,
            .FestiveNumbers = Bold,
            .Words = Regular,
            .Ink = Ink,
            .Quiet = Quiet,
            .Festive = colors.Strong,
            .Tile = Faded(Qt::white, 0.8),
            .FestiveTile = Faded(colors.Flower, 0.34),
            .Alignment = Qt::AlignLeft});
}

void DrawCover(QPainter& painter, const TPlan& plan, const TMonth& start) {
  const QRectF photos = plan.CoverPhotos;
  const double size = BouquetSize(photos) * 0.95;
  // With the clock from the upper left, one month for each season: April, July, October and
  // January. Each pair of signs points from its corner into the photos.
  DrawBouquet(painter, photos.topLeft(), {1, 1}, size, 4);
  DrawBouquet(painter, photos.topRight(), {-1, 1}, size, 7);
  DrawBouquet(painter, photos.bottomRight(), {-1, -1}, size, 10);
  DrawBouquet(painter, photos.bottomLeft(), {1, -1}, size, 1);
  DrawText(painter, plan.Years, start.Years(),
           TType{Title, plan.Years.height() * 0.9, Fir}.FittedTo(plan.Years.width() * 0.94, start.Years()));
}

}  // namespace
}  // namespace Seasons

TDesign SeasonsDesign(TFormat format) {
  using namespace Seasons;
  const TPlan& plan = Plans[format - 1];
  const QRectF page = PageOf(format);
  const double size = BouquetSize(plan.Photos);
  const QPointF corner = plan.Photos.bottomRight();
  // Must hold all that DrawBouquet paints, or RenderLayer cuts it off. To the left and up, 1.05
  // and 0.9 leave room beyond the arms of 1 and 0.85; outwards, the summer flower reaches 0.23 -
  // 0.04 = 0.19 of the allowed 0.26.
  const QRectF bouquet(corner - QPointF(1.05, 0.9) * size, corner + QPointF(0.26, 0.26) * size);
  const auto ground = [&plan, page](QPainter& painter, const TMonth& month) {
    DrawGround(painter, page, plan.Photos, {plan.Text, plan.CalendarArea()}, month.Month);
  };
  // The empty month asks for the ground of the whole year, so this layer can be the same all year.
  const auto coverGround = [&plan, page](QPainter& painter, const TMonth&) {
    DrawGround(painter, page, plan.CoverPhotos, {plan.CoverText, plan.Years}, {});
  };
  // Background and bouquet depend on the month and so aren't marked as the same all year, unlike
  // the cover's background.
  return {"Jahreszeiten",
          "Jahreszeiten",
          "Jeder Monat in neuen Farben",
          4,
          {"Times New Roman", plan.TextPoints, QColor("#657371")},
          {{Background, page, ground},
           {Photos, plan.Photos},
           {Calendar, plan.CalendarArea(),
            [&plan](QPainter& painter, const TMonth& month) { DrawSheet(painter, plan, month); }},
           {Foreground, bouquet,
            [=](QPainter& painter, const TMonth& month) {
              // Corner and size are copies, as the locals are gone when this runs.
              DrawBouquet(painter, corner, {-1, -1}, size, month.Month);
            }},
           {CustomerText, plan.Text},
           {.Kind = CoverBackground, .Area = page, .Draw = coverGround, .IsSameAllYear = true},
           {CoverPhotos, plan.CoverPhotos},
           {CoverForeground, page,
            [&plan](QPainter& painter, const TMonth& start) { DrawCover(painter, plan, start); }},
           {CoverText, plan.CoverText}}};
}

}  // namespace Calendars
