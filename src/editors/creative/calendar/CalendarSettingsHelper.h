#pragma once

#include "catalogue/types/CalendarHolidays.h"
#include "foundation/tools/DateTools.h"

#include <QStringList>

/// The months and years with which a calendar may begin.
class TCalendarSettingsHelper {
 public:
  struct TYearAndMonth {
    int Year, Month;
    bool operator==(const TYearAndMonth&) const = default;
  };

  explicit TCalendarSettingsHelper(std::shared_ptr<IDateTools> dateTools = std::make_shared<TDateTools>())
      : FDateTools(std::move(dateTools)) {}

  /// The next month; but around the turn of the year people want a calendar that begins with January.
  TYearAndMonth GetDefaultYearAndMonth() const;
  static QStringList GetMonths();
  static QStringList GetYears(const TCalendarHolidayCountry& country);

 private:
  std::shared_ptr<IDateTools> FDateTools;
};
