/*
 * Stores the properties of a text together with its lines and reads them back, in both directions
 * after the base class has done its part. Loading sets the fields directly and lays the text out
 * once at the end, instead of once per property. The left and top edges of the lines are not
 * stored, because that layout calculates them.
 */
#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"
#include "document/text/dtpTextBaseShape.h"

namespace {

/// The first choice stands for numbers that mean nothing.
template <class T>
T ReadChoice(TXmlNode node, const char* name, T last) {
  // `last` must be the choice with the highest number. Negative numbers and those above it become
  // T(), which is the choice numbered 0.
  const int value = ReadInteger(node, name);
  return value >= 0 && value <= last ? static_cast<T>(value) : T();
}

}  // namespace

void TdtpTextBaseShape::SaveToXml(TXmlNode node) {
  TdtpEffectShape::SaveToXml(node);
  WriteText(node, "Text", FText);
  WriteFloat(node, "FontHeight", FFontHeight);
  WriteBool(node, "AutoSize", FAutoSize);
  WriteInteger(node, "Alignment", FAlignment);
  WriteBool(node, "WordWrap", FWordWrap);
  WriteInteger(node, "VertAlign", FVertAlign);
  const TXmlNode font = node.FindOrAppend("Font");
  WriteText(font, "Name", FFontName);
  WriteColor(font, "Color", FFontColor);
  SaveFontStyle(font, FFontStyle);
  WriteFloat(node, "CharacterSpacing", FCharacterSpacing);
  WriteFloat(node, "WordSpacing", FWordSpacing);
  WriteBool(node, "UseKerning", FUseKerning);
  WriteFloat(node, "LineHeight", FLineHeight);
  for (const TdtpTextSpan& span : FSpans) {
    const TXmlNode line = node.Append("Span");
    WriteInteger(line, "CharPos", span.CharPos);
    WriteInteger(line, "CharCount", span.CharCount);
    WriteFloat(line, "Width", span.Width);
    WriteFloat(line, "Height", span.Height);
  }
}

void TdtpTextBaseShape::LoadFromXml(TXmlNode node) {
  TdtpEffectShape::LoadFromXml(node);
  FText = ReadText(node, "Text");
  FFontHeight = ReadLength(node, "FontHeight");
  FAutoSize = ReadBool(node, "AutoSize");
  FAlignment = ReadChoice(node, "Alignment", taCenter);
  FWordWrap = ReadBool(node, "WordWrap");
  FVertAlign = ReadChoice(node, "VertAlign", alBottom);
  const TXmlNode font = node.Find("Font");
  // Arial is the fallback for a text stored without a font name.
  FFontName = ReadText(font, "Name", "Arial");
  FFontColor = ReadColor(font, "Color");
  FFontStyle = LoadFontStyle(font);
  FCharacterSpacing = ReadFloat(node, "CharacterSpacing");
  FWordSpacing = ReadFloat(node, "WordSpacing");
  FUseKerning = ReadBool(node, "UseKerning");
  FLineHeight = ReadFloat(node, "LineHeight");
  // Zero counts as not set, so a stored 0 comes back as 1.
  if (FLineHeight == 0) FLineHeight = 1;
  FSpans.clear();
  for (const TXmlNode line : node)
    if (line.HasName("Span"))
      FSpans.push_back({.CharPos = ReadInteger(line, "CharPos"),
                        .CharCount = ReadInteger(line, "CharCount"),
                        .Width = ReadFloat(line, "Width"),
                        .Height = ReadFloat(line, "Height")});
  // Lays the text out again; the stored lines remain only where there is no font at all.
  const TdtpNoRecording quiet(FDocument);
  // Has to follow all the reading, since line breaks depend on the font, the spacing and the box.
  // `quiet` lives until the function ends, so a box resized by this layout is not recorded as a
  // change.
  DoModification();
}
