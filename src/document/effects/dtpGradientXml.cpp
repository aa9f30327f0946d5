/*
 * Stores a gradient effect in a document and reads it back. Directions, fill methods and presets
 * travel as names, the palette method as a number. Only the data of the chosen palette method is
 * written, besides the two colours, which are always there. Loading sets the fields directly and
 * in a fixed order, because the fallback for the custom palette is computed from colours read just
 * before.
 */
#include "document/effects/dtpGradientEffects.h"
#include "document/storage/dtpDefaults.h"
#include "platform/text/Numbers.h"

namespace {

void SavePaletteToXml(TXmlNode node, const TdtpGradientPalette& palette) {
  for (const TColor32 color : palette) node.Append("C").SetText(ColorToHex(color.Value));
}

// Entries count by their order. Those beyond 256 are ignored, and missing ones leave the rest of
// the palette as it was. An unreadable one becomes 0 but still takes its place, so later ones
// don't shift.
void LoadPaletteFromXml(TXmlNode node, TdtpGradientPalette& palette) {
  size_t next = 0;
  for (const TXmlNode color : node)
    if (color.HasName("C") && next < palette.size())
      palette[next++] = {static_cast<quint32>(TextToInteger(color.Text()).value_or(0))};
}

/// What no name tells stays as it was.
void ReadName(TXmlNode node, const char* element, const QStringList& names, int& value) {
  if (const qsizetype found = names.indexOf(ReadText(node, element)); found >= 0)
    value = static_cast<int>(found);
}

}  // namespace

// The position in this list is the number that PaintEffect switches on, so both have to change
// together.
const QStringList& TdtpGradientEffect::DirectionNames() {
  static const QStringList names{"Horizontal",     "Vertical",        "DiagonalUp",
                                 "DiagonalDown",   "FromLeftTop",     "FromRightTop",
                                 "FromLeftBottom", "FromRightBottom", "FromCenter"};
  return names;
}

// The position is the index into `places` in BuildPalette.
const QStringList& TdtpGradientEffect::FillMethodNames() {
  static const QStringList names{"Col1 to Col2", "Col2 to Col1", "Col1-Col2-Col1", "Col2-Col1-Col2"};
  return names;
}

void TdtpGradientEffect::SaveToXml(TXmlNode node) {
  TdtpReplacementEffect::SaveToXml(node);
  WriteColor32(node, "Color1", FColor1);
  WriteColor32(node, "Color2", FColor2);
  // An index outside the list yields an empty text here, which QStringList::value returns instead
  // of failing.
  WriteText(node, "Direction", DirectionNames().value(FDirection));
  WriteText(node, "FillMethod", FillMethodNames().value(FFillMethod));
  WriteInteger(node, "PaletteMethod", static_cast<int>(FPaletteMethod));
  switch (FPaletteMethod) {
    case TdtpPaletteMethodType::pmPreset:
      return WriteText(node, "Preset", GradientPresetNames().value(FPreset));
    case TdtpPaletteMethodType::pmColorStops: {
      TXmlNode stops = node.Append("ColorStops");
      for (const TdtpColorStop& stop : FStops) {
        TXmlNode child = stops.Append("Stop");
        // Written as a signed number: 0xFF000000 becomes -16777216, and the cast to quint32 on
        // loading restores the same bits.
        child.SetAttribute("Color", QString::number(static_cast<qint32>(stop.Color.Value)));
        child.SetAttribute("Position", FloatToText(stop.Position));
      }
      return;
    }
    case TdtpPaletteMethodType::pmCustom:
      return SavePaletteToXml(node.Append("Palette"), FCustomPalette);
    case TdtpPaletteMethodType::pmTwoColors:
      return;
  }
}

void TdtpGradientEffect::LoadFromXml(TXmlNode node) {
  TdtpReplacementEffect::LoadFromXml(node);
  FColor1 = ReadColor32(node, "Color1");
  FColor2 = ReadColor32(node, "Color2");
  ReadName(node, "Direction", DirectionNames(), FDirection);
  ReadName(node, "FillMethod", FillMethodNames(), FFillMethod);
  // Two colours for a moment, so that PaletteByMethod blends the colours just read. Entries that
  // the stored palette lacks then keep this blend.
  FPaletteMethod = TdtpPaletteMethodType::pmTwoColors;
  FCustomPalette = PaletteByMethod();  // until a stored one is read
  // The number isn't checked; PaletteByMethod treats an unknown one as two colours.
  FPaletteMethod = static_cast<TdtpPaletteMethodType>(ReadInteger(node, "PaletteMethod"));
  ReadName(node, "Preset", GradientPresetNames(), FPreset);
  FStops.clear();
  // Uses push_back and not AddStop, so stops keep their stored order, sorted or not.
  for (const TXmlNode stop : node.Find("ColorStops"))
    if (stop.HasName("Stop"))
      FStops.push_back({{static_cast<quint32>(TextToInteger(stop.AttributeOr("Color")).value_or(0))},
                        TextToFloat(stop.AttributeOr("Position")).value_or(0)});
  LoadPaletteFromXml(node.Find("Palette"), FCustomPalette);
}
