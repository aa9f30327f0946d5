/*
 * Reads from a page what a layout needs: its measures, its photos, and the positions in the stack
 * where shapes belong. Positions are indices among the page's own shapes, with 0 at the bottom,
 * whereas searches for photos and names also go into groups. The constructor has the page loaded,
 * so the methods can go straight to its shapes. Where a layer has no shapes or no neighbour, the
 * position methods fall back on the front or back position of the page.
 */
#include "document/tools/DtpExtractor.h"

#include "catalogue/types/PageTypeLayerTypes.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

namespace {

constexpr int LayoutDpi = 300;

bool IsBackground(const TdtpShape& shape) {
  return shape.GetName().startsWith("BACKGROUND", Qt::CaseInsensitive);
}

/// In painting order and into groups, but without the groups themselves. Ends when `visit` gives true.
bool VisitShapes(const TdtpShape& parent, const std::function<bool(TdtpShape&)>& visit) {
  for (int i = 0; i < parent.GetShapeCount(); ++i) {
    TdtpShape& shape = *parent.GetShapes(i);
    const bool isGroup = dynamic_cast<const TdtpGroupShape*>(&shape) != nullptr;
    // A true from inside a group is handed up through every level, so the whole walk ends at once.
    if (isGroup ? VisitShapes(shape, visit) : visit(shape)) return true;
  }
  return false;
}

/// The positions of the page's own shapes for which `test` holds, from the bottom up.
std::vector<int> PositionsWhere(const TdtpPage& page, const std::function<bool(const TdtpShape&)>& test) {
  std::vector<int> positions;
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (test(*page.GetShapes(i))) positions.push_back(i);
  return positions;
}

std::vector<int> PositionsOfLayer(const TdtpPage& page, TLayerType type) {
  const bool holdsPhotos = TLayerTypeHelper::GetContentType(type) == lctVeririZadude;
  const QString name = holdsPhotos ? "IMAGE" : TLayerTypeHelper::ToShapename(type);
  return PositionsWhere(page, [&](const TdtpShape& shape) {
    // The name "IMAGE" alone is not enough for a photo layer: the shape must be a TdtpCropBitmap
    // too. Other layers go by name only.
    return SameText(shape.GetName(), name) && (!holdsPhotos || dynamic_cast<const TdtpCropBitmap*>(&shape));
  });
}

TLayerTypes AllowedLayers(const TdtpPage& page) {
  return GetAllowedLayers(TPageTypeHelper::ParseFromPageTag(page.Tag()));
}

/// The nearest layer below (`step` -1) or above the one that takes the photos, of those that the page allows;
/// ltUnknown without one.
TLayerType NeighbourOf(TLayerType photoLayer, const TDesign& design, const TLayerTypes& allowed, int step) {
  bool isPassed = false;
  // For layers A, P, B, C with P taking the photos and only A and C allowed, step 1 gives C and
  // step -1 gives A. The test stands before the mark, so the photo layer is not returned at the
  // moment it is found.
  for (int i = step > 0 ? 0 : design.GetLayerCount() - 1; i >= 0 && i < design.GetLayerCount(); i += step) {
    const TLayerType type = design.GetLayer(i)->GetLayerType();
    if (isPassed && allowed.Contains(type)) return type;
    isPassed = isPassed || type == photoLayer;
  }
  return ltUnknown;
}

/// Other threads begin to decode it now.
std::function<TdtpBitmapResource::TBitmapRef()> SmallPictureOf(TdtpBitmapResource& photo) {
  struct TPicture {
    std::mutex Lock;
    std::shared_ptr<TdtpPictureSource> Source;
    TdtpBitmapResource::TBitmapRef Small;
  };
  // Shared, because a std::function must be copyable and a mutex is not; all copies of the
  // returned function use the same picture.
  const auto picture = std::make_shared<TPicture>();
  picture->Source = TdtpPictureSource::Start(photo, {LayoutPreviewWidth, LayoutPreviewWidth});
  return [picture] {
    // The first call makes the small picture and lets go of the source; later calls return the
    // same small one. The lock keeps two threads from doing this at once.
    const std::scoped_lock lock(picture->Lock);
    if (picture->Source) {
      picture->Small = std::make_shared<TBitmap32>(ReducedForLayoutPreviews(*picture->Source->GetBitmap()));
      picture->Source.reset();
    }
    return picture->Small;
  };
}

TPageKind PageKindOf(const TdtpPage& page) {
  const int index = page.GetPageIndex();
  const auto* document = dynamic_cast<const TdtpDocument*>(page.Document());
  switch (TPageTypeHelper::ParseFromPageTag(page.Tag())) {
    case ptPrintbookCover:
    case ptPhotobookCover:
    case ptSimplebookCover:
      return pkRight;
    case ptPrintbookPage:
      // With a page count of 20, index 1 is a right page, 19 a left page and those between are
      // split. The last page can only be told apart when the page belongs to a TdtpDocument.
      return index == 1 ? pkRight : document && index + 1 == document->GetPageCount() ? pkLeft : pkSplit;
    case ptPhotobookPage:
    case ptCalendarCoverSheet:
    case ptCalendarMonthSheet:
    case ptCanvas:
    case ptCollage:
    case ptSimplebookpage:
      return pkDefault;
    default:
      Raise(EUnexpectedCaselabel(
          Format("Pagetag %d of page with index %d is unhandled", {qint64{page.Tag()}, qint64{index}})));
  }
}

}  // namespace

TDtpExtractor::TDtpExtractor(TdtpPage& page) : FPage(page) { page.LoadPageAsNeeded(); }

int TDtpExtractor::RecalcMeasure(float millimetres) const {
  // Layout measures are whole tenths of a millimetre: 210.04 becomes 2100.
  return static_cast<int>(Round(double{millimetres} * 10));
}

TPageInfo TDtpExtractor::GetPageInfo() {
  return {.Width = RecalcMeasure(FPage.DocWidth()),
          .Height = RecalcMeasure(FPage.DocHeight()),
          .Margins = {RecalcMeasure(FPage.GetMarginLeft()), RecalcMeasure(FPage.GetMarginTop()),
                      RecalcMeasure(FPage.GetMarginRight()), RecalcMeasure(FPage.GetMarginBottom())},
          .Dpi = LayoutDpi,
          .PageKind = PageKindOf(FPage)};
}

void TDtpExtractor::FillResolver(TImageFilenameResolver& resolver) {
  resolver.ClearAll();
  int id = 0;
  VisitUserPhotos("FillResolver", [&](TdtpCropBitmap& box) {
    // An empty box still uses up an id, with no size and no picture, so ids match the order in
    // which the boxes are visited.
    const QSize size = box.IsEmpty() ? QSize() : box.Image().GetPictureSize();
    resolver.AddImageInfo(id++, {size, box.Image().GetFileName(), box.Tag(),
                                 size.isEmpty() ? nullptr : SmallPictureOf(box.Image())});
  });
}

void TDtpExtractor::UpdateResolver(TImageFilenameResolver& resolver) {
  VisitUserPhotos("UpdateResolver", [&](TdtpCropBitmap& box) {
    // Matched by file name, not by the id given in FillResolver.
    resolver.UpdateImageInfo(box.Image().GetFileName(), box.Tag());
  });
}

QStringList TDtpExtractor::GetPhotoFiles() const {
  QStringList files;
  VisitUserPhotos("GetPhotoFiles", [&](TdtpCropBitmap& box) { files.append(box.Image().GetFileName()); });
  return files;
}

void TDtpExtractor::VisitUserPhotos(const QString& method,
                                    const std::function<void(TdtpCropBitmap&)>& visit) const {
  try {
    VisitShapes(FPage, [&](TdtpShape& shape) {
      auto* box = dynamic_cast<TdtpCropBitmap*>(&shape);
      // The one filter for photos of the user, shared by the resolver methods and GetPhotoFiles.
      // Exceptions from `visit` are also logged and raised again as EReadException.
      if (box && !box->GetName().contains("BACKGROUND") &&
          (box->Tag() == ContentTag || box->Tag() == PlainPictureTag))
        visit(*box);
      return false;
    });
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Raise(EReadException(
        "Error reading dtpPage",
        TSource(Format("PageNo %d with Tag %d", {qint64{FPage.GetPageIndex()}, qint64{FPage.Tag()}}))));
  }
}

int TDtpExtractor::GetImageBoxCount() const {
  int count = 0;
  VisitShapes(FPage, [&](const TdtpShape& shape) {
    // Goes by the exact name and ignores the tag, so the count may differ from the number of files
    // in GetPhotoFiles.
    if (dynamic_cast<const TdtpCropBitmap*>(&shape) && shape.GetName() == "IMAGE") ++count;
    return false;
  });
  return count;
}

int TDtpExtractor::GetFrontPosition(bool returnInsertIndex) const {
  for (int i = FPage.GetShapeCount() - 1; i >= 0; --i) {
    const TdtpShape& shape = *FPage.GetShapes(i);
    const bool isGround = shape.GetName() == "MARGIN" || shape.GetName() == "VISUALBACK";
    // Going down from the top, this stops at the first shape that does not belong in front; the
    // two ground shapes count as such whatever their tag. If only shapes 3 and 4 of five are in
    // front, the result is 2, or 3 as insert index. Without such a shape it is 0.
    if (isGround || shape.Tag() < InFrontTag) return returnInsertIndex ? i + 1 : i;
  }
  return 0;
}

int TDtpExtractor::GetBackPosition() const {
  // The result is one above the topmost of these. A background tagged PrintedComponentTag does not
  // count as ground.
  const std::vector<int> grounds = PositionsWhere(FPage, [](const TdtpShape& shape) {
    return (IsBackground(shape) && shape.Tag() != PrintedComponentTag) ||
           SameText(shape.GetName(), u"MARGIN") || SameText(shape.GetName(), u"VISUALBACK");
  });
  return grounds.empty() ? 0 : grounds.back() + 1;
}

int TDtpExtractor::GetDesignLayerFrontPosition(TLayerType layerType) const {
  const std::vector<int> layer = PositionsOfLayer(FPage, layerType);
  return layer.empty() ? GetFrontPosition(false) : layer.back();
}

int TDtpExtractor::GetDesignLayerBackPosition(TLayerType layerType) const {
  const std::vector<int> layer = PositionsOfLayer(FPage, layerType);
  return layer.empty() ? GetFrontPosition(false) : layer.front();
}

int TDtpExtractor::GetVeririZadudeLayerFrontPos(const TDesign& design) const {
  const TLayerTypes allowed = AllowedLayers(FPage);
  const TLayerType photoLayer = TLayerTypesHelper::GetVeririZadudeLayerType(allowed);
  if (photoLayer == ltUnknown) return GetFrontPosition(false);
  const TLayerType above = NeighbourOf(photoLayer, design, allowed, 1);
  // One below the lowest shape of the layer above, so 4 gives 3; the limit keeps the result from
  // going negative.
  return above == ltUnknown ? GetFrontPosition(false) : std::max(GetDesignLayerBackPosition(above) - 1, 0);
}

int TDtpExtractor::GetVeririZadudeLayerBackPos(const TDesign& design) const {
  const TLayerTypes allowed = AllowedLayers(FPage);
  const TLayerType photoLayer = TLayerTypesHelper::GetVeririZadudeLayerType(allowed);
  int position = GetFrontPosition(false);
  if (photoLayer != ltUnknown) {
    const TLayerType below = NeighbourOf(photoLayer, design, allowed, -1);
    // On an empty page the front position is 0 already, and adding 1 would point past the end.
    position = below == ltUnknown           ? GetBackPosition()
               : FPage.GetShapeCount() == 0 ? 0
                                            : GetDesignLayerFrontPosition(below) + 1;
  }
  // The position may lie above the topmost shape, hence the test for null. A background found
  // there is stepped over, so that photos do not end up beneath it.
  const TdtpShape* shape = FPage.GetShapes(position);
  return shape && IsBackground(*shape) ? position + 1 : position;
}

int TDtpExtractor::GetBackgroundPosition(const TDesign* design) const {
  return design ? GetVeririZadudeLayerBackPos(*design) : GetBackPosition();
}

TdtpShape* TDtpExtractor::GetShapeByName(const QString& name) const {
  TdtpShape* found = nullptr;
  VisitShapes(FPage, [&](TdtpShape& shape) {
    // The first match in painting order wins, inside groups as well; without one the result is
    // null.
    if (SameText(shape.GetName(), name)) found = &shape;
    return found != nullptr;
  });
  return found;
}

// Reads the margins from the strips lying on the page, unlike GetPageInfo, which asks the page
// itself. Side strips count by width, upper and lower ones by height, and a missing strip is a
// margin of 0.
TFloatRect TDtpExtractor::GetPageMargins() const {
  const auto strip = [this](const QString& name, float (TdtpShape::*size)() const) {
    const TdtpShape* shape = GetShapeByName(name);
    return shape ? (shape->*size)() : 0;
  };
  return {strip("MARGINLEFT", &TdtpShape::DocWidth), strip("MARGINTOP", &TdtpShape::DocHeight),
          strip("MARGINRIGHT", &TdtpShape::DocWidth), strip("MARGINBOTTOM", &TdtpShape::DocHeight)};
}
