#pragma once

#include "catalogue/types/ImageFilenameResolver.h"
#include "foundation/core/LoggedObject.h"

#include <functional>
#include <optional>

/// The pictures below and above the photos, which all previews of a page share. They are stretched over the
/// preview, so a single pixel serves for a plain colour.
class TAdditionalLayers {
 public:
  /// Empty while there is none.
  const TBitmap32& GetBackgroundLayer() const { return FBackgroundLayer; }
  const TBitmap32& GetForegroundLayer() const { return FForegroundLayer; }
  void SetBackgroundLayer(TBitmap32 layer);
  void SetForegroundLayer(TBitmap32 layer);

  /// Changes between the two are told once, at the end.
  void BeginUpdate() { ++FUpdateCount; }
  void EndUpdate();
  std::function<void()> OnChange;

 private:
  void Changed();

  TBitmap32 FBackgroundLayer, FForegroundLayer;
  int FUpdateCount = 0;
  bool FPendingChanges = false;
};

/// A small picture of a page with one arrangement of boxes. It needs no window, and serves one thread at a
/// time.
class TTemplatePreview : public TLoggedObject {
  LOGGED_CLASS(TTemplatePreview)
 public:
  /// Picture, layers and resolver must outlive it. The default picture stands in empty boxes, and in all
  /// without a resolver. The page's size is in page units. Raises EInvalidParamException for an empty picture
  /// or page.
  TTemplatePreview(const TBitmap32& defaultImg, const TAdditionalLayers& layers,
                   const TImageFilenameResolver* resolver, int pageWidth, int pageHeight,
                   int width = LayoutPreviewWidth);

  const QList<TLayoutBoxInfo>& GetBoxInfos() const { return FBoxInfos; }
  void SetBoxInfos(const QList<TLayoutBoxInfo>& boxes);
  /// Opaque, with a black frame. It is kept until the boxes change or Invalidate
  /// is called.
  const TBitmap32& GetThumbnail();
  /// The layers have changed.
  void Invalidate() { FThumbnail.reset(); }

 private:
  TBitmap32 PaintBoxesLayer() const;
  std::shared_ptr<const TBitmap32> PhotoOf(int imageId) const;

  const TBitmap32& FDefaultImg;
  const TAdditionalLayers& FAdditionalLayers;
  const TImageFilenameResolver* const FImageResolver;
  double FSizeRatio = 1;  ///< page units for each pixel
  QSize FSize;
  QList<TLayoutBoxInfo> FBoxInfos;
  std::optional<TBitmap32> FBoxesLayer, FThumbnail;
};
