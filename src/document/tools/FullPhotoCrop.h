#pragma once

#include "document/photos/dtpCropRect.h"

#include <QString>

class TdtpCropBitmap;

/// A photo box keeps its crop in pixels of the working copy, and is printed from the full photo. Checking a
/// crop and cutting it go by these same rules, so what was accepted can be cut.

/// The full photo that a box is printed from, usually in its project's "Images". One that came only after the
/// project was last opened may lie in that of another project in the same folder. Nothing else on the
/// computer is printed, whatever the page names.
QString PrintedPhotoOf(TdtpCropBitmap& box, const QString& imagesFolder);

/// In the pixels that crop rectangles count; empty for what is no picture. Raises EFileError.
QSize WorkingCopySize(const QString& file);

/// The part of the full photo that a crop of the working copy means, no larger than what the working copy
/// shows.
TCropRect CarriedOver(const TCropRect& crop, QSize working, QSize full);

/// Whether the crop has pixels, and the photo all of them.
bool LiesInside(const TCropRect& crop, QSize photo);
