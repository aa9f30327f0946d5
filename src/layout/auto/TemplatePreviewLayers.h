#pragma once

#include "platform/graphics/Bitmap32.h"

class TDesign;
class TdtpPage;

enum TTemplatePreviewLayerType { pltBackground, pltForeground };

/// What lies below and above the photos of a page, for the previews of its layouts.
class TTemplatePreviewLayers {
 public:
  /// Page and design must outlive the layers; the design may be null.
  TTemplatePreviewLayers(TdtpPage& page, const TDesign* design) : FPage(page), FDesign(design) {}

  /// Transparent where the layer has nothing, and LayoutPreviewWidth on its longer side. The page stays as it
  /// is.
  TBitmap32 GetLayerBitmap(TTemplatePreviewLayerType type) const;

 private:
  TdtpPage& FPage;
  const TDesign* FDesign;
};
