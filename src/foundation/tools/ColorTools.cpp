#include "foundation/tools/ColorTools.h"

#include "foundation/core/Exceptions.h"

TColor ColorTools::HexToTColor(const QString& text) {
  const auto color = HtmlToColor(text);
  if (!color || text.contains('#')) Raise(EConversionError::CreateTypeConversion(text, TTypeText("TColor")));
  return *color;
}

TColor ColorTools::StringToColor(const QString& text) {
  if (const auto color = TextToColor(text)) return *color;
  Raise(EConversionError::CreateTypeConversion(text, TTypeText("TColor")));
}
