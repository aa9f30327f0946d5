#pragma once

#include "platform/xml/Xml.h"

namespace PortalTools {

/// Brings the settings of an old calendar into the form of version 2; colours that it lacks come from its
/// article's file in "Calendartemplates". Gives the message for a calendar that has not thirteen sheets, else
/// nothing.
QString CheckCAL(TXmlDocument& project, const QString& file);

}  // namespace PortalTools
