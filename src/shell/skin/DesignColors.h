#pragma once

#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

/// The colour that a value of the portal's design stands for: the name of an entry of its colour table, which
/// may refer to another one, or a colour itself. Empty values and references that lead nowhere are black.
/// Raises EConversionError for what is no colour.
TColor GetDesignColor(TXmlNode colorTable, const QString& value);
