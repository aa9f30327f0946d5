#include "operations/shapes/PictureShapes.h"

namespace CreativeEditorTools {

std::unique_ptr<TdtpBitmapShape> NewPicture(int lowResDpi, const TShapePlace& place, float angle,
                                            const QString& file) {
  auto picture = std::make_unique<TdtpBitmapShape>(lowResDpi);
  picture->SetStorage(rsExternal);
  picture->ShowFile(file);
  picture->SetPreserveAspect(false);
  picture->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, angle);
  return picture;
}

std::unique_ptr<TdtpCropBitmap> NewPhotoBox(int lowResDpi, const TShapePlace& place, float angle,
                                            const QString& file) {
  auto box = std::make_unique<TdtpCropBitmap>(lowResDpi);
  box->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, angle);
  box->FixAspectRatio();
  LoadPhoto(*box, file);
  return box;
}

void LoadPhoto(TdtpCropBitmap& box, const QString& file) {
  box.SetFullImageStorage(rsExternal);
  box.SetStorage(rsExternal);
  // The crop comes from the head of the file, also while a project is being made. Nothing is decoded.
  const TdtpCreateTemplate reading(false);
  box.ShowFile(file);
}

void MirrorPhoto(TdtpCropBitmap& box, bool mirrored, bool flipped) {
  const float angle = box.DocAngle();
  box.SetMirrored(mirrored);
  box.SetFlipped(flipped);
  box.DocRotate(angle);
}

}  // namespace CreativeEditorTools
