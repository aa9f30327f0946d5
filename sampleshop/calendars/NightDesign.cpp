#include "sampleshop/calendars/Design.h"
#include "sampleshop/calendars/Ornaments.h"

namespace Calendars {
namespace Night {
namespace {

const QColor Sky("#14233a"), Ink("#eef0f2"), Quiet("#a3b0c2"), Gold("#e6c278");
constexpr TFace Spaced{"Caladea", QFont::Normal, false, 0.2}, Regular{"Open Sans"},
    Strong{"Open Sans", QFont::DemiBold};

constexpr TPlan Plans[] = {
    {{19, 27, 178, 124},
     {19, 157, 178, 10},
     {16, 170, 184, 18},
     {16, 190, 184, 101},
     {22, 72, 172, 122},
     {22, 256, 172, 16},
     {16, 214, 184, 34},
     17},
    {{55, 24, 316, 206},
     {55, 236, 316, 12},
     {49, 250, 328, 16},
     {49, 268, 328, 23},
     {60, 28, 306, 202},
     {60, 274, 306, 14},
     {60, 243, 306, 28},
     20},
    {{13, 21, 106, 69},
     {13, 93, 106, 7},
     {130, 19, 74, 12},
     {130, 32, 74, 67},
     {14, 22, 114, 75},
     {138, 72, 66, 18},
     {138, 50, 66, 18},
     12},
};

double FrameDistance(const QRectF& photos) { return 0.8 + photos.width() / 110; }

/// The stars keep away from all that is to be read.
void DrawSky(QPainter& painter, const QRectF& page, const QRectF& photos, const QList<QRectF>& clear) {
  FillPage(painter, page, Sky);
  const QRectF frame = Grown(photos, FrameDistance(photos));
  QList<QRectF> taken = {Grown(frame, 2)};
  for (const QRectF& area : clear) taken << Grown(area, 1.5);
  TChance chance(11);
  int index = 0;
  for (const QPointF place : chance.Scatter(page, int(page.width() * page.height() / 90), 6.5, taken)) {
    const TPlacement placement(painter, place);
    const double size = chance.Between(0.4, 1);
    if (index++ % 8 == 0)
      DrawSparkle(painter, 2.3 * size, Gold);
    else
      DrawDot(painter, {}, 0.38 * size, Faded(index % 3 ? Ink : Gold, 0.75 * size));
  }
  painter.setPen(QPen(Gold, 0.3, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
  painter.setBrush(Qt::NoBrush);
  painter.drawRect(frame);
}

/// Between two lines that end in a star, where the area has room for them.
void DrawTitle(QPainter& painter, const QRectF& area, const QString& words, const TType& type) {
  const QRectF taken = DrawText(painter, area, words, type.FittedTo(area.width(), words));
  const double star = std::min(type.Size * 0.26, 3.0), length = taken.left() - area.left() - star * 3.5;
  if (length < star * 3) return;
  for (const int side : {-1, 1}) {
    const TPlacement placement(painter, taken.center() + QPointF(side * (taken.width() / 2 + star * 3.5), 0),
                               0, side);
    DrawSparkle(painter, star, Gold);
    painter.fillRect(QRectF(star * 1.6, -0.1, length - star * 1.6, 0.2), Gold);
  }
}

void DrawSheet(QPainter& painter, const TPlan& plan, const TMonth& month) {
  // One size for all months: that at which the longest fits.
  const TType type =
      TType{Spaced, plan.Title.height() * 0.56, Gold}.FittedTo(plan.Title.width(), "SEPTEMBER 2000");
  DrawTitle(painter, plan.Title, QString("%1 %2").arg(month.Name().toUpper()).arg(month.Year), type);
  DrawDays(painter, plan.Days, month,
           {.Numbers = Regular,
            .FestiveNumbers = Strong,
            .Words = Regular,
            .Ink = Ink,
            .Quiet = Quiet,
            .Festive = Gold,
            .Disc = Gold,
            .OnDisc = Sky});
}

/// Where the moon stands on the cover.
constexpr QRectF Moons[] = {{94, 28, 28, 28}, {381, 30, 26, 26}, {162, 26, 18, 18}};

void DrawCoverSky(QPainter& painter, TFormat format) {
  const TPlan& plan = Plans[format - 1];
  const QRectF moon = Moons[format - 1];
  DrawSky(painter, PageOf(format), plan.CoverPhotos, {plan.Years, plan.CoverText, moon});
  const double radius = moon.width() / 2;
  const TPlacement placement(painter, moon.center() + QPointF(radius * 0.2, 0), -25);
  DrawCrescent(painter, radius, Gold);
  const TPlacement beside(painter, {radius * 0.3, 0}, 25);
  DrawSparkle(painter, radius * 0.36, Gold);
}

}  // namespace
}  // namespace Night

TDesign NightDesign(TFormat format) {
  using namespace Night;
  const TPlan& plan = Plans[format - 1];
  const QRectF page = PageOf(format);
  const auto sky = [&plan, page](QPainter& painter, const TMonth&) {
    DrawSky(painter, page, plan.Photos, {plan.Text, plan.CalendarArea()});
  };
  const auto years = [&plan](QPainter& painter, const TMonth& start) {
    DrawTitle(painter, plan.Years, start.Years(),
              {Spaced, plan.Years.height() * (start.Month == 1 ? 0.9 : 0.62), Gold});
  };
  return {"Nacht",
          "Sternennacht",
          "Tiefes Blau mit goldener Schrift",
          12,
          {"Times New Roman", plan.TextPoints, QColor("#b08d48")},
          {{.Kind = Background, .Area = page, .Draw = sky, .IsSameAllYear = true},
           {Photos, plan.Photos},
           {Calendar, plan.CalendarArea(),
            [&plan](QPainter& painter, const TMonth& month) { DrawSheet(painter, plan, month); }},
           {CustomerText, plan.Text},
           {.Kind = CoverBackground,
            .Area = page,
            .Draw = [format](QPainter& painter, const TMonth&) { DrawCoverSky(painter, format); },
            .IsSameAllYear = true},
           {CoverPhotos, plan.CoverPhotos},
           {CoverForeground, Grown(plan.Years, 1), years},
           {CoverText, plan.CoverText}}};
}

}  // namespace Calendars
