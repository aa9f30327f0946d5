#include "layout/auto/TemplatePreview.h"

#include "document/graphics/dtpSampler.h"
#include "foundation/core/Exceptions.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

namespace {

int Truncated(double value) { return static_cast<int>(Trunc(value)); }

/// The largest part in the middle of the picture that has the proportions of the box.
QRect CentredCrop(QSize box, const TBitmap32& picture) {
  const double aspect = static_cast<double>(box.width()) / box.height();
  const int width = picture.Width(), height = picture.Height();
  if (aspect * height > width)
    return {0, Truncated((height - width / aspect) / 2), width, std::max(Truncated(width / aspect), 1)};
  return {Truncated((width - height * aspect) / 2), 0, std::max(Truncated(height * aspect), 1), height};
}

void PaintBox(TBitmap32& layer, const QRect& place, double angle, const TBitmap32& picture) {
  const QRect crop = CentredCrop(place.size(), picture);
  if (angle == 0) return StretchBitmap(layer, place, picture, crop, TStretchFilter::Linear, TDrawMode::Merge);
  TBitmap32 upright(place.width(), place.height());
  StretchBitmap(upright, upright.Bounds(), picture, crop, TStretchFilter::Linear);
  TdtpTransform turn;
  turn.Rotate(place.width() / 2.0, place.height() / 2.0, -angle);
  turn.Translate(place.left(), place.top());
  TdtpMapSampler(turn).SampleRect(layer, upright, {0, 0, float(place.width()), float(place.height())});
}

}  // namespace

void TAdditionalLayers::SetBackgroundLayer(TBitmap32 layer) {
  FBackgroundLayer = std::move(layer);
  Changed();
}

void TAdditionalLayers::SetForegroundLayer(TBitmap32 layer) {
  FForegroundLayer = std::move(layer);
  Changed();
}

void TAdditionalLayers::EndUpdate() {
  if (FUpdateCount == 0) return;
  --FUpdateCount;
  if (FPendingChanges) Changed();
}

void TAdditionalLayers::Changed() {
  FPendingChanges = FUpdateCount > 0;
  if (!FPendingChanges && OnChange) OnChange();
}

TTemplatePreview::TTemplatePreview(const TBitmap32& defaultImg, const TAdditionalLayers& layers,
                                   const TImageFilenameResolver* resolver, int pageWidth, int pageHeight,
                                   int width)
    : FDefaultImg(defaultImg), FAdditionalLayers(layers), FImageResolver(resolver) {
  if (defaultImg.IsEmpty())
    Raise(EInvalidParamException("Default image has invalid size", TParamName("DefaultImg")));
  if (pageWidth <= 0 || pageHeight <= 0)
    Raise(EInvalidParamException("Page has invalid size", TParamName("PageWidth")));
  FSizeRatio = static_cast<double>(pageWidth) / width;
  FSize = {width, std::max(width * pageHeight / pageWidth, 1)};
}

void TTemplatePreview::SetBoxInfos(const QList<TLayoutBoxInfo>& boxes) {
  FBoxInfos = boxes;
  FBoxesLayer.reset();
  Invalidate();
}

const TBitmap32& TTemplatePreview::GetThumbnail() {
  if (FThumbnail) return *FThumbnail;
  if (!FBoxesLayer) FBoxesLayer = PaintBoxesLayer();
  const int width = FSize.width(), height = FSize.height();
  TBitmap32 thumbnail(width, height, {0xFFFFFFFF});
  for (const TBitmap32* layer : {&FAdditionalLayers.GetBackgroundLayer(), &std::as_const(*FBoxesLayer),
                                 &FAdditionalLayers.GetForegroundLayer()})
    if (!layer->IsEmpty())
      StretchBitmap(thumbnail, thumbnail.Bounds(), *layer, layer->Bounds(), TStretchFilter::Linear,
                    TDrawMode::Blend);
  for (const QRect& edge : {QRect(0, 0, width, 1), QRect(0, height - 1, width, 1), QRect(0, 0, 1, height),
                            QRect(width - 1, 0, 1, height)})
    FillRectangle(thumbnail, edge, {0xFF000000});
  return FThumbnail.emplace(std::move(thumbnail));
}

TBitmap32 TTemplatePreview::PaintBoxesLayer() const {
  TBitmap32 layer(FSize.width(), FSize.height());
  const auto pixel = [this](int length) { return Truncated(length / FSizeRatio); };
  for (const TLayoutBoxInfo& box : FBoxInfos) {
    const QPoint corner(pixel(box.Bounds.Left), pixel(box.Bounds.Top));
    const QRect place(corner,
                      QSize(pixel(box.Bounds.Right) - corner.x(), pixel(box.Bounds.Bottom) - corner.y()));
    if (place.isEmpty()) continue;
    const auto photo = PhotoOf(box.InputImageId);
    PaintBox(layer, place, box.Angle, photo && !photo->IsEmpty() ? *photo : FDefaultImg);
  }
  return layer;
}

std::shared_ptr<const TBitmap32> TTemplatePreview::PhotoOf(int imageId) const try {
  if (imageId == -1 || !FImageResolver) return nullptr;
  const TImageInfo& info = FImageResolver->GetImageInfo(imageId);
  return info.GetBitmap ? info.GetBitmap() : nullptr;
} catch (const std::exception& error) {
  LogExceptAction("PhotoOf", error, eaRemoved, {}, llInfo);
  return nullptr;
}
