#include "layout/auto/TemplatePreviewLayers.h"

#include "catalogue/types/Design.h"
#include "catalogue/types/ImageFilenameResolver.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "platform/text/Numbers.h"

#include <QScopedValueRollback>

#include <set>

namespace {

/// Those of the design's layers that the page takes, on one side of its photos.
std::set<TLayerType> DesignLayersOf(TTemplatePreviewLayerType side, const TdtpPage& page,
                                    const TDesign* design) {
  std::set<TLayerType> layers;
  if (!design) return layers;
  const TLayerTypes allowed = GetAllowedLayers(TPageTypeHelper::ParseFromPageTag(page.Tag()));
  bool isAbove = false;
  for (int i = 0; i < design->GetLayerCount(); ++i) {
    const TLayerType type = design->GetLayer(i)->GetLayerType();
    if (!allowed.Contains(type)) continue;
    if (TLayerTypeHelper::GetContentType(type) == lctVeririZadude)
      isAbove = true;
    else if (isAbove == (side == pltForeground))
      layers.insert(type);
  }
  return layers;
}

bool IsCustomersShapeOf(TTemplatePreviewLayerType side, const TdtpShape& shape) {
  static const QStringList backgrounds = {"BACKGROUND", "BACKGROUNDLEFT", "BACKGROUNDRIGHT"};
  if (side == pltBackground)
    return dynamic_cast<const TdtpCropBitmap*>(&shape) &&
           backgrounds.contains(shape.GetName(), Qt::CaseInsensitive);
  return dynamic_cast<const TdtpPolygonMemo*>(&shape) ||
         (dynamic_cast<const TdtpBitmapShape*>(&shape) && shape.GetName() == "CLIPART");
}

/// Hides the shapes that are not chosen while it lives, also inside groups, and tells nobody. The others are
/// painted where they stand: copies would have to read their pictures anew.
class TOnlyChosenShapes {
 public:
  TOnlyChosenShapes(TdtpPage& page, const std::function<bool(const TdtpShape&)>& isChosen) {
    Hide(page, isChosen);
  }
  ~TOnlyChosenShapes() {
    for (TdtpShape* shape : FHidden) shape->SetIsShown(true);
    for (TdtpShape* group : FGroups) group->CacheFree();
  }

 private:
  /// Whether anything is left to see.
  bool Hide(TdtpShape& parent, const std::function<bool(const TdtpShape&)>& isChosen) {
    bool isAnyShown = false;
    for (int i = 0; i < parent.GetShapeCount(); ++i) {
      TdtpShape* shape = parent.GetShapes(i);
      if (!shape->Visible()) continue;
      const bool isGroup = dynamic_cast<TdtpGroupShape*>(shape) != nullptr;
      if (shape->Tag() == ComponentTag || !(isGroup ? Hide(*shape, isChosen) : isChosen(*shape))) {
        FHidden.emplace_back(shape)->SetIsShown(false);
        continue;
      }
      isAnyShown = true;
      if (isGroup) FGroups.emplace_back(shape)->CacheFree();
    }
    return isAnyShown;
  }

  std::vector<TdtpShape*> FHidden, FGroups;
};

}  // namespace

TBitmap32 TTemplatePreviewLayers::GetLayerBitmap(TTemplatePreviewLayerType type) const {
  FPage.LoadPageAsNeeded();
  const std::set<TLayerType> designLayers = DesignLayersOf(type, FPage, FDesign);
  const TOnlyChosenShapes chosen(FPage, [&](const TdtpShape& shape) {
    return IsCustomersShapeOf(type, shape) ||
           designLayers.contains(TLayerTypeHelper::ParseFromShapeName(shape.GetName()));
  });

  // As a print, like the page's thumbnail: without hints, and what the screen shows is left alone.
  TDeviceContext context;
  context.DeviceType = TDeviceType::dtPrinter;
  context.ActualDpm = context.CacheDpm =
      LayoutPreviewWidth / std::max({FPage.DocWidth(), FPage.DocHeight(), 1.0F});
  context.Quality = TStretchFilter::Linear;
  context.DropCacheAfterRender = true;
  std::optional<QScopedValueRollback<decltype(TdtpDocument::OnPictureMissing)>> quiet;
  if (auto* document = dynamic_cast<TdtpDocument*>(FPage.Document()))
    quiet.emplace(document->OnPictureMissing, nullptr);

  TBitmap32 layer(static_cast<int>(Round(FPage.DocWidth() * context.ActualDpm)),
                  static_cast<int>(Round(FPage.DocHeight() * context.ActualDpm)));
  FPage.PreparePictures(context);
  for (int i = 0; i < FPage.GetShapeCount(); ++i)
    if (TdtpShape& shape = *FPage.GetShapes(i); shape.Visible())
      shape.RenderShape(layer, {0, 0, FPage.DocWidth(), FPage.DocHeight()}, context, TShapeSpace::Parent);
  return layer;
}
