#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/images/Jpeg.h"

#include <QString>

/// Pictures of any kind; the content decides which, not the name. Never turned by EXIF.
TBitmap32 LoadImageFile(const QString& file, TJpegScale scale = TJpegScale::Full);
TBitmap32 LoadImageBytes(const QByteArray& bytes, TJpegScale scale = TJpegScale::Full);

/// In the form that the extension names: ".png", ".bmp", else JPEG. Written safely; raises EFileError.
void SaveImageFile(const TBitmap32& bitmap, const QString& file, const TJpegOptions& options = {});
