#pragma once

#include "platform/graphics/Bitmap32.h"

/// Brings a part of the source to the size of a rectangle of the target, which may reach beyond the target:
/// the picture is then cut off, not squeezed. Reductions look at every source pixel, Draft by averaging
/// whole blocks, the others by a widened kernel; Nearest alone picks single pixels. Colours count by their
/// alpha, so what is transparent leaves no fringe. Blend and Merge heed the source's master alpha.
void StretchBitmap(TBitmap32& target, const QRect& targetPart, const TBitmap32& source,
                   const QRect& sourcePart, TStretchFilter filter, TDrawMode mode = TDrawMode::Opaque);

/// The whole bitmap in another size.
TBitmap32 Stretched(const TBitmap32& source, QSize size, TStretchFilter filter);
