#pragma once

#include "platform/graphics/TextStyle.h"
#include "platform/xml/Xml.h"

/// As elements of their own; none without the element.
TFontStyles LoadFontStyle(TXmlNode node);
void SaveFontStyle(TXmlNode node, TFontStyles styles);
