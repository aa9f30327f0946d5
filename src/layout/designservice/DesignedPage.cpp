#include "layout/designservice/DesignedPage.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/ShapeWalks.h"
#include "layout/auto/LayoutApplier.h"
#include "layout/auto/PageLayouter.h"
#include "layout/designservice/CalendarPages.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"

#include <QPolygonF>
#include <QRegion>

#include <algorithm>
#include <cmath>

namespace {
template <class T>
bool IsNamed(const TdtpShape& shape, QStringView name) {
  return dynamic_cast<const T*>(&shape) && SameText(shape.GetName(), name);
}

/// A photo box, or a group of nothing else.
bool HoldsOnlyPhotos(const TdtpShape& shape) {
  if (!dynamic_cast<const TdtpGroupShape*>(&shape)) return IsNamed<TdtpCropBitmap>(shape, u"IMAGE");
  for (int i = 0; i < shape.GetShapeCount(); ++i)
    if (!HoldsOnlyPhotos(*shape.GetShapes(i))) return false;
  return true;
}

bool IsKeptInFront(const TdtpShape& shape) {
  if (dynamic_cast<const TdtpGroupShape*>(&shape))
    return shape.Tag() < FurnitureTag && !HoldsOnlyPhotos(shape);
  return IsNamed<TdtpBitmapShape>(shape, u"CLIPART") || IsNamed<TdtpBitmapShape>(shape, u"QRCODE") ||
         IsNamed<TdtpPolygonText>(shape, u"MEMO") || IsNamed<TdtpPolygonText>(shape, u"TEXT");
}

bool IsPageBackground(const TdtpShape& shape) {
  static const QStringList names = {"BACKGROUND", "BACKGROUNDLEFT", "BACKGROUNDRIGHT"};
  return names.contains(shape.GetName(), Qt::CaseInsensitive);
}

void AllowAll(TdtpShape& shape, bool value) {
  for (const auto allow :
       {&TdtpShape::SetAllowMove, &TdtpShape::SetAllowEdit, &TdtpShape::SetAllowSelect,
        &TdtpShape::SetAllowDelete, &TdtpShape::SetAllowResize, &TdtpShape::SetAllowRotate})
    std::invoke(allow, shape, value);
}

/// The name of its file, for all empty boxes the same.
QString PhotoIn(TdtpShape& box) {
  return box.Tag() == PlaceholderTag ? QString()
                                     : FileNameOf(dynamic_cast<TdtpCropBitmap&>(box).Image().GetFileName());
}

/// The box looks as the customer has made it, and lies and behaves as the new one.
void PutInPlaceOf(TdtpCropBitmap& made, std::unique_ptr<TdtpShape> former) {
  auto& box = dynamic_cast<TdtpCropBitmap&>(*former);
  TdtpShape& page = *made.Parent();
  page.ShapeInsert(made.GetIndex(), std::move(former));
  PlaceKeepingCut(box, made.DocLeft(), made.DocTop(), made.DocWidth(), made.DocHeight());
  box.SetDocAngle(made.DocAngle());
  box.SetLowresDpm(made.LowresDPM());
  AllowAll(box, true);
  page.ShapeRemove(&made);
}

bool ShowsLayer(const TdtpShape& shape, const TLayerTypes& types) {
  return !shape.GetName().trimmed().isEmpty() &&
         types.Contains(TLayerTypeHelper::ParseFromShapeName(shape.GetName()));
}

TBoxLayout ComputeLayout(TdtpPage& page, const TDefVeririZadudeConfig& config, int pageDpi) {
  TDtpExtractor reader(page);
  if (reader.GetImageBoxCount() == 0 || config.LayoutTypes.isEmpty()) return {};
  TPageInfo info = reader.GetPageInfo();
  info.SpineWidth = 0;
  info.Dpi = pageDpi;
  TImageFilenameResolver photos;
  reader.FillResolver(photos);
  TOptions options{.BoxCount = reader.GetImageBoxCount(), .LayoutType = TChance().Pick(config.LayoutTypes)};
  TPageLayouter layouter(config);
  for (const bool onlyValid : {true, false}) {
    options.OnlyValidResult = onlyValid;
    const QList<TLayoutBoxInfo> boxes = layouter.CreatePageLayout(info, photos.GetInputImageArray(), options);
    if (!boxes.isEmpty()) return TLayoutBoxInfosHelper::GetBoxLayout(boxes, photos);
  }
  return {};
}

/// A text stands where its words do, for its box may be as wide as the sheet.
TFloatRect SeenPlaceOf(const TdtpShape& shape) {
  const auto* text = dynamic_cast<const TdtpTextBaseShape*>(&shape);
  if (!text) return shape.RealRect();
  QPolygonF corners;
  for (const TdtpTextSpan& line : text->Spans())
    for (const QPointF& corner : QPolygonF(QRectF(line.Left, line.Top, line.Width, line.Height)))
      corners << text->ShapeToParent(corner);
  const QRectF words = corners.boundingRect();
  return {float(words.left()), float(words.top()), float(words.right()), float(words.bottom())};
}
}  // namespace

std::optional<TFloatRect> DaysOf(const TdtpPage& page) {
  for (const TdtpShape* shape : ShapesOf(page))
    if (ShowsLayer(*shape, {ltCalendar})) return shape->RealRect();
  return std::nullopt;
}

bool LiesOnDays(const TdtpShape& shape, const TFloatRect& days) {
  const TFloatRect place = SeenPlaceOf(shape);
  const float x = (place.Left + place.Right) / 2, y = (place.Top + place.Bottom) / 2;
  const bool coversAll = place.Width() > days.Width() && place.Height() > days.Height();
  return !coversAll && x >= days.Left && x <= days.Right && y >= days.Top && y <= days.Bottom;
}

TDesignedPage::TDesignedPage(TdtpPage& page, const TDesign& design)
    : FPage(page),
      FDesign(design),
      FAllowed(GetAllowedLayers(TPageTypeHelper::ParseFromPageTag(page.Tag()))),
      FFormerDays(DaysOf(page)) {}

TDesignedPage::TShapes TDesignedPage::ShapesWhere(const std::function<bool(const TdtpShape&)>& test) const {
  TShapes shapes = ShapesOf(FPage);
  std::erase_if(shapes, [&](const TdtpShape* shape) { return !test(*shape); });
  return shapes;
}

void TDesignedPage::RemoveLayers(const TLayerTypes& types) {
  for (TdtpShape* shape : ShapesWhere([&](const TdtpShape& one) { return ShowsLayer(one, types); }))
    FPage.ShapeRemove(shape);
}

void TDesignedPage::AddBitmapShapeLayer(const TDesignLayer& layer, const QString& file, int pageDpi,
                                        int minDpi) {
  auto shape = std::make_unique<TdtpBitmapShape>(minDpi);
  shape->SetStorage(rsExternal);
  shape->Image().LoadFromFile(file);
  // Only now: loading has given it a size of its own.
  const TShapePlace place = PlaceOfLayer(layer, pageDpi);
  shape->SetDocBounds(place.Left, place.Top, place.Width, place.Height);
  if (std::abs(layer.GetAngle()) >= 0.001F) shape->DocRotate(layer.GetAngle());
  shape->SetTag(PlainPictureTag);
  shape->SetName(TLayerTypeHelper::ToShapename(layer.GetLayerType()));
  AllowAll(*shape, false);
  shape->SetShowQualityWarning(false);
  FPage.ShapeInsert(TDtpExtractor(FPage).GetFrontPosition(true), std::move(shape));
}

void TDesignedPage::ApplyVeririZadudeLayer(TLayerType type, const TDefVeririZadudeConfig& config, int pageDpi,
                                           const TLayoutApplier& applier, int minDpi) {
  // With its caption, where both are grouped.
  std::vector<std::unique_ptr<TdtpShape>> onDays;
  for (TdtpShape* shape :
       ShapesWhere([&](const TdtpShape& one) { return HoldsPhotoBox(one) && StaysOnDays(one, pageDpi); }))
    onDays.push_back(FPage.ShapeExtract(shape));
  const TBoxLayout layout = KeepArrangement(config) ? TBoxLayout() : ComputeLayout(FPage, config, pageDpi);
  if (!layout.isEmpty()) {
    DissolveGroupsWithPhotos(FPage);
    std::vector<std::unique_ptr<TdtpShape>> former;
    for (TdtpShape* box : ShapesWhere(HoldsPhotoBox)) former.push_back(FPage.ShapeExtract(box));
    applier.Apply(FPage, layout, minDpi, &FDesign);
    for (TdtpShape* made : ShapesWhere(HoldsPhotoBox)) {
      const auto box = std::ranges::find(former, PhotoIn(*made), [](auto& one) { return PhotoIn(*one); });
      if (box == former.end()) continue;
      PutInPlaceOf(dynamic_cast<TdtpCropBitmap&>(*made), std::move(*box));
      former.erase(box);
    }
  }
  for (auto& shape : onDays) FPage.ShapeInsert(TDtpExtractor(FPage).GetFrontPosition(true), std::move(shape));
  UpdatePageShapeOrder(ShapesOfLayer(type), GetShapeIndexOfLayer(type));
}

bool TDesignedPage::KeepArrangement(const TDefVeririZadudeConfig& config) const {
  const TShapes photos = ShapesWhere(HoldsPhotoBox);
  if (photos.size() < 2) return false;
  QRectF former;
  QRegion taken;
  for (const TdtpShape* photo : photos) {
    const QRectF place(photo->DocLeft(), photo->DocTop(), photo->DocWidth(), photo->DocHeight());
    // By hand they are put side by side only roughly.
    const QRect inside = place.toRect().adjusted(3, 3, -3, -3);
    if (!IsNamed<TdtpCropBitmap>(*photo, u"IMAGE") || photo->DocAngle() != 0 || taken.intersects(inside) ||
        (FFormerDays && LiesOnDays(*photo, *FFormerDays)))
      return false;
    taken += inside;
    former |= place;
  }
  const TMargins &area = config.MarginsLayout, &inner = config.Margins;
  const double left = (area.Left + inner.Left) / 10.0, top = (area.Top + inner.Top) / 10.0;
  const double across = (FPage.DocWidth() - left - (area.Right + inner.Right) / 10.0) / former.width();
  const double down = (FPage.DocHeight() - top - (area.Bottom + inner.Bottom) / 10.0) / former.height();
  if (std::max(across, down) > 1.25 * std::min(across, down)) return false;
  for (TdtpShape* photo : photos)
    PlaceKeepingCut(*photo, left + (photo->DocLeft() - former.left()) * across,
                    top + (photo->DocTop() - former.top()) * down, photo->DocWidth() * across,
                    photo->DocHeight() * down);
  return true;
}

bool TDesignedPage::StaysOnDays(const TdtpShape& shape, int pageDpi) const {
  const auto layer = FindLayer(FDesign, ltCalendar);
  if (!FFormerDays || !layer) return false;
  const auto [left, top, width, height] = PlaceOfLayer(*layer, pageDpi);
  return LiesOnDays(shape, *FFormerDays) && LiesOnDays(shape, {left, top, left + width, top + height});
}

void TDesignedPage::AdaptDragDropHintShapePosition(const TDefVeririZadudeConfig& config) {
  TdtpShape* hint = TDtpExtractor(FPage).GetShapeByName("DRAGDROPHINT");
  if (!hint) return;
  const auto length = [](int tenths) { return static_cast<float>(tenths) / 10; };
  const TMargins& margins = config.MarginsLayout;
  const float left = length(margins.Left), top = length(margins.Top);
  const float areaWidth = FPage.DocWidth() - length(margins.Right) - left,
              areaHeight = FPage.DocHeight() - length(margins.Bottom) - top;
  float width = hint->DocWidth(), height = hint->DocHeight();
  const auto fit = [](float& side, float& other, float area) {
    constexpr float room = 20;
    if (area >= side || area <= room) return;
    other *= (area - room) / side;
    side = area - room;
  };
  fit(width, height, areaWidth);
  fit(height, width, areaHeight);
  hint->SetDocBounds((areaWidth - width) / 2 + left, (areaHeight - height) / 2 + top, width, height);
}

void TDesignedPage::AdaptPageLayersOrder() {
  for (int index = 0; index < FDesign.GetLayerCount(); ++index)
    if (const TLayerType type = FDesign.GetLayer(index)->GetLayerType();
        FAllowed.Contains(type) && !TLayerTypeHelper::ChangeOnUpdate(type))
      UpdatePageShapeOrder(ShapesOfLayer(type), GetShapeIndexOfLayer(type));
}

void TDesignedPage::AdaptNonDesignShapesOrder() {
  const TDtpExtractor reader(FPage);
  UpdatePageShapeOrder(ShapesWhere(IsKeptInFront), reader.GetFrontPosition(true));
  for (TdtpShape* background : ShapesWhere(IsPageBackground)) {
    std::unique_ptr<TdtpShape> taken = FPage.ShapeExtract(background);
    FPage.ShapeInsert(reader.GetBackgroundPosition(&FDesign), std::move(taken));
  }
}

TDesignedPage::TShapes TDesignedPage::ShapesOfLayer(TLayerType type) const {
  if (TLayerTypeHelper::GetContentType(type) == lctVeririZadude) return ShapesWhere(HoldsOnlyPhotos);
  return ShapesWhere([type](const TdtpShape& shape) { return ShowsLayer(shape, {type}); });
}

/// A layer that has no shape, as that for texts mostly, is passed over: it would stand for the very front.
int TDesignedPage::GetShapeIndexOfLayer(TLayerType type) const {
  int target = TDtpExtractor(FPage).GetBackPosition();
  for (int index = 0; index < FDesign.GetLayerCount(); ++index) {
    const TLayerType below = FDesign.GetLayer(index)->GetLayerType();
    if (below == type) break;
    if (!FAllowed.Contains(below)) continue;
    if (const TShapes shapes = ShapesOfLayer(below); !shapes.empty()) target = shapes.back()->GetIndex() + 1;
  }
  return target;
}

void TDesignedPage::UpdatePageShapeOrder(const TShapes& shapes, int target) {
  const auto rank = [&](const TdtpShape* shape) {
    return std::ranges::count(shapes, shape) > 0 ? 1 : shape->GetIndex() < target ? 0 : 2;
  };
  TShapes wanted = ShapesOf(FPage);
  std::ranges::stable_sort(wanted, {}, rank);
  for (int place = 0; TdtpShape * shape : wanted) FPage.ShapeExchange(place++, shape->GetIndex());
}
