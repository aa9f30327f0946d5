#pragma once

#include "editors/creative/context/EditorController.h"

/// The commands in the tool box of a photo: turning, cropping, zooming its crop, and laying it under the
/// page. Interaction enables them, and tells when one has left the photo too coarse.
class TPhotoCommands : public TEditorController {
 public:
  explicit TPhotoCommands(TEditorContext& context);

 private:
  void Rotate(TdtpCropBitmap& box, bool clockwise);
  void ZoomCrop(TdtpCropBitmap& box, bool showsMore);
  void UseAsBackground(TdtpCropBitmap& box);
};
