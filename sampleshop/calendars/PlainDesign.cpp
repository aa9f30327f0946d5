/*
 * Builds a plain white calendar design with light type and a single teal accent. PlainDesign picks
 * the plan for the format and returns layers in painting order; their functions run later, so they
 * copy the page and refer to the static plan. Month sheets show the name and year above the days,
 * while the cover has only the years with a short bar below.
 */
#include "sampleshop/calendars/Design.h"
#include "sampleshop/calendars/Ornaments.h"

namespace Calendars {
namespace Plain {
namespace {

const QColor Ink("#2c3335"), Quiet("#6a7275"), Teal("#1f7a74"), Rule("#d5d9d8");
constexpr TFace Light{"Open Sans", QFont::Light}, Regular{"Open Sans"}, Bold{"Open Sans", QFont::Bold};

// The index is the format minus 1, so the order must follow TFormat. Units are millimetres.
constexpr TPlan Plans[] = {
    {{14, 21, 188, 134},
     {14, 157, 188, 10},
     {14, 169, 188, 19},
     {14, 189, 188, 102},
     {14, 34, 188, 140},
     {14, 256, 188, 16},
     {14, 196, 188, 52},
     16},
    {{45, 20, 336, 216},
     {45, 238, 336, 11},
     {45, 251, 336, 16},
     {45, 268, 336, 23},
     {45, 20, 336, 216},
     {215, 256, 166, 18},
     {45, 245, 160, 42},
     18},
    {{11, 19, 111, 73},
     {11, 93, 111, 7},
     {131, 19, 73, 12},
     {131, 32, 73, 67},
     {11, 19, 121, 81},
     {141, 70, 64, 20},
     {141, 38, 64, 26},
     11},
};

void DrawSheet(QPainter& painter, const TPlan& plan, const TMonth& month) {
  // In a title 19 high the name has size 14.1 and the year 7. The year moves down by 2.5 to make
  // up for its smaller letters.
  const double size = plan.Title.height() * 0.74;
  DrawText(painter, plan.Title, month.Name(), {Light, size, Ink}, Qt::AlignLeft);
  // Both stand on one line.
  DrawText(painter, plan.Title.translated(0, size * 0.18), QString::number(month.Year),
           {Bold, size / 2, Teal}, Qt::AlignRight);
  // Fields left out here, such as the disc behind a number, keep their defaults. Those given must
  // stay in the order of their declaration.
  DrawDays(painter, plan.Days, month,
           {.Numbers = Regular,
            .FestiveNumbers = Bold,
            .Words = Regular,
            .Ink = Ink,
            .Quiet = Quiet,
            .Festive = Teal,
            .Rule = Rule,
            .Alignment = Qt::AlignLeft});
}

void DrawYears(QPainter& painter, const QRectF& area, const TMonth& start) {
  // Everything is measured in tenths of the height, so the bar keeps its proportion to the figures
  // in all formats. With a height of 16 it is 9.6 long and 0.48 thick.
  const double unit = area.height() / 10;
  const TType type = TType{Light, unit * 8.4, Ink}.FittedTo(area.width(), start.Years());
  // The lowest two tenths are kept free for the bar.
  DrawText(painter, area.adjusted(0, 0, 0, -2 * unit), start.Years(), type, Qt::AlignLeft);
  painter.fillRect(QRectF(area.left() + unit * 0.3, area.bottom() - unit * 0.6, unit * 6, unit * 0.3), Teal);
}

}  // namespace
}  // namespace Plain

TDesign PlainDesign(TFormat format) {
  using namespace Plain;
  const TPlan& plan = Plans[format - 1];
  const QRectF page = PageOf(format);
  // Serves both backgrounds, as it depends on neither the month nor the photos.
  const auto white = [page](QPainter& painter, const TMonth&) { FillPage(painter, page, Qt::white); };
  // RenderLayer makes a picture just as large as the layer's area, so DrawYears has to stay within
  // 1 mm around the years. A drawing that reaches further needs a larger area here.
  return {"Klar",
          "Klar und schlicht",
          "Viel Weiß lässt Ihre Fotos wirken",
          5,
          {"Arial", plan.TextPoints, QColor("#6c7679"), "LEFT"},
          {{.Kind = Background, .Area = page, .Draw = white, .IsSameAllYear = true},
           {Photos, plan.Photos},
           {Calendar, plan.CalendarArea(),
            [&plan](QPainter& painter, const TMonth& month) { DrawSheet(painter, plan, month); }},
           {CustomerText, plan.Text},
           {.Kind = CoverBackground, .Area = page, .Draw = white, .IsSameAllYear = true},
           {CoverPhotos, plan.CoverPhotos},
           {CoverForeground, Grown(plan.Years, 1),
            [&plan](QPainter& painter, const TMonth& start) { DrawYears(painter, plan.Years, start); }},
           {CoverText, plan.CoverText}}};
}

}  // namespace Calendars
