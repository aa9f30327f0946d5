#include "foundation/tools/ColorTools.h"

#include "foundation/core/Exceptions.h"

TColor ColorTools::HexToTColor(const QString& text) {
  const auto color = HtmlToColor(text);
  if (!color || text.contains('#')) Raise(EConversionError::CreateTypeConversion(text, TTypeText("TColor")));
  return *color;
}
