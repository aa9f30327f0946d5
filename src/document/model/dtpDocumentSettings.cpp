/*
 * Carries the settings of a document and the look of its pages between their structs and XML
 * elements with fixed names. Saving and loading mirror each other, so a name or stored number
 * changed in one direction must be changed in the other. Loading takes many substitutes for absent
 * values from a freshly made settings object, and others from fixed values or from the reading
 * functions. Numbers out of range are replaced instead of refused. The default background travels
 * beside the settings as a resource of the caller, while its tiling flag is part of the look.
 */
#include "document/model/dtpDocumentSettings.h"

#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpXmlBitmaps.h"

namespace {

/// The first value of the type where the file holds none of them.
template <class T>
T ReadOrdinal(TXmlNode node, QAnyStringView name, T last) {
  // With hzsWhenMouseDown as `last`, 2 is taken, while 3 and -1 give hzsNoScroll. This needs
  // enumerators that run from 0 without gaps, and a caller that names the highest one: a value
  // added behind it would be dropped on loading until the call is changed.
  const int ordinal = ReadInteger(node, name);
  return ordinal > 0 && ordinal <= static_cast<int>(last) ? static_cast<T>(ordinal) : T{};
}

/// Thumbnails are made anew at any time, so one that cannot be is no reason to give up the document.
int ReadThumbnailSide(TXmlNode node, const char* name, int usual) {
  constexpr int largest = 2048;
  // A side out of range is not cut to the limit but replaced: 2048 stays, 3000 becomes the usual
  // side. Zero is accepted.
  const int side = ReadInteger(node, name, usual);
  return side >= 0 && side <= largest ? side : usual;
}

}  // namespace

// Leaves out BackgroundTiled, which the document settings write themselves, beside the background
// picture.
void TdtpPageLook::SaveToXml(TXmlNode node, const QString& prefix) const {
  WriteFloat(node, prefix + "MarginLeft", MarginLeft);
  WriteFloat(node, prefix + "MarginTop", MarginTop);
  WriteFloat(node, prefix + "MarginRight", MarginRight);
  WriteFloat(node, prefix + "MarginBottom", MarginBottom);
  WriteFloat(node, prefix + "GridSize", GridSize);
  WriteColor(node, prefix + "GridColor", GridColor);
  WriteColor(node, prefix + "PageColor", PageColor);
}

// An absent element takes its value from `missing`, not from what this look held before. With the
// prefix "Default", the left margin is read from "DefaultMarginLeft". BackgroundTiled is left as
// it is, so the caller has to read it.
void TdtpPageLook::LoadFromXml(TXmlNode node, const QString& prefix, const TdtpPageLook& missing) {
  MarginLeft = ReadFloat(node, prefix + "MarginLeft", missing.MarginLeft);
  MarginTop = ReadFloat(node, prefix + "MarginTop", missing.MarginTop);
  MarginRight = ReadFloat(node, prefix + "MarginRight", missing.MarginRight);
  MarginBottom = ReadFloat(node, prefix + "MarginBottom", missing.MarginBottom);
  GridSize = ReadFloat(node, prefix + "GridSize", missing.GridSize);
  GridColor = ReadColor(node, prefix + "GridColor", missing.GridColor);
  PageColor = ReadColor(node, prefix + "PageColor", missing.PageColor);
}

void LoadBackground(TXmlNode node, const QString& name, TdtpBitmapResource& background) {
  const TXmlNode element = node.Find(name);
  // Without the element the background keeps what it had.
  if (!element) return;
  // A "SourceSize" inside the element marks the old form, with the picture in the XML; all else is
  // read as a resource.
  if (!element.Find("SourceSize")) return background.LoadFromXml(element);
  // Takes the parent node and the name, not the element found above. If no picture comes of it,
  // the background stays unchanged.
  if (auto bitmap = XmlReadBitmap32(node, name)) background.SetBitmap(std::move(*bitmap));
}

void SaveBackground(TXmlNode node, const QString& name, TdtpBitmapResource& background) {
  // A name of a file or of an archive entry is enough to be saved, so the reference is not lost
  // while the picture itself is empty.
  const bool hasPlace = !background.GetFileName().isEmpty() || !background.GetArchiveName().isEmpty();
  if (hasPlace || !background.IsEmpty()) background.SaveToXml(node.Append(name));
}

void TdtpDocumentSettings::SaveToXml(TXmlNode node, TdtpBitmapResource& background) const {
  WriteText(node, "HandleColor", ColorToHex(HandleColor.Value));
  WriteText(node, "HandleEdgeColor", ColorToHex(HandleEdgeColor.Value));
  WriteInteger(node, "HotzoneScrolling", HotzoneScrolling);
  // Enums are stored by number, here and for the scrolling and view style, so reordering their
  // enumerators would change the meaning of stored documents.
  WriteInteger(node, "StretchFilter", static_cast<int>(Quality));
  WriteBool(node, "ReadOnly", ReadOnly);
  WriteFloat(node, "ScreenDpm", ScreenDpm);
  WriteBool(node, "StoreThumbnails", StoreThumbnails);
  WriteBool(node, "ShowMargins", ShowMargins);
  WriteBool(node, "SnapToGrid", SnapToGrid);
  WriteFloat(node, "StepAngle", StepAngle);
  WriteInteger(node, "ViewStyle", ViewStyle);
  WriteFloat(node, "DefaultPageWidth", DefaultPageWidth);
  WriteFloat(node, "DefaultPageHeight", DefaultPageHeight);
  DefaultLook.SaveToXml(node, "Default");
  SaveBackground(node, "DefaultBgrImage", background);
  WriteBool(node, "DefaultBgrTiled", DefaultLook.BackgroundTiled);
  WriteInteger(node, "ThumbnailWidth", ThumbnailWidth);
  WriteInteger(node, "ThumbnailHeight", ThumbnailHeight);
  WriteBool(node, "FontEmbedding", FontEmbedding);
  WriteText(node, "CreatedWithVersion", CreatedWithVersion);
  WriteText(node, "ModifiedWithVersion", ModifiedWithVersion);
  WriteBool(node, "GuidesToFront", GuidesToFront);
  WriteBool(node, "GuidesVisible", GuidesVisible);
  WriteBool(node, "SnapToGuides", SnapToGuides);
  WriteBool(node, "ShowPageShadow", ShowPageShadow);
  WriteColor(node, "PageShadowColor", PageShadowColor);
  WriteBool(node, "UseDocumentBoard", UseDocumentBoard);
}

void TdtpDocumentSettings::LoadFromXml(TXmlNode node, TdtpBitmapResource& background) {
  // Gives the values of a new document for what is absent, untouched by what this object held
  // before.
  const TdtpDocumentSettings fresh;
  HandleColor = ReadColor(node, "HandleColor");
  HandleEdgeColor = ReadColor(node, "HandleEdgeColor");
  HotzoneScrolling = ReadOrdinal(node, "HotzoneScrolling", hzsWhenMouseDown);
  // An unusable number gives the filter with the value 0, not the Linear of a new document.
  Quality = ReadOrdinal(node, "StretchFilter", TStretchFilter::Mitchell);
  ReadOnly = ReadBool(node, "ReadOnly");
  // 150 pixels per inch divided by 25.4 millimetres per inch is about 5.9055 pixels per
  // millimetre, the same as in a new document.
  ScreenDpm = ReadFloat(node, "ScreenDpm", 150 / 25.4F);
  // Written as a negation so that NaN is replaced as well as zero and negative values.
  if (!(ScreenDpm > 0)) ScreenDpm = fresh.ScreenDpm;
  StoreThumbnails = ReadBool(node, "StoreThumbnails", true);
  ShowMargins = ReadBool(node, "ShowMargins");
  SnapToGrid = ReadBool(node, "SnapToGrid");
  StepAngle = ReadFloat(node, "StepAngle");
  ViewStyle = ReadOrdinal(node, "ViewStyle", vsNormal);
  DefaultPageWidth = ReadLength(node, "DefaultPageWidth", fresh.DefaultPageWidth);
  DefaultPageHeight = ReadLength(node, "DefaultPageHeight", fresh.DefaultPageHeight);
  DefaultLook.LoadFromXml(node, "Default", fresh.DefaultLook);
  LoadBackground(node, "DefaultBgrImage", background);
  // Read apart from the look, whose own loading does not touch it.
  DefaultLook.BackgroundTiled = ReadBool(node, "DefaultBgrTiled");
  ThumbnailWidth = ReadThumbnailSide(node, "ThumbnailWidth", fresh.ThumbnailWidth);
  ThumbnailHeight = ReadThumbnailSide(node, "ThumbnailHeight", fresh.ThumbnailHeight);
  FontEmbedding = ReadBool(node, "FontEmbedding");
  // A document that does not name its versions is given the present one.
  CreatedWithVersion = ReadText(node, "CreatedWithVersion", Version);
  ModifiedWithVersion = ReadText(node, "ModifiedWithVersion", Version);
  GuidesToFront = ReadBool(node, "GuidesToFront");
  GuidesVisible = ReadBool(node, "GuidesVisible", true);
  SnapToGuides = ReadBool(node, "SnapToGuides");
  ShowPageShadow = ReadBool(node, "ShowPageShadow", true);
  PageShadowColor = ReadColor(node, "PageShadowColor", fresh.PageShadowColor);
  UseDocumentBoard = ReadBool(node, "UseDocumentBoard");
}
