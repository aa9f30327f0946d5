#include "sampleshop/calendars/Holidays.h"

namespace Calendars {
namespace {

struct THoliday {
  const char* Name;
  QDate Date;
  const char* States = "";  ///< empty: the whole country
};

/// The Gregorian rule in the form of Meeus, Jones and Butcher.
QDate EasterSunday(int year) {
  const int cycle = year % 19, century = year / 100, inCentury = year % 100;
  const int moonShift = (century - (century + 8) / 25 + 1) / 3;
  const int toFullMoon = (19 * cycle + century - century / 4 - moonShift + 15) % 30;
  const int toSunday = (32 + 2 * (century % 4) + 2 * (inCentury / 4) - toFullMoon - inCentury % 4) % 7;
  const int weeksBack = (cycle + 11 * toFullMoon + 22 * toSunday) / 451;
  return QDate(year, 3, 22).addDays(toFullMoon + toSunday - 7 * weeksBack);
}

QDate WednesdayBefore(QDate day) {
  do day = day.addDays(-1);
  while (day.dayOfWeek() != Qt::Wednesday);
  return day;
}

QList<THoliday> GermanHolidays(int year) {
  const QDate easter = EasterSunday(year);
  return {
      {"Neujahr", {year, 1, 1}},
      {"Heilige Drei Könige", {year, 1, 6}, "BW BY ST"},
      {"Frauentag", {year, 3, 8}, "BE MV"},
      {"Karfreitag", easter.addDays(-2)},
      {"Ostersonntag", easter},
      {"Ostermontag", easter.addDays(1)},
      {"Tag der Arbeit", {year, 5, 1}},
      {"Christi Himmelfahrt", easter.addDays(39)},
      {"Pfingstsonntag", easter.addDays(49)},
      {"Pfingstmontag", easter.addDays(50)},
      {"Fronleichnam", easter.addDays(60), "BW BY HE NW RP SL"},
      {"Mariä Himmelfahrt", {year, 8, 15}, "BY SL"},
      {"Weltkindertag", {year, 9, 20}, "TH"},
      {"Tag der Deutschen Einheit", {year, 10, 3}},
      {"Reformationstag", {year, 10, 31}, "BB HB HH MV NI SH SN ST TH"},
      {"Allerheiligen", {year, 11, 1}, "BW BY NW RP SL"},
      {"Buß- und Bettag", WednesdayBefore({year, 11, 23}), "SN"},
      {"1. Weihnachtstag", {year, 12, 25}},
      {"2. Weihnachtstag", {year, 12, 26}},
  };
}

QList<THoliday> AustrianHolidays(int year) {
  const QDate easter = EasterSunday(year);
  return {
      {"Neujahr", {year, 1, 1}},
      {"Heilige Drei Könige", {year, 1, 6}},
      {"Ostermontag", easter.addDays(1)},
      {"Staatsfeiertag", {year, 5, 1}},
      {"Christi Himmelfahrt", easter.addDays(39)},
      {"Pfingstmontag", easter.addDays(50)},
      {"Fronleichnam", easter.addDays(60)},
      {"Mariä Himmelfahrt", {year, 8, 15}},
      {"Nationalfeiertag", {year, 10, 26}},
      {"Allerheiligen", {year, 11, 1}},
      {"Mariä Empfängnis", {year, 12, 8}},
      {"Christtag", {year, 12, 25}},
      {"Stefanitag", {year, 12, 26}},
  };
}

}  // namespace

const QList<TCountry>& Countries() {
  static const QList<TCountry> countries = {
      {"DE",
       "Deutschland",
       {{"NONE", "Keine Feiertage"},
        {"DE-ALL", "Bundesweit"},
        {"DE-BW", "Baden-Württemberg"},
        {"DE-BY", "Bayern"},
        {"DE-BE", "Berlin"},
        {"DE-BB", "Brandenburg"},
        {"DE-HB", "Bremen"},
        {"DE-HH", "Hamburg"},
        {"DE-HE", "Hessen"},
        {"DE-MV", "Mecklenburg-Vorpommern"},
        {"DE-NI", "Niedersachsen"},
        {"DE-NW", "Nordrhein-Westfalen"},
        {"DE-RP", "Rheinland-Pfalz"},
        {"DE-SL", "Saarland"},
        {"DE-SN", "Sachsen"},
        {"DE-ST", "Sachsen-Anhalt"},
        {"DE-SH", "Schleswig-Holstein"},
        {"DE-TH", "Thüringen"}}},
      {"AT", "Österreich", {{"NONE", "Keine Feiertage"}, {"AT-ALL", "Bundesweit"}}},
  };
  return countries;
}

QStringList HolidaysOn(QDate day, const QString& region) {
  const QString country = region.section('-', 0, 0), state = region.section('-', 1);
  if (country != "DE" && country != "AT") return {};
  QStringList names;
  for (const THoliday& holiday : (country == "DE" ? GermanHolidays : AustrianHolidays)(day.year()))
    if (holiday.Date == day && (!*holiday.States || QString(holiday.States).split(' ').contains(state)))
      names << holiday.Name;
  return names;
}

}  // namespace Calendars
