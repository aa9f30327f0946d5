#include "layout/designservice/DesignGeometry.h"

#include "catalogue/model/Articles.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "foundation/tools/UnitConverter.h"
#include "layout/designservice/DesignManagerErrors.h"
#include "platform/text/Numbers.h"

#include <cmath>

namespace {
/// Also false for what is no number. A page with larger lengths could not be read again.
bool IsOfThisWorld(const TDesignLayer& layer) {
  constexpr float MostPixels = 100000;
  for (const float value :
       {layer.GetCenterX(), layer.GetCenterY(), layer.GetWidth(), layer.GetHeight(), layer.GetAngle()})
    if (!(std::abs(value) <= MostPixels)) return false;
  return layer.GetWidth() > 0 && layer.GetHeight() > 0;
}
}  // namespace

TPageInfos GetPageInfos(const TDefDesignArticle& article) {
  TPageInfos infos;
  for (const auto& section : article.GetSections())
    infos.Set(section->GetTypeName(),
              {section->GetTypeName(), section->GetDpi(), section->GetWidth(), section->GetHeight()});
  return infos;
}

TVeririZadudeConfigs GetVeririZadudeConfigs(const TDefDesignArticle& article) {
  TVeririZadudeConfigs configs;
  for (const TPageType type : article.GetVeririZadude()->GetConfigKeys())
    configs.Add(type, article.GetVeririZadude()->GetConfig(type));
  return configs;
}

std::shared_ptr<const TDesignLayer> FindLayer(const TDesign& design, TLayerType type) {
  for (int index = 0; index < design.GetLayerCount(); ++index)
    if (design.GetLayer(index)->GetLayerType() == type) return design.GetLayer(index);
  return nullptr;
}

TShapePlace PlaceOfLayer(const TDesignLayer& layer, int dpi) {
  const auto length = [dpi](float pixels) {
    return static_cast<float>(TUnitConverter().PixelToMm(pixels, dpi));
  };
  const float width = length(layer.GetWidth()), height = length(layer.GetHeight());
  return {length(layer.GetCenterX()) - width / 2, length(layer.GetCenterY()) - height / 2, width, height};
}

std::optional<TShapePlace> PlaceOfText(const TDesign& design, const TDesignServicePageInfo& page) {
  const TLayerTypes allowed = GetAllowedLayers(page.PageType);
  const TLayerType type = allowed.Contains(ltCustomerText) ? ltCustomerText : ltCoverCustomerText;
  const auto layer = allowed.Contains(type) ? FindLayer(design, type) : nullptr;
  return layer ? std::optional(PlaceOfLayer(*layer, page.PageDpi)) : std::nullopt;
}

TDefVeririZadudeConfig AdaptedToLayer(TDefVeririZadudeConfig config, const TDesignServicePageInfo& page,
                                      const TDesignLayer& layer) {
  const auto tenths = [&](double pixels) { return TUnitConverter().PixelToMm(pixels * 10, page.PageDpi); };
  const auto whole = [](double value) { return static_cast<int>(Round(value)); };
  const double x = layer.GetCenterX(), y = layer.GetCenterY();
  const double halfWidth = layer.GetWidth() / 2.0, halfHeight = layer.GetHeight() / 2.0;
  config.MarginsLayout = {whole(tenths(x - halfWidth)), whole(tenths(y - halfHeight)),
                          whole(page.PageWidth - tenths(x + halfWidth)),
                          whole(page.PageHeight - tenths(y + halfHeight))};
  return config;
}

void CheckDesign(const TDesign& design) {
  TLayerTypes pictures;
  for (int index = 0; index < design.GetLayerCount(); ++index) {
    const TDesignLayer& layer = *design.GetLayer(index);
    const TLayerContentType content = TLayerTypeHelper::GetContentType(layer.GetLayerType());
    if (content != lctImage && content != lctVeririZadude) continue;
    if (!IsOfThisWorld(layer))
      Raise(EDesignServiceManagerError(
          Format("Layer %d of design %d has no usable size", {layer.GetId(), design.GetId()})));
    if (content != lctImage) continue;
    if (pictures.Contains(layer.GetLayerType()))
      Raise(EDesignServiceManagerError(
          Format("Design %d has more than one layer %s",
                 {design.GetId(), TLayerTypeHelper::ToString(layer.GetLayerType())})));
    pictures.Add(layer.GetLayerType());
  }
}
