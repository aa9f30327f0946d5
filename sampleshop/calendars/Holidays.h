#pragma once

#include <QDate>
#include <QStringList>

namespace Calendars {

struct TRegion {
  QString Code, Name;
};

struct TCountry {
  QString Code, Name;
  QList<TRegion> Regions;  ///< "NONE", the whole country, its states
};

const QList<TCountry>& Countries();

/// The public holidays of that day in a region, by today's law whatever the year. None for "NONE".
QStringList HolidaysOn(QDate day, const QString& region);

}  // namespace Calendars
