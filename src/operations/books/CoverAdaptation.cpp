#include "operations/books/CoverAdaptation.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpPage.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpTextBaseShape.h"
#include "foundation/core/ILogger.h"
#include "operations/pages/Pages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/Furniture.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"

#include <algorithm>
#include <cmath>

namespace {
/// How the cover has changed, in millimetres.
struct TCoverChange {
  bool IsFixedSize = false;
  float OldWidth = 0, NewWidth = 0, SpineGrowth = 0;
};

bool IsPictureOrText(const TdtpShape& shape) {
  return dynamic_cast<const TdtpBitmapShape*>(&shape) || dynamic_cast<const TdtpTextBaseShape*>(&shape) ||
         dynamic_cast<const TdtpGroupShape*>(&shape);
}

TdtpShape* FindCoverLogo(TdtpPage& cover) {
  for (int index = 0; index < cover.GetShapeCount(); ++index)
    if (auto* picture = dynamic_cast<TdtpBitmapShape*>(cover.GetShapes(index)))
      if (SameText(FileNameOf(picture->Image().GetFileName()), u"LOGO00002.PNG")) return picture;
  return nullptr;
}

void PlaceAcross(TdtpShape& shape, float left, float width) {
  PlaceKeepingCut(shape, left, shape.DocTop(), width, shape.DocHeight());
}

void StretchWithArtwork(TdtpShape& shape, float oldLeft, const TCoverChange& change) {
  if (change.NewWidth == change.OldWidth || (!change.IsFixedSize && !IsPictureOrText(shape))) return;
  const float ratio = change.NewWidth / change.OldWidth;
  const float width = shape.DocWidth() * ratio;
  if (change.IsFixedSize && shape.GetName() == "BACKGROUND")
    PlaceAcross(shape, oldLeft, change.NewWidth);
  else
    PlaceAcross(
        shape, oldLeft * ratio,
        !change.IsFixedSize && PortalTools::IsSameInTenths(width, change.NewWidth) ? change.NewWidth : width);
}

/// Wider as it is seen: a photo that lies on its side grows in its own height.
void GrowAcross(TdtpShape& shape, float growth) {
  const bool liesOnSide = CreativeEditorTools::LiesOnSide(shape.DocAngle());
  const float size = liesOnSide ? shape.DocHeight() : shape.DocWidth(),
              grown = std::max(size + growth, std::min(size, TdtpShape::SmallestSize));
  PlaceKeepingCut(shape, shape.DocLeft(), shape.DocTop(), liesOnSide ? shape.DocWidth() : grown,
                  liesOnSide ? grown : shape.DocHeight());
}

void MakeRoomForSpine(TdtpShape& shape, float oldLeft, const TCoverChange& change) {
  // Halves of a page end at its middle as exactly as single precision allows.
  const float middle = change.OldWidth / 2 + 0.01F;
  // What was turned lies elsewhere than its own left and width say.
  const float moved = shape.DocLeft() - oldLeft, left = shape.Left() - moved, right = shape.Right() - moved;
  const bool isOnFront = left > middle, crossesSpine = !isOnFront && right > middle;
  if (change.IsFixedSize) {
    if (IsPictureOrText(shape) && !crossesSpine)
      PlaceAcross(shape, oldLeft + (isOnFront ? change.SpineGrowth : -change.SpineGrowth) / 2,
                  shape.DocWidth());
  } else if (isOnFront) {
    PlaceAcross(shape, oldLeft + change.SpineGrowth, shape.DocWidth());
  } else if (crossesSpine && dynamic_cast<TdtpCropBitmap*>(&shape)) {
    GrowAcross(shape, change.SpineGrowth);
    shape.SetLeft(left);
  }
}

void MoveCoverShapes(TdtpPage& cover, const TCoverChange& change, bool hasArtwork) {
  // Every rule below counts from the old place, so that a shape locked to the right moves once.
  std::vector<float> oldLefts;
  for (int index = 0; index < cover.GetShapeCount(); ++index)
    oldLefts.push_back(cover.GetShapes(index)->DocLeft());
  if (!change.IsFixedSize) CreativeEditorTools::SetShapesPositions(cover, change.SpineGrowth);
  for (int index = 0; index < cover.GetShapeCount(); ++index) {
    TdtpShape& shape = *cover.GetShapes(index);
    const float oldLeft = oldLefts[static_cast<size_t>(index)];
    if (!change.IsFixedSize && shape.GetName() == "COVERBACKGROUND") continue;  // has the page's size now
    if (hasArtwork)
      StretchWithArtwork(shape, oldLeft, change);
    else if (shape.GetName() == "BACKGROUND")
      PlaceAcross(shape, oldLeft, change.NewWidth);
    else
      MakeRoomForSpine(shape, oldLeft, change);
  }
}

void TakeMarginsOfItem(TdtpPage& cover, TXmlNode section, TXmlNode pagesItem) {
  const auto take = [&](const char* margin, void (TdtpPage::*set)(float)) {
    const int tenths = CatalogueDocuments::Integer(pagesItem, margin);
    if (tenths == 0) return;
    (cover.*set)(static_cast<float>(tenths) / 10);
    section.SetAttribute(margin, QString::number(tenths));
  };
  take("margin_left", &TdtpPage::SetMarginLeft);
  take("margin_right", &TdtpPage::SetMarginRight);
}

/// Where the shop has changed the format since, a cover keeps its size, as the pages do, and only grows.
float FixedWidthOf(TXmlDocument& project, TdtpPage& cover, TXmlNode section, int oldDocumentPages,
                   int newDocumentPages) {
  using namespace CreativeEditorTools;
  using namespace PortalTools;
  const QString product = project.Root().AttributeOr("product"),
                article = project.Root().AttributeOr("article"),
                kind = TPageTypeHelper::ToString(PageTypeOf(cover));
  const int newPageCount = GetCataloguePageCount(product, newDocumentPages),
            oldPageCount = GetCataloguePageCount(product, oldDocumentPages);
  const float listedWidth = FitFixedSizeCover(project, cover, newPageCount);
  const int ownHalf = CatalogueDocuments::Integer(section, "width");
  if (ownHalf <= 0 || ownHalf == GetDefaultCoverWidth(CatalogueArticleOf(project), kind)) return listedWidth;
  const int growth = 2 * (GetArticleCoverWidth(product, article, newPageCount, kind) -
                          GetArticleCoverWidth(product, article, oldPageCount, kind));
  return cover.DocWidth() + static_cast<float>(growth) / 10;
}
}  // namespace

bool PortalTools::IsSameInTenths(float first, float second) {
  return std::abs(Trunc(first * 10) - Trunc(second * 10)) < 2;
}

bool PortalTools::CoverWithCreativeTemplate(TdtpPage* page) {
  if (!page) return false;
  page->LoadPageAsNeeded();
  for (int index = 0; index < page->GetShapeCount(); ++index) {
    const TdtpShape& shape = *page->GetShapes(index);
    if (typeid(shape) == typeid(TdtpBitmapShape) && IsSameInTenths(page->DocWidth(), shape.DocWidth()) &&
        IsSameInTenths(page->DocHeight(), shape.DocHeight()))
      return true;
  }
  return false;
}

float PortalTools::FitFixedSizeCover(TXmlDocument& project, TdtpPage& cover, int pageCount) {
  using namespace CreativeEditorTools;
  const QString product = project.Root().AttributeOr("product"),
                article = project.Root().AttributeOr("article");
  const TPageType type = PageTypeOf(cover);
  TakeMarginsOfItem(cover, SectionOf(project.Root(), type), GetPagesItem(product, article, pageCount));
  const QString kind = TPageTypeHelper::ToString(type);
  const int half = GetArticleCoverWidth(product, article, pageCount, kind);
  return half > 0 ? static_cast<float>(GetDefaultSpine(product, article, kind) + 2 * half) / 10
                  : cover.DocWidth();
}

bool PortalTools::AdaptCover(TXmlDocument& project, const QString& projectFile, TdtpPage& cover,
                             int oldDocumentPages, int newDocumentPages) {
  using namespace CreativeEditorTools;
  const QString product = project.Root().AttributeOr("product"),
                article = project.Root().AttributeOr("article");
  const int pageCount = GetCataloguePageCount(product, newDocumentPages);
  const TPageType type = PageTypeOf(cover);
  TXmlNode section = SectionOf(project.Root(), type);
  const TXmlNode pagesItem = GetPagesItem(product, article, pageCount);
  // Asked while the page has the width that the artwork was made for.
  const bool hasArtwork = CoverWithCreativeTemplate(&cover), hadLogo = FindCoverLogo(cover);

  const auto spineFor = [&](int documentPages) {
    return Round(10 * GetArticleSpine(product, article, GetCataloguePageCount(product, documentPages)));
  };
  const qint64 listedSpine = spineFor(newDocumentPages), listedOldSpine = spineFor(oldDocumentPages);
  const qint64 notedSpine = Round(10 * MillimetresOf(section, "spine"));
  const bool hasFixedSize = CatalogueDocuments::Integer(section, "fixedsize") == 1;
  // The shop may have changed its spines since the cover was made, which its width tells.
  const bool isAsNoted =
      hasFixedSize || Round(10 * (cover.DocWidth() - 2 * MillimetresOf(section, "width"))) == notedSpine;
  const qint64 oldSpine = listedOldSpine == 0 || (notedSpine != 0 && isAsNoted) ? notedSpine : listedOldSpine;
  const qint64 newSpine = listedSpine != 0 ? listedSpine : oldSpine;
  section.SetAttribute("spine", QString::number(newSpine));

  TCoverChange change{hasFixedSize, cover.DocWidth(), 0, static_cast<float>(newSpine - oldSpine) / 10};
  if (!pagesItem && (listedSpine == 0 || change.IsFixedSize))
    TDefaultLogger::GetInstance()->Error(
        "PortalTools.AdaptCover",
        "nodAdditive is not assigned. Project has invalid page number. Access violation expected.");
  change.NewWidth = change.IsFixedSize
                        ? FixedWidthOf(project, cover, section, oldDocumentPages, newDocumentPages)
                        : change.OldWidth + change.SpineGrowth;

  RemoveAccessories(cover);
  cover.SetDocWidth(change.NewWidth);
  MoveCoverShapes(cover, change, hasArtwork);
  AddAccessories(project, projectFile, cover, newDocumentPages);
  // A customer who has deleted the shop's logo does not want it back.
  if (TdtpShape* logo = FindCoverLogo(cover); logo && !hadLogo) cover.ShapeRemove(logo);
  FitSpineTitle(cover);
  cover.Refresh();
  cover.Changed();
  return newSpine != oldSpine;
}
