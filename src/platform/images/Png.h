#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// With its alpha. Raises EImageError for damaged data.
TBitmap32 LoadPng(const QByteArray& bytes);

/// Speed costs size; the pixels are the same.
enum class TPngCompression { Fast, Small };

/// With alpha, unless every pixel is opaque. The EXIF block is that of TImageFileInfo::Exif.
QByteArray EncodePng(const TBitmap32& bitmap, double dpi = 0,
                     TPngCompression compression = TPngCompression::Small, const QByteArray& exif = {});

/// Whether the file states its resolution (the chunk "pHYs").
bool PngHasResolution(const QByteArray& png);
/// States the resolution without encoding the picture anew.
QByteArray WithPngResolution(const QByteArray& png, double dpi);
