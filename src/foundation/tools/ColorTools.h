#pragma once

#include "platform/graphics/Color.h"

namespace ColorTools {
/// Of "RRGGBB"; raises EConversionError for anything else.
TColor HexToTColor(const QString& text);
/// Of a colour's name or number, as TextToColor reads them; raises EConversionError for anything else.
TColor StringToColor(const QString& text);
}  // namespace ColorTools
