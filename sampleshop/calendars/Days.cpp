#include "sampleshop/calendars/Days.h"

#include "sampleshop/calendars/Holidays.h"

#include <QLocale>
#include <QPainter>

namespace Calendars {
namespace {

/// "Christi Himmelfahrt" fits into a cell of this width.
constexpr double NarrowestNamedCell = 25;
constexpr double NameSize = 6.5 * Point;

struct TDay {
  int Number, Week, Weekday;  ///< the last two from 0
  QStringList Holidays;

  QString Text() const { return QString::number(Number); }
  bool IsFestive() const { return Weekday == 6 || !Holidays.isEmpty(); }
};

QList<TDay> DaysOf(const TMonth& month) {
  const QDate first(month.Year, month.Month, 1);
  QList<TDay> days;
  for (int index = 0; index < first.daysInMonth(); ++index) {
    const int place = first.dayOfWeek() - 1 + index;
    days << TDay{index + 1, place / 7, place % 7, HolidaysOn(first.addDays(index), month.Region)};
  }
  return days;
}

class TDayPainter {
 public:
  TDayPainter(QPainter& painter, const TMonth& month, const TDayStyle& style)
      : FPainter(painter), FDays(DaysOf(month)), FStyle(style) {}

  void DrawNamedGrid(const QRectF& area) const {
    const double head = 8;
    DrawWeekdays({area.topLeft(), QSizeF(area.width(), head)}, 3.2, true);
    for (const auto& [day, cell] : Cells(area.adjusted(0, head, 0, 0))) {
      DrawTile(cell, day);
      const QRectF inner = cell.adjusted(Indent(), 0, -Indent(), 0);
      const double top = cell.top() + (IsCentred() ? (cell.height() - 12.6) / 2 : 1.2);
      DrawNumber({inner.left(), top, inner.width(), 7.6}, day, FStyle.Disc.isValid() ? 5.2 : 6,
                 FStyle.Alignment);
      const TType type{FStyle.Words, NameSize, FStyle.Festive};
      QRectF line(inner.left(), top + 7.9, inner.width(), 2.6);
      for (const QString& holiday : day.Holidays)
        for (const QString& words : type.Wrapped(holiday, inner.width())) {
          DrawText(FPainter, line, words, type, FStyle.Alignment);
          line.translate(0, line.height());
        }
    }
  }

  void DrawSmallGrid(const QRectF& area) const {
    const double column = area.width() / 7, head = column * 0.62;
    const double nameSize = column > 12 ? 3.8 : NameSize, gap = nameSize * 0.8;
    const double weeks = std::min(column * 8.4, area.height() - head - gap - 3 * LineHeight(nameSize));
    DrawWeekdays({area.topLeft(), QSizeF(area.width(), head)}, column * 0.24, false);
    for (const auto& [day, cell] : Cells({area.left(), area.top() + head, area.width(), weeks})) {
      DrawTile(cell, day);
      DrawNumber(cell, day, std::min(column * 0.44, weeks / 6 * 0.5), Qt::AlignHCenter);
    }
    DrawHolidayNames(area.adjusted(0, head + weeks + gap, 0, 0), nameSize);
  }

  void DrawRow(const QRectF& area) const {
    const double column = area.width() / FDays.size(), head = 6, height = 11;
    DrawRule(area.left(), area.right(), area.top() + head);
    for (const TDay& day : FDays) {
      const QRectF cell(area.left() + (day.Number - 1) * column, area.top() + head, column, height);
      DrawText(FPainter, {cell.left(), area.top(), column, head}, WeekdayName(day.Weekday, false),
               {FStyle.Words, 2.9, day.IsFestive() ? FStyle.Festive : FStyle.Quiet});
      DrawTile(cell, day);
      DrawNumber(cell, day, 5.2, Qt::AlignHCenter);
    }
    DrawHolidayNames(area.adjusted(0, head + height + 1, 0, 0), 3.1);
  }

 private:
  static double LineHeight(double size) { return size * 1.45; }
  static QString WeekdayName(int weekday, bool isWhole) {
    return QLocale(QLocale::German).dayName(weekday + 1).left(isWhole ? -1 : 2);
  }
  bool IsCentred() const { return FStyle.Alignment == Qt::AlignHCenter; }
  double Indent() const { return FStyle.Tile.isValid() ? 2 : IsCentred() ? 0.8 : 0; }

  /// Draws the rules between them on the way.
  QList<std::pair<TDay, QRectF>> Cells(const QRectF& area) const {
    const int weeks = FDays.last().Week + 1;
    const QSizeF size(area.width() / 7, area.height() / std::max(weeks, 5));
    for (int week = 0; week < weeks; ++week)
      DrawRule(area.left(), area.right(), area.top() + week * size.height());
    QList<std::pair<TDay, QRectF>> cells;
    for (const TDay& day : FDays)
      cells.append(
          {day, {area.topLeft() + QPointF(day.Weekday * size.width(), day.Week * size.height()), size}});
    return cells;
  }

  void DrawRule(double left, double right, double y) const {
    if (FStyle.Rule.isValid()) FPainter.fillRect(QRectF(left, y - 0.1, right - left, 0.2), FStyle.Rule);
  }

  void DrawWeekdays(const QRectF& area, double size, bool isWhole) const {
    const double column = area.width() / 7, indent = isWhole ? Indent() : 0;
    for (int weekday = 0; weekday < 7; ++weekday)
      DrawText(
          FPainter, {area.left() + weekday * column + indent, area.top(), column - 2 * indent, area.height()},
          WeekdayName(weekday, isWhole), {FStyle.Words, size, weekday == 6 ? FStyle.Festive : FStyle.Quiet},
          isWhole ? FStyle.Alignment : Qt::AlignHCenter);
  }

  void DrawTile(const QRectF& cell, const TDay& day) const {
    const QColor color = day.IsFestive() ? FStyle.FestiveTile : FStyle.Tile;
    if (!color.isValid()) return;
    const double gap = std::min(0.55, cell.width() * 0.035);
    FPainter.setPen(Qt::NoPen);
    FPainter.setBrush(color);
    FPainter.drawRoundedRect(cell.adjusted(gap, gap, -gap, -gap), gap * 3.5, gap * 3.5);
  }

  void DrawNumber(const QRectF& area, const TDay& day, double size, Qt::AlignmentFlag alignment) const {
    TType type = day.IsFestive() ? TType{FStyle.FestiveNumbers, size, FStyle.Festive}
                                 : TType{FStyle.Numbers, size, FStyle.Ink};
    if (!day.Holidays.isEmpty() && FStyle.Disc.isValid()) {
      const double radius = std::min(size * 0.86, area.height() * 0.49);
      FPainter.setPen(Qt::NoPen);
      FPainter.setBrush(FStyle.Disc);
      FPainter.drawEllipse(area.center(), radius, radius);
      type.Color = FStyle.OnDisc;
    }
    DrawText(FPainter, area, day.Text(), type, alignment);
  }

  /// Each behind its day: one to a line while the lines suffice, else one after the other.
  void DrawHolidayNames(const QRectF& area, double size) const {
    const TType number{FStyle.FestiveNumbers, size, FStyle.Festive}, words{FStyle.Words, size, FStyle.Ink};
    const double space = size * 0.45, between = size * 1.4;
    struct TLine {
      QList<TDay> Days;
      double Width;
    };
    const auto count = std::ranges::count_if(FDays, [](const TDay& day) { return !day.Holidays.isEmpty(); });
    const bool isList = count * LineHeight(size) <= area.height() + 0.01;
    QList<TLine> lines;
    for (const TDay& day : FDays) {
      if (day.Holidays.isEmpty()) continue;
      const double width = number.WidthOf(day.Text()) + space + words.WidthOf(day.Holidays.join(", "));
      if (isList || lines.isEmpty() || lines.last().Width + between + width > area.width())
        lines << TLine{{}, -between};
      lines.last().Days << day;
      lines.last().Width += between + width;
    }
    QRectF rest(area.topLeft(), QSizeF(area.width(), LineHeight(size)));
    for (const TLine& line : lines) {
      rest.setLeft(IsCentred() ? area.center().x() - line.Width / 2 : area.left() + Indent() / 2);
      for (const TDay& day : line.Days) {
        rest.setLeft(DrawText(FPainter, rest, day.Text(), number, Qt::AlignLeft).right() + space);
        rest.setLeft(DrawText(FPainter, rest, day.Holidays.join(", "), words, Qt::AlignLeft).right() +
                     between);
      }
      rest.translate(0, rest.height());
    }
  }

  QPainter& FPainter;
  const QList<TDay> FDays;
  const TDayStyle& FStyle;
};

}  // namespace

QString TMonth::Name() const { return QLocale(QLocale::German).standaloneMonthName(Month); }

QString TMonth::Years() const {
  return Month == 1 ? QString::number(Year) : QString("%1/%2").arg(Year).arg(Year + 1);
}

void DrawDays(QPainter& painter, const QRectF& area, const TMonth& month, const TDayStyle& style) {
  const TDayPainter days(painter, month, style);
  if (area.width() > 6 * area.height())
    days.DrawRow(area);
  else if (area.width() >= 7 * NarrowestNamedCell)
    days.DrawNamedGrid(area);
  else
    days.DrawSmallGrid(area);
}

}  // namespace Calendars
