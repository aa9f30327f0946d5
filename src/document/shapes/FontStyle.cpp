/*
 * Loads and saves font styles as one boolean each; both directions walk the same table, so a row
 * added there is read and written alike.
 */
#include "document/shapes/FontStyle.h"

#include "document/storage/dtpDefaults.h"

namespace {

constexpr std::pair<const char*, TFontStyle> Names[] = {
    {"Bold", fsBold}, {"Italic", fsItalic}, {"Underline", fsUnderline}, {"Strikeout", fsStrikeOut}};

}  // namespace

TFontStyles LoadFontStyle(TXmlNode node) {
  TFontStyles styles;
  for (const auto& [name, style] : Names) styles.setFlag(style, ReadBool(node, name));
  return styles;
}

void SaveFontStyle(TXmlNode node, TFontStyles styles) {
  for (const auto& [name, style] : Names) WriteBool(node, name, styles & style);
}
