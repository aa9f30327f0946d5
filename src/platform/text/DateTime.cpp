/*
 * Converts between Qt's dates, days counted in a double, and text. TMoment stands in the middle:
 * ToMoment splits a number into date and time of day for FromDateTime and FormatDateTime, and
 * FromMoment joins them again for ToDateTime and TextToDateTime. Both use the same day zero.
 */
#include "platform/text/DateTime.h"

#include <QRegularExpression>

#include <cmath>

namespace {
constexpr int MillisecondsOfDay = 86'400'000;
const QDate DayZero(1899, 12, 30);

struct TMoment {
  QDate Date;
  QTime Time;
};

/// The fraction is rounded to milliseconds, so that 23:59:59.9999 is the next day.
TMoment ToMoment(TDateTime value) {
  // Rounding down keeps the time of day positive before day zero as well: -1.25 is day -2 and
  // 0.75, so 1899-12-28 18:00.
  double day = std::floor(value);
  int milliseconds = static_cast<int>(std::lround((value - day) * MillisecondsOfDay));
  // QTime has no 24:00; this count would give an invalid time.
  if (milliseconds == MillisecondsOfDay) {
    ++day;
    milliseconds = 0;
  }
  return {DayZero.addDays(std::llrint(day)), QTime::fromMSecsSinceStartOfDay(milliseconds)};
}

// 1900-01-01 18:00 gives 2 + 0.75 = 2.75.
TDateTime FromMoment(const TMoment& moment) {
  return static_cast<double>(DayZero.daysTo(moment.Date)) +
         static_cast<double>(moment.Time.msecsSinceStartOfDay()) / MillisecondsOfDay;
}
}  // namespace

TDateTime Now() { return ToDateTime(QDateTime::currentDateTime()); }

TDateTime ToDateTime(const QDateTime& value) {
  if (!value.isValid()) return 0;
  const QDateTime local = value.toLocalTime();
  return FromMoment({local.date(), local.time()});
}

QDateTime FromDateTime(TDateTime value) {
  const TMoment moment = ToMoment(value);
  return {moment.Date, moment.Time};
}

QString FormatDateTime(const QString& pattern, TDateTime value) {
  const TMoment moment = ToMoment(value);
  const auto padded = [](int number, qsizetype width) {
    return QString::number(number).rightJustified(width, u'0');
  };
  QString result;
  for (qsizetype at = 0, length; at < pattern.size(); at += length) {
    const QChar letter = pattern[at].toLower();
    length = 1;
    if (letter == u'"') {
      const qsizetype end = pattern.indexOf(u'"', at + 1);
      // The length covers both quotes, the copied text neither. Without a closing quote the rest
      // of the pattern is taken as text.
      length = (end < 0 ? pattern.size() : end + 1) - at;
      result += QStringView(pattern).mid(at + 1, length - (end < 0 ? 1 : 2));
      continue;
    }
    while (at + length < pattern.size() && pattern[at + length].toLower() == letter) ++length;
    switch (letter.unicode()) {
      case 'y':
        // One or two letters give 07 for 2007, three or more give 2007.
        result += length > 2 ? padded(moment.Date.year(), 4) : padded(moment.Date.year() % 100, 2);
        break;
      case 'm':
        // The run's length is the least width: for July "m" gives 7 and "mm" 07, while December is
        // 12 in both. Minutes have the letter n, so m is the month even beside hours.
        result += padded(moment.Date.month(), length);
        break;
      case 'd':
        result += padded(moment.Date.day(), length);
        break;
      case 'h':
        result += padded(moment.Time.hour(), length);
        break;
      case 'n':
        result += padded(moment.Time.minute(), length);
        break;
      case 's':
        result += padded(moment.Time.second(), length);
        break;
      case 'z':
        result += padded(moment.Time.msec(), length);
        break;
      default:
        // Copied from the pattern, not from the lowered letter, so its case stays.
        result += QStringView(pattern).mid(at, length);
    }
  }
  return result;
}

std::optional<TDateTime> TextToDateTime(QStringView text) {
  static const QRegularExpression Form(
      R"(^\s*(\d{1,2})\.(\d{1,2})\.(\d{4})(?:\s+(\d{1,2}):(\d{2})(?::(\d{2}))?)?\s*$)");
  const auto match = Form.match(text.toString());
  if (!match.hasMatch()) return std::nullopt;
  // A group that took no part is empty and gives 0, so a date alone means midnight.
  const auto number = [&match](int group) { return match.capturedView(group).toInt(); };
  const TMoment moment{{number(3), number(2), number(1)}, {number(4), number(5), number(6)}};
  // The form lets "31.02.2024" and "25:00" through; they are refused here.
  if (!moment.Date.isValid() || !moment.Time.isValid()) return std::nullopt;
  return FromMoment(moment);
}
