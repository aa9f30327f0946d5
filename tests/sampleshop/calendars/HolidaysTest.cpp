#include "sampleshop/calendars/Holidays.h"

namespace {

QStringList HolidaysOfYear(int year, const QString& region) {
  QStringList all;
  for (QDate day(year, 1, 1); day.year() == year; day = day.addDays(1))
    for (const QString& name : Calendars::HolidaysOn(day, region)) all << day.toString("d.M. ") + name;
  return all;
}

TEST(Holidays, OfAWholeYear) {
  EXPECT_EQ(
      HolidaysOfYear(2030, "DE-BY").join("; "),
      "1.1. Neujahr; 6.1. Heilige Drei Könige; 19.4. Karfreitag; 21.4. Ostersonntag; 22.4. Ostermontag; "
      "1.5. Tag der Arbeit; 30.5. Christi Himmelfahrt; 9.6. Pfingstsonntag; 10.6. Pfingstmontag; "
      "20.6. Fronleichnam; 15.8. Mariä Himmelfahrt; 3.10. Tag der Deutschen Einheit; 1.11. Allerheiligen; "
      "25.12. 1. Weihnachtstag; 26.12. 2. Weihnachtstag");
  EXPECT_EQ(HolidaysOfYear(2024, "AT-ALL").join("; "),
            "1.1. Neujahr; 6.1. Heilige Drei Könige; 1.4. Ostermontag; 1.5. Staatsfeiertag; "
            "9.5. Christi Himmelfahrt; 20.5. Pfingstmontag; 30.5. Fronleichnam; 15.8. Mariä Himmelfahrt; "
            "26.10. Nationalfeiertag; 1.11. Allerheiligen; 8.12. Mariä Empfängnis; 25.12. Christtag; "
            "26.12. Stefanitag");
}

TEST(Holidays, ThatMove) {
  const std::pair<QDate, const char*> cases[] = {
      {{2000, 4, 23}, "Ostersonntag"},
      {{2008, 3, 23}, "Ostersonntag"},
      {{2038, 4, 25}, "Ostersonntag"},
      {{2049, 4, 18}, "Ostersonntag"},
      {{2022, 11, 16}, "Buß- und Bettag"},
      {{2023, 11, 22}, "Buß- und Bettag"},
      {{2022, 11, 23}, ""},
      {{2008, 5, 1}, "Tag der Arbeit, Christi Himmelfahrt"},
  };
  for (const auto& [day, names] : cases) EXPECT_EQ(Calendars::HolidaysOn(day, "DE-SN").join(", "), names);
}

TEST(Holidays, EachStateHasItsOwnBeyondTheCommonEleven) {
  QStringList counts;
  for (const Calendars::TRegion& region : Calendars::Countries().first().Regions)
    counts << region.Code.section('-', -1) + QString::number(HolidaysOfYear(2031, region.Code).size());
  EXPECT_EQ(counts.join(' '),
            "NONE0 ALL11 BW14 BY15 BE12 BB12 HB12 HH12 HE12 MV13 NI12 NW13 RP13 SL14 SN13 ST13 SH12 TH13");
}

}  // namespace
