#pragma once

#include "platform/xml/Xml.h"

/// The entry of "Defaults.xml" in which a window keeps what it remembers; made when it is missing.
TXmlNode RememberedValues(const QString& entry);
/// A window closes all the same when that fails; it is logged.
void SaveRememberedValues();
