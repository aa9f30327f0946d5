#pragma once

#include "document/photos/dtpCropBitmap.h"

/// How templates, backgrounds and furniture make their picture shapes. Loading a file changes size and crop,
/// so the order of the steps matters. Of a file that does not exist the shape keeps the name.
namespace CreativeEditorTools {

/// Stretched over the place.
std::unique_ptr<TdtpBitmapShape> NewPicture(int lowResDpi, const TShapePlace& place, float angle,
                                            const QString& file);
/// Shows the largest part in the photo's middle that has the proportions of the place.
std::unique_ptr<TdtpCropBitmap> NewPhotoBox(int lowResDpi, const TShapePlace& place, float angle,
                                            const QString& file);
void LoadPhoto(TdtpCropBitmap& box, const QString& file);
/// For a photo that comes into the box. Mirroring a shape turns it the other way round, but here the box
/// stays as it is.
void MirrorPhoto(TdtpCropBitmap& box, bool mirrored, bool flipped);

}  // namespace CreativeEditorTools
