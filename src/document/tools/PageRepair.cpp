/*
 * Walks the stored XML of a page, corrects it in place and reports through FState whether it is
 * worth writing back. RepairPage first frees texts, then sends the shapes through RepairShape,
 * which goes down into groups and passes pictures, crops and effect masks to their own steps;
 * TProjectPictures finds the files. A failed download is final for the page: the steps after it
 * are skipped, so none can set FState back to pgrMended. ConfinePictures is a separate walk that
 * leaves this state alone.
 */
#include "document/tools/PageRepair.h"

#include "document/photos/dtpStoredCrop.h"
#include "document/shapes/ShapeTags.h"
#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpRasterFormats.h"
#include "document/tools/DtpTools.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

namespace {

constexpr int LargestCrop = 25000;

/// Pictures of older documents lie inside them.
bool IsFile(TXmlNode image) {
  const QString storage = ReadText(image, "Storage");
  return storage != "Archive" && storage != "Embedded";
}

/// All that a picture without a file has for a name.
bool IsOnlyExtension(const QString& file) { return file.startsWith('.') && IsPlainName(file); }

bool IsPhotoBox(TXmlNode shape) { return ReadText(shape, "ClassName") == "TdtpCropBitmap"; }

// With a proper width and height, a Right of 25000 still passes and 25001 does not; a width of 0
// fails as well.
bool IsPossible(const TCropRect& crop) {
  return crop.Width() > 0 && crop.Height() > 0 &&
         std::max({crop.Left, crop.Top, crop.Right, crop.Bottom}) <= LargestCrop;
}

/// None for a picture that cannot be read.
std::optional<TCropRect> CentredCrop(TXmlNode shape, const QString& picture) {
  // A picture that raises is logged and leaves the crop as it was, so the rest of the page is
  // still repaired.
  try {
    const QSize size = TdtpImageFiler::SizeOfImage(ReadFile(picture));
    const float width = ReadFloat(shape, "DocWidth"), height = ReadFloat(shape, "DocHeight");
    if (!size.isEmpty() && width > 0 && height > 0) return DefaultCropRect(size, width, height);
  } catch (const std::exception& error) {
    LogExceptAction("DtpTools", "RepairShape", error, eaRemoved, picture, llWarn);
  }
  return std::nullopt;
}

}  // namespace

TPageRepairState TPageRepair::RepairPage(int pageIndex, TXmlNode page) {
  // One object serves all pages of a document, so the findings of the previous page must go first.
  FState = pgrSound;
  FIsCalendarChanged = false;
  const std::vector<TXmlNode> shapes = DtpTools::directFindNodes(page, "Shape");
  // Only shapes directly on the page are looked at, for a text still inside a group is not one of
  // those taken out.
  for (const TXmlNode shape : shapes) FreeText(shape);
  for (const TXmlNode shape : shapes) RepairShape(shape);
  // After a failed download the caller drops the changed tag together with the page, and the
  // previews still fit what is stored.
  if (FState == pgrMended && FIsCalendarChanged) DeletePreviews(pageIndex);
  return FState;
}

void TPageRepair::ConfinePictures(TXmlNode node) const {
  // In a node whose name starts with "VISUAL", the "Hint" beside it counts as a picture file too;
  // elsewhere it is left alone.
  const bool isForPreviews = ReadText(node, "Name").startsWith("VISUAL", Qt::CaseInsensitive);
  for (TXmlNode child : node) {
    // A picture that lies inside the document is sought there, too, when its own bytes cannot be read.
    const bool isPicture =
        SameText(child.Name(), u"FileName") || (isForPreviews && SameText(child.Name(), u"Hint"));
    if (const QString file = child.Text(); isPicture && !file.isEmpty() && !IsOnlyExtension(file))
      child.SetText(FPictures.ConfinedPlace(file));
    ConfinePictures(child);
  }
}

void TPageRepair::RepairShape(TXmlNode shape) {
  if (FState == pgrDownloadFailed) return;
  const QString className = ReadText(shape, "ClassName");
  // A group has its children repaired here and then leaves at the next test, having no picture of
  // its own to mend.
  if (className == "TdtpGroupShape")
    for (const TXmlNode child : DtpTools::directFindNodes(shape, "Shape")) RepairShape(child);
  if (className != "TdtpCropBitmap" && className != "TdtpBitmapShape") return;

  if (const TXmlNode image = DtpTools::directFindNode(shape, "Image")) {
    RepairCalendarTag(shape);
    RepairPicture(shape, image);
  }
  for (const TXmlNode effect : DtpTools::directFindNodes(shape, "Effect"))
    for (const TXmlNode mask : DtpTools::directFindNodes(effect, "Mask"))
      if (DtpTools::directFindNode(mask, "Image")) RepairMask(mask);
}

/// Older versions took texts out of their groups as they were there: nobody could select them any more.
void TPageRepair::FreeText(TXmlNode shape) {
  if (ReadText(shape, "ClassName") != "TdtpPolygonMemo" || ReadInteger(shape, "Tag") != ContentTag ||
      ReadBool(shape, "AllowSelect", true) || !ReadBool(shape, "AllowMove", true) ||
      !ReadBool(shape, "AllowEdit", true))
    return;
  WriteBool(shape, "AllowSelect", true);
  FState = pgrMended;
}

// THiddenHints hides whatever carries PlaceholderTag, so a calendar with that tag would be missing
// from the painted page. Previews made before the change are therefore out of date.
void TPageRepair::RepairCalendarTag(TXmlNode shape) {
  if (ReadText(shape, "Name") != "CALENDER" || ReadInteger(shape, "Tag") != PlaceholderTag) return;
  WriteInteger(shape, "Tag", ContentTag);
  FIsCalendarChanged = true;
  FState = pgrMended;
}

void TPageRepair::RepairPicture(TXmlNode shape, TXmlNode image) {
  if (!IsFile(image)) return;
  QString file = ReadText(image, "FileName");
  if (FPictures.MustMend(file)) {
    const auto use = IsPhotoBox(shape) ? TProjectPictures::TUse::Photo : TProjectPictures::TUse::Other;
    // There are three outcomes: no value means a failed download and ends the page, an empty text
    // means not found and leaves name and crop alone, anything else is the new place.
    std::optional<QString> found = FPictures.FindPicture(file, use);
    // Shipped cliparts stand in only for other pictures; a customer's photo is not sought among
    // them.
    if (found && found->isEmpty() && !IsPhotoBox(shape)) found = FPictures.CopyShipped("Cliparts", file);
    if (!found) FState = pgrDownloadFailed;
    if (!found || found->isEmpty()) return;
    file = *found;
    SetFile(image, file);
  }
  // Also reached when the file name needed no mending. The crop is worked out from the file as
  // just found.
  if (IsPhotoBox(shape) && !IsPossible(ReadCropRect(shape))) RepairCrop(shape, file);
}

/// A name that was right already is no repair: nearly every page shows something of "Resources".
void TPageRepair::SetFile(TXmlNode image, const QString& file) {
  if (ReadText(image, "FileName") == file) return;
  WriteText(image, "FileName", file);
  FState = pgrMended;
}

void TPageRepair::RepairCrop(TXmlNode shape, const QString& picture) {
  const std::optional<TCropRect> crop = CentredCrop(shape, picture);
  if (!crop) return;
  WriteCropRect(shape, *crop);
  FState = pgrMended;
}

void TPageRepair::RepairMask(TXmlNode mask) {
  const TXmlNode image = mask.Child("Image");
  const QString file = ReadText(image, "FileName");
  // FState is asked again because the shape's picture, or an earlier mask of it, may have failed
  // since RepairShape began.
  if (FState == pgrDownloadFailed || !IsFile(image) || !FPictures.MustMend(file)) return;
  std::optional<QString> found = FPictures.FindPicture(file);
  // "Cliparts" is tried only when "Masks" gave an empty name; a find or a failed download ends the
  // search.
  for (const char* folder : {"Masks", "Cliparts"})  // some cliparts bring their own
    if (found && found->isEmpty()) found = FPictures.CopyShipped(folder, file);
  if (!found) FState = pgrDownloadFailed;
  if (found && !found->isEmpty()) SetFile(image, *found);
}

// Page index 7 removes "PREVIEW007.bmp" and "PREVIEW007.jpg".
void TPageRepair::DeletePreviews(int pageIndex) const {
  const QString preview = FPictures.ProjectFolder() + "/Previews/PREVIEW" +
                          DtpTools::NormalizeStr(QString::number(pageIndex), 3, '0', true);
  for (const char* extension : {".bmp", ".jpg"}) RemoveFile(preview + extension);
}
