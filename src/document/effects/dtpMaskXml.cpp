/*
 * Moves the settings of the masks between their fields and an XML node. Every method calls its
 * base class first and then handles its own values in the same node, so a bitmap or polygon mask
 * also carries its place and rotation there. A name written here must stay the same as the one
 * read.
 */
#include "document/effects/dtpMasks.h"
#include "document/storage/dtpDefaults.h"

void TdtpFeatherMask::LoadFromXml(TXmlNode node) {
  TdtpMask::LoadFromXml(node);
  FFeather = ReadFloat(node, "Feather");
}

void TdtpFeatherMask::SaveToXml(TXmlNode node) {
  TdtpMask::SaveToXml(node);
  WriteFloat(node, "Feather", FFeather);
}

void TdtpPositionMask::LoadFromXml(TXmlNode node) {
  TdtpMask::LoadFromXml(node);
  // Height and width fall back to 1, the full size of the shape, so that a mask without stored
  // bounds does not shrink to nothing.
  FHeight = ReadFloat(node, "Height", 1);
  FLeft = ReadFloat(node, "Left");
  FTop = ReadFloat(node, "Top");
  FWidth = ReadFloat(node, "Width", 1);
  FRotation = static_cast<TdtpRotationType>(ReadInteger(node, "Rotation"));
}

void TdtpPositionMask::SaveToXml(TXmlNode node) {
  TdtpMask::SaveToXml(node);
  WriteFloat(node, "Height", FHeight);
  WriteFloat(node, "Left", FLeft);
  WriteFloat(node, "Top", FTop);
  WriteFloat(node, "Width", FWidth);
  WriteInteger(node, "Rotation", static_cast<int>(FRotation));
}

void TdtpBitmapMask::LoadFromXml(TXmlNode node) {
  TdtpPositionMask::LoadFromXml(node);
  FOutsideIsTransparent = ReadBool(node, "OutsideIsTransparent");
  FImage.LoadFromXml(node.Find("Image"));
}

void TdtpBitmapMask::SaveToXml(TXmlNode node) {
  TdtpPositionMask::SaveToXml(node);
  WriteBool(node, "OutsideIsTransparent", FOutsideIsTransparent);
  FImage.SaveToXml(node.Append("Image"));
}

void TdtpPolygonMask::LoadFromXml(TXmlNode node) {
  TdtpPositionMask::LoadFromXml(node);
  FGlyphFontName = ReadText(node, "GlyphFontName");
  FShape = static_cast<TdtpPolygonMaskShape>(ReadInteger(node, "Shape"));
  FStyle = static_cast<TdtpPolygonMaskStyle>(ReadInteger(node, "Style"));
  FGlyphFontStyles = LoadFontStyle(node.Find("GlyphFontStyle"));
  FGlyphText = ReadText(node, "GlyphText");
  // Points added by program are not in the node; those from before the loading must not outlive
  // it.
  ClearPolygon();
}

void TdtpPolygonMask::SaveToXml(TXmlNode node) {
  TdtpPositionMask::SaveToXml(node);
  WriteText(node, "GlyphFontName", FGlyphFontName);
  WriteInteger(node, "Shape", static_cast<int>(FShape));
  WriteInteger(node, "Style", static_cast<int>(FStyle));
  // Without any style no node is appended, so the loading side has to accept that Find meets none.
  if (FGlyphFontStyles) SaveFontStyle(node.Append("GlyphFontStyle"), FGlyphFontStyles);
  WriteText(node, "GlyphText", FGlyphText);
}
