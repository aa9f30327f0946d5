/*
 * Works out the month with which a new calendar starts and lists the months and years to choose
 * from.
 */
#include "editors/creative/calendar/CalendarSettingsHelper.h"

#include "shell/state/Translation.h"

TCalendarSettingsHelper::TYearAndMonth TCalendarSettingsHelper::GetDefaultYearAndMonth() const {
  const TDateTime now = FDateTools->CurrentDateTime();
  const int year = FDateTools->GetYearFromDate(now), month = FDateTools->GetMonthFromDate(now);
  // January to March give January of the same year, October to December that of the next: October
  // 2030 gives January 2031.
  if (month <= 3) return {year, 1};
  if (month >= 10) return {year + 1, 1};
  // Only 4 to 9 arrive here, so the sum is at most 10.
  return {year, month + 1};
}

QStringList TCalendarSettingsHelper::GetMonths() {
  return {_("Januar"), _("Februar"), _("März"),      _("April"),   _("Mai"),      _("Juni"),
          _("Juli"),   _("August"),  _("September"), _("Oktober"), _("November"), _("Dezember")};
}

QStringList TCalendarSettingsHelper::GetYears(const TCalendarHolidayCountry& country) {
  QStringList years;
  for (int index = 0; index < country.GetStartYearCount(); ++index)
    years << QString::number(country.GetStartYear(index));
  return years;
}
