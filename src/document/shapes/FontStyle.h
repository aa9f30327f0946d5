#pragma once

#include "platform/xml/Xml.h"

#include <QFlags>

/// The bits are stored in documents.
enum TFontStyle { fsBold = 1, fsItalic = 2, fsUnderline = 4, fsStrikeOut = 8 };
Q_DECLARE_FLAGS(TFontStyles, TFontStyle)
Q_DECLARE_OPERATORS_FOR_FLAGS(TFontStyles)

/// As elements of their own; none without the element.
TFontStyles LoadFontStyle(TXmlNode node);
void SaveFontStyle(TXmlNode node, TFontStyles styles);
