#include "document/drawn/dtpExposedMetafile.h"

#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpXmlBitmaps.h"

void TdtpExposedMetafile::SetDocument(ShapeHost* value) {
  TdtpEffectShape::SetDocument(value);
  FImage.SetPlaces(value ? value->Places() : nullptr);
}

void TdtpExposedMetafile::AddArchiveResourceNames(QStringList& names) const {
  TdtpEffectShape::AddArchiveResourceNames(names);
  FImage.AddArchiveResourceNames(names);
}

void TdtpExposedMetafile::PaintDib(TBitmap32&, const TDeviceContext& context) {
  if (FDocument && context.DeviceType == TDeviceType::dtPrinter && !FImage.IsEmpty())
    FDocument->DoPictureMissing(*this, FImage.GetFileName());
}

void TdtpExposedMetafile::SaveToXml(TXmlNode node) {
  TdtpEffectShape::SaveToXml(node);
  FImage.SaveToXml(node.Append("Image"));
  WriteBool(node, "OverridePen", Pen.has_value());
  if (Pen) {
    const TXmlNode pen = node.Append("Pen");
    WriteColor(pen, "Color", Pen->Color);
    WriteInteger(pen, "Mode", Pen->Mode);
    WriteInteger(pen, "Style", Pen->Style);
    WriteInteger(pen, "Width", Pen->Width);
  }
  WriteBool(node, "OverrideBrush", Brush.has_value());
  if (!Brush) return;
  const TXmlNode brush = node.Append("Brush");
  WriteColor(brush, "Color", Brush->Color);
  WriteInteger(brush, "Style", Brush->Style);
  XmlWriteBitmap(node, "BrushBitmap", Brush->Bitmap);
}

void TdtpExposedMetafile::LoadFromXml(TXmlNode node) {
  TdtpEffectShape::LoadFromXml(node);
  if (const TXmlNode image = node.Find("Image")) FImage.LoadFromXml(image);
  Pen.reset();
  Brush.reset();
  if (ReadBool(node, "OverridePen")) {
    const TXmlNode pen = node.Find("Pen");
    Pen = {ReadColor(pen, "Color"), ReadInteger(pen, "Mode", 4), ReadInteger(pen, "Style"),
           ReadInteger(pen, "Width", 1)};
  }
  if (!ReadBool(node, "OverrideBrush")) return;
  const TXmlNode brush = node.Find("Brush");
  Brush = {ReadColor(brush, "Color", {0xFFFFFF}), ReadInteger(brush, "Style"),
           XmlReadBitmap(node, "BrushBitmap").value_or(TBitmap32())};
}
