/*
 * Prepares old print and poster projects, in which each section stands for one photo.
 * CheckPrintsAndPosters repairs quantities, and ConvertPoster adds a crop and neutral effects
 * where a section has none. Both change only the document in memory, and what a section already
 * has is kept, so a second run adds nothing.
 */
#include "operations/upgrade/PrintConversions.h"

#include "foundation/core/LoggedObject.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Numbers.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectPaths.h"

#include <QSize>

#include <cerrno>

namespace {
/// The largest part of three to two that lies the way of the photo.
QSizeF ThreeToTwoPart(QSize photo) {
  constexpr double ratio = 0.6666666;
  const double width = photo.width(), height = photo.height();
  // A photo of 4000 x 3000 would need a width of 4500 for its full height, so it keeps its width
  // and is cut to about 2667. One of 4000 x 2000 keeps its height and is cut to a width of 3000.
  // Upright photos go the same way with the sides exchanged.
  if (width >= height)
    return height / ratio > width ? QSizeF(width, width * ratio) : QSizeF(height / ratio, height);
  return height * ratio > width ? QSizeF(width, width / ratio) : QSizeF(height * ratio, height);
}

/// One damaged photo must not hold up the other prints; the order will name it.
QSize SizeOfPrint(const QString& photo) try {
  const TImageFileInfo info = ReadImageInfo(photo);
  return {info.Width, info.Height};
} catch (const std::exception& error) {
  // A failure that may pass is raised again, since the zero crop below would stay in the project
  // for good.
  if (IsPassingFailure(error)) throw;
  LogExceptAction("PortalTools", "ConvertPoster", error, eaRemoved, photo, llWarn);
  // An empty size makes a crop of zeros, and the section then counts as converted.
  return {0, 0};
}

void AddPrintCrop(TXmlNode section, QSize photo) {
  const bool isWhole = section.AttributeIs("aspectratio", "FULL");
  const QSizeF part = isWhole ? QSizeF(photo) : ThreeToTwoPart(photo);
  // The part is centred. For 4000 x 3000 the top is 166.67, stored as 167, and the bottom is 2833;
  // both are rounded from the exact values, so errors do not add up.
  const double left = (photo.width() - part.width()) / 2, top = (photo.height() - part.height()) / 2;
  TXmlNode crop = section.Append("crop");
  crop.SetAttribute("left", QString::number(Round(left)));
  crop.SetAttribute("top", QString::number(Round(top)));
  crop.SetAttribute("right", QString::number(Round(left + part.width())));
  crop.SetAttribute("bottom", QString::number(Round(top + part.height())));
  crop.SetAttribute("aspectratio", isWhole ? "FREE" : "32");
  crop.SetAttribute("angle", "0");
}
}  // namespace

bool PortalTools::CheckPrintsAndPosters(TXmlDocument& project) {
  const QString product = UpgradeTools::ProductOf(project);
  // Other products have nothing to check here and count as good.
  if (product != "PHO" && product != "PHS" && product != "POS") return true;
  const TXmlNode sections = project.Root().Find("sections");
  for (TXmlNode section : sections) {
    if (const QString quantity = section.AttributeOr("quantity").trimmed();
        !quantity.isEmpty() && quantity != "0")
      continue;
    section.SetAttribute("quantity", "1");
    UpgradeTools::LogWarning("CheckPrintsAndPosters", "Quantity was empty or 0, replaced with 1");
  }
  return bool(sections);
}

void PortalTools::ConvertPoster(TXmlDocument& project, const QString& file) {
  const QString product = UpgradeTools::ProductOf(project);
  // "PHS" is checked above but gets no crop or effects here.
  if (product != "PHO" && product != "POS") return;
  for (TXmlNode section : project.Root().Find("sections")) {
    if (!section.Find("crop")) {
      const QString photo =
          PathInside(ProjectPaths::ProjectFolderOf(file) + "Images", section.AttributeOr("file") + ".JPG");
      // Cut without it, it would be printed wrongly when it comes.
      if (!HasContent(photo)) throw EFileError(photo, "is away", ENOENT);
      AddPrintCrop(section, SizeOfPrint(photo));
    }
    // Tested apart from the crop, so a section that lacks only its effects still gets them.
    if (section.Find("effects")) continue;
    TXmlNode effects = section.Append("effects");
    for (const char* effect : {"brightness", "contrast", "saturation"})
      effects.Append(effect).SetAttribute("value", "0");
  }
}
