#include "operations/books/ProjectConvert.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpTextBaseShape.h"
#include "foundation/core/Exceptions.h"
#include "operations/books/CoverAdaptation.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/FormatChange.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/Furniture.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Variables.h"

#include <algorithm>
#include <cmath>

namespace {
TXmlNode ArticleToConvert(const QString& product, const QString& articleId) {
  const TXmlNode article = CatalogueDocuments::DefArticle(product, articleId);
  if (!article)
    Raise(EObjectMissing(Format("Article \"%s\" of product \"%s\" was not found", {articleId, product}),
                         TSource(articleId)),
          TRaisedIn("PortalTools.ProjectConvert"));
  return article;
}

void TakeArticleData(TXmlNode root, TXmlNode article) {
  static const QStringList Kept = {"additives", "images", "design", "calendar"};
  for (TXmlNode child = root.FirstChild(), next; child; child = next) {
    next = child.Next();
    if (!Kept.contains(child.Name(), Qt::CaseInsensitive)) root.Remove(child);
  }
  for (const char* name : {"sections", "components"})
    if (const TXmlNode part = article.Child(name)) CreativeEditorTools::CopyXmlNode(part, root, true);
}

/// By the measures that the project was made with, for the shop may have changed those of the old article.
float SizeRatio(TXmlNode newSection, TXmlNode ownSection, TXmlNode oldSection, const char* side) {
  using CatalogueDocuments::Integer;
  const int now = Integer(newSection, side), own = Integer(ownSection, side),
            before = own > 0 ? own : Integer(oldSection, side);
  return now > 0 && before > 0 ? static_cast<float>(now) / static_cast<float>(before) : 1;
}

/// Gives the cover's section the spine of a book that is as thick as this one, and the width that goes with
/// it; nothing where the catalogue knows no such spine.
std::optional<float> TakeSpineOfBook(TXmlDocument& project, TdtpPage& cover, int documentPages) {
  using namespace CreativeEditorTools;
  const QString product = project.Root().AttributeOr("product"),
                article = project.Root().AttributeOr("article");
  const int pages = PortalTools::GetCataloguePageCount(product, documentPages);
  const qint64 spine = Round(10 * PortalTools::GetArticleSpine(product, article, pages));
  TXmlNode section = SectionOf(project.Root(), PageTypeOf(cover));
  if (spine == 0 || !section) return {};
  section.SetAttribute("spine", QString::number(spine));
  if (CatalogueDocuments::Integer(section, "fixedsize") == 1)
    return PortalTools::FitFixedSizeCover(project, cover, pages);
  return 2 * MillimetresOf(section, "width") + static_cast<float>(spine) / 10;
}

/// The two parts of a split page change sides, unless something lies across the split.
void SwapSides(TdtpPage& page, float oldSplit, float newSplit) {
  std::vector<TdtpShape*> movable;
  for (int index = 0; index < page.GetShapeCount(); ++index)
    if (page.GetShapes(index)->AllowMove()) movable.push_back(page.GetShapes(index));
  if (std::ranges::any_of(movable, [=](TdtpShape* shape) {
        return shape->DocLeft() < oldSplit && shape->DocRight() > oldSplit;
      }))
    return;
  for (TdtpShape* shape : movable)
    shape->DocMove(shape->DocLeft() + (shape->DocLeft() < oldSplit ? newSplit : -oldSplit), shape->DocTop());
}

void ScaleShape(TdtpShape& shape, const TFormatChange& change);

void ScaleBox(TdtpShape& shape, const TFormatChange& change, float ofWidth, float ofHeight) {
  const float middleX = (shape.Left() + shape.Right()) / 2, middleY = (shape.Top() + shape.Bottom()) / 2;
  PlaceKeepingCut(shape, shape.DocLeft() * change.Across, shape.DocTop() * change.Down,
                  shape.DocWidth() * ofWidth, shape.DocHeight() * ofHeight);
  // The corner of what was turned does not say where it stands.
  if (shape.DocAngle() != 0) shape.SetDocCenter(middleX * change.Across, middleY * change.Down);
}

void ScaleQrCode(TdtpShape& code, const TFormatChange& change) {
  using CreativeEditorTools::SmallestQrCode;
  // A code whose edge reaches over a margin can still be read, but not when the next format cuts off more.
  const TFloatRect seen = code.RealRect(), &room = change.FormerRoom;
  const float middleX = (seen.Left + seen.Right) / 2, middleY = (seen.Top + seen.Bottom) / 2;
  const bool isReadable =
      middleX > room.Left && middleX < room.Right && middleY > room.Top && middleY < room.Bottom;
  change.ReleaseWhole(code);
  // One of the smallest size keeps it, or the way back would leave it larger.
  const float factor = code.DocWidth() < SmallestQrCode + 0.01F
                           ? 1
                           : std::max(SmallestQrCode / code.DocWidth(), std::min(change.Across, change.Down));
  ScaleBox(code, change, factor, factor);
  if (isReadable) change.PressWhole(code);
}

/// The frame follows the parts, which stay where they are seen.
void FitFrame(TdtpGroupShape& group) {
  TFloatRect frame = group.GetUnionRect();
  if (std::remainder(group.DocAngle(), 90) != 0) {
    // A tilted group keeps its middle, by which the way back places it.
    const float middleX = group.DocWidth() / 2, middleY = group.DocHeight() / 2,
                halfWidth = std::max(middleX - frame.Left, frame.Right - middleX),
                halfHeight = std::max(middleY - frame.Top, frame.Bottom - middleY);
    frame = {middleX - halfWidth, middleY - halfHeight, middleX + halfWidth, middleY + halfHeight};
  }
  const TFloatPoint corner = dtpPoint(group.ShapeToParent({frame.Left, frame.Top}));
  for (int index = 0; index < group.GetShapeCount(); ++index) {
    TdtpShape& part = *group.GetShapes(index);
    part.DocMove(part.DocLeft() - frame.Left, part.DocTop() - frame.Top);
  }
  group.SetDocBounds(corner.X, corner.Y, frame.Width(), frame.Height());
}

void ScaleParts(TdtpGroupShape& group, const TFormatChange& change, const TFormatChange& ofCliparts) {
  for (int index = 0; index < group.GetShapeCount(); ++index) {
    TdtpShape& part = *group.GetShapes(index);
    ScaleShape(part, part.GetName() == "CLIPART" ? ofCliparts : change);
  }
  if (group.GetShapeCount() > 0) FitFrame(group);
}

bool HasPhoto(TdtpGroupShape& group) {
  bool hasPhoto = false;
  CreativeEditorTools::ForEachPhotoBox(group, [&hasPhoto](TdtpCropBitmap&) { hasPhoto = true; });
  return hasPhoto;
}

TFloatPoint CornerOf(const TdtpShape& shape) { return {shape.DocLeft(), shape.DocTop()}; }

/// Photos know no margins, and moved with their group they would cover the ones beside them. So they stay,
/// and the cliparts on them, too, for a heart must not slide across a face. Only captions and codes give way.
void ScaleAroundPhotos(TdtpGroupShape& group, const TFormatChange& change) {
  const bool wasInside = change.WasInside(group);
  const TFloatPoint former = CornerOf(group);
  ScaleBox(group, change, change.Across, change.Down);
  const TFormatChange seen = change.SeenFrom(former, CornerOf(group));
  // By both formats, or the way back would take a clipart near a margin for one that the margin has moved.
  const bool keepsCliparts = wasInside || change.Reversed().WasInside(group);
  ScaleParts(group, seen, keepsCliparts ? TFormatChange{change.Across, change.Down} : seen);
}

/// The parts keep their places to each other where the margins leave room for all. Else each sees to the
/// margins for itself, which those of a turned group cannot.
void ScaleTogether(TdtpGroupShape& group, const TFormatChange& change) {
  const bool isTurned = group.DocAngle() != 0, wasInside = change.ReleaseWhole(group);
  const TFloatPoint former = CornerOf(group);
  TFormatChange ofParts{change.Across, change.Down};
  if (CreativeEditorTools::LiesOnSide(group.DocAngle())) std::swap(ofParts.Across, ofParts.Down);
  ScaleBox(group, change, ofParts.Across, ofParts.Down);
  if (!wasInside && !isTurned) ofParts = change.SeenFrom(former, CornerOf(group));
  ScaleParts(group, ofParts, ofParts);
  if (!wasInside || change.PressWhole(group) || isTurned) return;
  ofParts = TFormatChange{1, 1, TFormatChange::Anywhere, change.Room}.SeenFrom({}, CornerOf(group));
  ScaleParts(group, ofParts, ofParts);
}

void ScaleGroup(TdtpGroupShape& group, const TFormatChange& change) {
  group.SetGrouped(false);  // it does not lay out its parts as well
  if (group.DocAngle() == 0 && HasPhoto(group))
    ScaleAroundPhotos(group, change);
  else
    ScaleTogether(group, change);
  group.SetGrouped(true);
}

void ScaleShape(TdtpShape& shape, const TFormatChange& change) {
  if (dynamic_cast<TdtpTextBaseShape*>(&shape))
    change.ScaleText(shape);
  else if (shape.GetName() == "CLIPART")
    change.ScaleClipart(shape);
  else if (shape.GetName() == "QRCODE")
    ScaleQrCode(shape, change);
  else if (auto* group = dynamic_cast<TdtpGroupShape*>(&shape))
    ScaleGroup(*group, change);
  else if (CreativeEditorTools::LiesOnSide(shape.DocAngle()))
    ScaleBox(shape, change, change.Down, change.Across);
  else
    ScaleBox(shape, change, change.Across, change.Down);
  if (shape.PreserveAspect()) shape.FixAspectRatio();
}

void ScalePage(TdtpPage& page, float across, float down, const TFloatRect& formerRoom) {
  page.SetDocWidth(page.DocWidth() * across);
  page.SetDocHeight(page.DocHeight() * down);
  const TFormatChange change{across, down, formerRoom, page.MarginRect()};
  for (int index = 0; index < page.GetShapeCount(); ++index) ScaleShape(*page.GetShapes(index), change);
}
}  // namespace

void PortalTools::ProjectConvert(TXmlDocument& project, TdtpDocument& document, const QString& oldArticleId) {
  using namespace CreativeEditorTools;
  const QString product = project.Root().AttributeOr("product");
  const TXmlNode newArticle = ArticleToConvert(product, project.Root().AttributeOr("article")),
                 oldArticle = ArticleToConvert(product, oldArticleId);
  const auto former = TXmlDocument::Create("project");
  CopyXmlNode(project.Root().Child("sections"), former->Root(), true);
  TakeArticleData(project.Root(), newArticle);
  const bool areSplit =
      newArticle.HasAttribute("horizontalsplit") && oldArticle.HasAttribute("horizontalsplit");
  // Large pictures are looked at from further away.
  const int dpi = CatalogueDocuments::Xml().ReadAttributeInteger(newArticle, "mindpi", 150);
  for (int index = 0; index < document.GetPageCount(); ++index) {
    TdtpPage& page = *document.GetLoadedPages(index);
    const TPageType type = PageTypeOf(page);
    const TFloatRect room = page.MarginRect();  // a cover may get other margins for its spine
    const TXmlNode newSection = SectionOf(newArticle, type), oldSection = SectionOf(oldArticle, type);
    const TXmlNode ownSection = SectionOf(former->Root(), type);
    // A cover's own width may be one for its number of pages.
    float across =
        SizeRatio(newSection, IsCoverWithSpine(type) ? TXmlNode() : ownSection, oldSection, "width");
    const float down = SizeRatio(newSection, ownSection, oldSection, "height");
    if (IsCoverWithSpine(type))
      if (const auto width = TakeSpineOfBook(project, page, document.GetPageCount()))
        across = std::abs(*width - page.DocWidth()) < 0.01F ? 1 : *width / page.DocWidth();
    if (across != 1 || down != 1)
      ScalePage(page, across, down, room);
    else if (areSplit)
      SwapSides(page, MillimetresOf(oldArticle, "horizontalsplit"),
                MillimetresOf(newArticle, "horizontalsplit"));
    if (IsCoverWithSpine(type)) {
      // The title fills the spine, whose thickness has nothing to do with the format.
      RemoveAccessories(page);
      AddAccessories(project, Variables::Project.FileName, page, document.GetPageCount());
      FitSpineTitle(page);
    }
    ForEachPhotoBox(page, [dpi](TdtpCropBitmap& box) { box.SetLowresDpm(static_cast<float>(dpi) / 25.4F); });
    page.SetModified(true);
  }
  LimitSpineTitle(project, document);
  if (const TXmlNode preview = newArticle.Child("preview")) {
    document.SetThumbnailWidth(CatalogueDocuments::Integer(preview, "width"));
    document.SetThumbnailHeight(CatalogueDocuments::Integer(preview, "height"));
  }
}
