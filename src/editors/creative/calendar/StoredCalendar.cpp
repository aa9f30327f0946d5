#include "editors/creative/calendar/StoredCalendar.h"

#include "platform/text/Numbers.h"

namespace StoredCalendar {

TCalendarSettings ReadSettings(TXmlNode project) {
  const TXmlNode calendar = project.Child("calendar");
  return {TextToInt32(calendar.AttributeOr("startyear")).value_or(-1),
          TextToInt32(calendar.AttributeOr("startmonth")).value_or(-1),
          calendar.AttributeOr("holidaycountry"), calendar.AttributeOr("holidayregion")};
}

void WriteSettings(TXmlNode project, const TCalendarSettings& settings) {
  TXmlNode calendar = project.FindOrAppend("calendar");
  calendar.SetAttribute("startyear", QString::number(settings.StartYear));
  calendar.SetAttribute("startmonth", QString::number(settings.StartMonth));
  calendar.SetAttribute("holidaycountry", settings.CountryCode);
  calendar.SetAttribute("holidayregion", settings.RegionCode);
}

QString ReadDesignName(TXmlNode project) { return project.Child("design").AttributeOr("name"); }

void WriteDesignName(TXmlNode project, const QString& name) {
  project.FindOrAppend("design").SetAttribute("name", name);
}

}  // namespace StoredCalendar
