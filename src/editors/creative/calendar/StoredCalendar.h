#pragma once

#include "layout/designservice/CalendarPages.h"
#include "platform/xml/Xml.h"

/// What the root of a project's file says of its calendar. Numbers that are missing read as -1.
namespace StoredCalendar {

TCalendarSettings ReadSettings(TXmlNode project);
void WriteSettings(TXmlNode project, const TCalendarSettings& settings);
QString ReadDesignName(TXmlNode project);
void WriteDesignName(TXmlNode project, const QString& name);

}  // namespace StoredCalendar
