#pragma once

#include "platform/xml/Xml.h"

/// The entry of "Defaults.xml" in which a dialog keeps what it remembers; made when it is missing.
TXmlNode RememberedValues(const QString& entry);
/// A dialog closes all the same when that fails; it is logged.
void SaveRememberedValues();
