/*
 * Fits the cover of an old book to the catalogue's current measures and to the spine that its page
 * count needs. ResizeOldCover changes the page and its section first and records old and new
 * measures in a TCoverConversion, from which the shapes are then moved. Accessories and the spine
 * title come last, as they have to suit the finished cover.
 */
#include "operations/upgrade/PhotobookCover.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "operations/books/CoverAdaptation.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"

namespace {
TCoverConversion ResizeOldCover(TdtpPage& cover, TXmlNode section, TXmlNode offered, TXmlNode pagesItem) {
  using CreativeEditorTools::MillimetresOf;
  // Read before anything is changed, so an item without a spine raises while cover and section are
  // still as they were. The value is in tenths of a millimetre: 85 is 8.5 mm.
  const int spine = CatalogueDocuments::Xml().ReadAttributeInteger(pagesItem, "spine");
  const float halves = 2 * MillimetresOf(offered, "width"),
              usualWidth = halves + MillimetresOf(offered, "spine");
  // Filled before the page is resized, because the ratio and the old half need the old width. The
  // new half can only follow afterwards.
  TCoverConversion change{
      .IsCreativeTemplate = PortalTools::CoverWithCreativeTemplate(&cover),
      .IsFixedSize = CatalogueDocuments::Integer(offered, "fixedsize") == 1,
      .WidthRatio = usualWidth > 0 && cover.DocWidth() > 0 ? usualWidth / cover.DocWidth() : 1,
      .OldHalfWidth = cover.DocWidth() / 2,
      .OldSpine = MillimetresOf(section, "spine"),
      .NewSpine = static_cast<float>(spine) / 10};
  // A fixed size keeps the catalogue's own spine whatever the page count. Otherwise two halves of
  // 210 mm and a spine of 8.5 mm make 428.5 mm.
  cover.SetDocWidth(change.IsFixedSize ? usualWidth : halves + change.NewSpine);
  cover.SetDocHeight(MillimetresOf(offered, "height"));
  change.NewHalfWidth = cover.DocWidth() / 2;

  for (const char* name : {"fixedsize", "width", "height"})
    section.SetAttribute(name, offered.AttributeOr(name, "0"));
  // A margin of the page item takes precedence over that of the catalogue's section. It is stored
  // in tenths, 12.5 mm as 125, and returned in millimetres for the page.
  const auto takeMargin = [&](const char* name) {
    const float margin = MillimetresOf(pagesItem.HasAttribute(name) ? pagesItem : offered, name);
    section.SetAttribute(name, QString::number(Round(margin * 10)));
    return margin;
  };
  cover.SetMarginLeft(takeMargin("margin_left"));
  cover.SetMarginRight(takeMargin("margin_right"));
  // Must come after OldSpine has been read from the same attribute.
  section.SetAttribute("spine", QString::number(spine));
  return change;
}

void FitOldSpineTitle(TdtpPage& cover, TXmlNode pagesItem) {
  // The result is null when there is no such shape or when it is no text, and then only the
  // general fitting below takes place.
  if (auto* title =
          dynamic_cast<TdtpTextBaseShape*>(TDtpExtractor(cover).GetShapeByName("COVERTITLESLAVE"))) {
    const float size = title->GetFontHeightPts();
    if (const float limited = CreativeEditorTools::LimitedFontSize(size, pagesItem); limited != size)
      title->SetFontHeightPts(limited);
  }
  CreativeEditorTools::FitSpineTitle(cover);
}

void MoveOldCoverShape(TdtpShape& shape, const TdtpPage& cover, const TCoverConversion& change) {
  const float growth = change.NewSpine - change.OldSpine;
  // Compared with the old middle, because the shape still lies where it did on the old cover.
  const bool isOnFront = shape.Left() > change.OldHalfWidth;
  float left = shape.DocLeft(), width = shape.DocWidth();
  if (change.IsCreativeTemplate) {
    left *= change.WidthRatio;
    width *= change.WidthRatio;
  } else if (change.IsFixedSize) {
    // If the half grows from 210 to 215 mm and the spine from 10 to 14, a shape on the front moves
    // by 5 + 2 = 7 mm and one on the back by 5 - 2 = 3.
    left += change.NewHalfWidth - change.OldHalfWidth + (isOnFront ? growth : -growth) / 2;
    width *= change.WidthRatio;
    // A shape that comes out almost as wide as the cover gets its exact width, so that rounding
    // leaves no strip.
    if (PortalTools::IsSameInTenths(width, cover.DocWidth())) width = cover.DocWidth();
  } else if (isOnFront) {
    // Only the front moves when the spine grows; shapes on the back keep their place.
    left += growth;
  }
  PlaceKeepingCut(shape, left, shape.DocTop(), width, shape.DocHeight());
}
}  // namespace

TXmlNode PortalTools::CoverSectionOf(TXmlNode owner, TdtpPage& cover) {
  return CatalogueDocuments::Xml().NodeByAttributeValue(owner.Find("sections"), "section", "type",
                                                        TPageTypeHelper::ConvertTagToString(cover.Tag()));
}

void PortalTools::ConvertSplittedPhotobookCover(TdtpPage& cover, const TCoverConversion& change) {
  for (int index = 0; index < cover.GetShapeCount(); ++index) {
    TdtpShape& shape = *cover.GetShapes(index);
    // Tested first, so that a background photo fills the new cover instead of being moved like
    // other pictures. Shapes that fit neither branch are left alone.
    if (dynamic_cast<TdtpCropBitmap*>(&shape) && shape.GetName() == "BACKGROUND")
      PlaceKeepingCut(shape, shape.DocLeft(), shape.DocTop(), cover.DocWidth(), cover.DocHeight());
    else if (dynamic_cast<TdtpBitmapShape*>(&shape) || dynamic_cast<TdtpMemoShape*>(&shape) ||
             shape.GetName() == "COVERTITLEMASTER")
      MoveOldCoverShape(shape, cover, change);
  }
}

void PortalTools::ConvertPhotobookCover(TXmlDocument& project, const QString& file, TdtpDocument& document,
                                        TXmlNode pagesItem) {
  TdtpPage& cover = *document.GetLoadedPages(0);
  // The shapes need both the old and the new measures, so the cover has to be resized before they
  // are moved.
  const TCoverConversion change =
      ResizeOldCover(cover, CoverSectionOf(project.Root(), cover),
                     CoverSectionOf(CreativeEditorTools::CatalogueArticleOf(project), cover), pagesItem);
  {
    const TdtpCreateTemplate readsPhotos(false);  // what is shown of them depends on their size
    ConvertSplittedPhotobookCover(cover, change);
  }
  UpgradeTools::RenewAccessories(project, file, document, 0);
  FitOldSpineTitle(cover, pagesItem);
  cover.Refresh();
}
