#pragma once

#include "platform/graphics/Bitmap32.h"

/// Writes on a shape what it lacks, so that the customer finds what would stop the order. `shape` is its
/// place in the image, `dpm` the image's pixels per millimetre; with `fillsShape` there is nothing else to
/// see.
void PaintMissingNote(TBitmap32& image, const QRect& shape, const QString& note, float dpm, bool fillsShape);
