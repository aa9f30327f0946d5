#pragma once

#include "platform/graphics/Color.h"

namespace ColorTools {
/// Of "RRGGBB"; raises EConversionError for anything else.
TColor HexToTColor(const QString& text);
}  // namespace ColorTools
