/*
 * Carries a Windows metafile and its optional pen and brush through loading, saving and changes of
 * document without drawing it. When a file has been loaded, the callback set in the constructor
 * reads the size from the metafile's header and applies it to a shape that has none. Changes of
 * pen and brush all end in PropsChanged. Painting does no more than report the picture to the
 * document when printing.
 */
#include "document/drawn/dtpExposedMetafile.h"

#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpXmlBitmaps.h"

#include <QtEndian>

#include <cmath>
#include <utility>

namespace {
/// In pixels of the device that an enhanced metafile was drawn for; empty for all other bytes.
QSizeF MetafileSize(const QByteArray& bytes) {
  // Byte offsets into the header of an enhanced metafile, whose numbers are little-endian. The
  // last field read starts at byte 84, so 88 bytes suffice for every access below.
  constexpr int frame = 24, signature = 40, devicePixels = 72, deviceMillimetres = 80, headSize = 88;
  if (bytes.size() < headSize || bytes.mid(signature, 4) != " EMF") return {};
  const auto at = [&bytes](int place) {
    return double(qFromLittleEndian<qint32>(bytes.constData() + place));
  };
  // The axis is a byte offset: 0 for the width, 4 for the height. The frame is in hundredths of a
  // millimetre: 10000 makes 100 mm, and on a device of 1920 pixels over 480 mm that is 400 pixels.
  // A device size of 0 gives 0 instead of a division by zero.
  const auto pixels = [&](int axis) {
    const double length = (at(frame + 8 + axis) - at(frame + axis)) / 100,
                 device = at(deviceMillimetres + axis);
    return device > 0 ? std::round(length * at(devicePixels + axis) / device) : 0;
  };
  return {pixels(0), pixels(4)};
}
}  // namespace

TdtpExposedMetafile::TdtpExposedMetafile() {
  FImage.OnAfterLoadFromFile = [this] { ResourceAfterLoadFromFile(); };
}

void TdtpExposedMetafile::ResourceAfterLoadFromFile() {
  constexpr double dpm = 5.9055118;    // 150 dpi
  constexpr double longest = 100'000;  // millimetres; more is damage
  const QSizeF size = MetafileSize(FImage.GetStream()) / dpm;
  // Bytes of another format and frames without extent arrive here as an empty size. A shape with
  // either side set keeps its own size. The 400 pixels from above would become about 67.7 mm.
  if (FDocWidth != 0 || FDocHeight != 0 || size.isEmpty() || size.width() > longest ||
      size.height() > longest)
    return;
  DocResize(static_cast<float>(size.width()), static_cast<float>(size.height()));
  FixAspectRatio();
}

void TdtpExposedMetafile::PropsChanged() {
  Regenerate();
  Changed();
}

void TdtpExposedMetafile::SetPen(const TPen& value) {
  // Unlike the two switches below, this reports a change even for an equal value.
  FPen = value;
  PropsChanged();
}

void TdtpExposedMetafile::SetBrush(const TBrush& value) {
  FBrush = value;
  PropsChanged();
}

void TdtpExposedMetafile::SetOverridePen(bool value) {
  // The exchange hands back the old value, so setting the same state again changes nothing.
  if (std::exchange(FOverridePen, value) != value) PropsChanged();
}

void TdtpExposedMetafile::SetOverrideBrush(bool value) {
  if (std::exchange(FOverrideBrush, value) != value) PropsChanged();
}

void TdtpExposedMetafile::SetDocument(ShapeHost* value) {
  TdtpEffectShape::SetDocument(value);
  FImage.SetPlaces(value ? value->Places() : nullptr);
}

void TdtpExposedMetafile::AddArchiveResourceNames(QStringList& names) const {
  TdtpEffectShape::AddArchiveResourceNames(names);
  FImage.AddArchiveResourceNames(names);
}

void TdtpExposedMetafile::PaintDib(TBitmap32&, const TDeviceContext& context) {
  // Only printing reports the drawing, and only if there is one; on other devices it is left out
  // silently.
  if (FDocument && context.DeviceType == TDeviceType::dtPrinter && !FImage.IsEmpty())
    FDocument->DoPictureMissing(*this, FImage.GetFileName());
}

void TdtpExposedMetafile::SaveToXml(TXmlNode node) {
  TdtpEffectShape::SaveToXml(node);
  FImage.SaveToXml(node.Append("Image"));
  WriteBool(node, "OverridePen", FOverridePen);
  if (FOverridePen) {
    const TXmlNode pen = node.Append("Pen");
    WriteColor(pen, "Color", FPen.Color);
    WriteInteger(pen, "Mode", FPen.Mode);
    WriteInteger(pen, "Style", FPen.Style);
    WriteInteger(pen, "Width", FPen.Width);
  }
  WriteBool(node, "OverrideBrush", FOverrideBrush);
  // Everything after this line belongs to the brush, so settings that are stored regardless must
  // be written above it.
  if (!FOverrideBrush) return;
  const TXmlNode brush = node.Append("Brush");
  WriteColor(brush, "Color", FBrush.Color);
  WriteInteger(brush, "Style", FBrush.Style);
  // The pattern is stored beside the Brush node, not inside it, and LoadFromXml looks for it
  // there.
  XmlWriteBitmap(node, "BrushBitmap", FBrush.Bitmap);
}

void TdtpExposedMetafile::LoadFromXml(TXmlNode node) {
  TdtpEffectShape::LoadFromXml(node);
  if (const TXmlNode image = node.Find("Image")) FImage.LoadFromXml(image);
  FOverridePen = ReadBool(node, "OverridePen");
  FOverrideBrush = ReadBool(node, "OverrideBrush");
  if (FOverridePen) {
    const TXmlNode pen = node.Find("Pen");
    // The fallbacks 4 and 1 repeat the defaults of TPen.
    FPen = {ReadColor(pen, "Color"), ReadInteger(pen, "Mode", 4), ReadInteger(pen, "Style"),
            ReadInteger(pen, "Width", 1)};
  }
  if (!FOverrideBrush) return;
  const TXmlNode brush = node.Find("Brush");
  FBrush = {ReadColor(brush, "Color", {0xFFFFFF}), ReadInteger(brush, "Style"),
            XmlReadBitmap(node, "BrushBitmap").value_or(TBitmap32())};
}
