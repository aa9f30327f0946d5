#pragma once

#include "platform/graphics/Bitmap32.h"

#include <functional>

/// Brings a part of the source to the size of a rectangle of the target, which may reach beyond the target:
/// the picture is then cut off, not squeezed. Reductions look at every source pixel, Draft by averaging
/// whole blocks, the others by a widened kernel; Nearest alone picks single pixels. Colours count by their
/// alpha, so what is transparent leaves no fringe. Blend and Merge heed the source's master alpha.
void StretchBitmap(TBitmap32& target, const QRect& targetPart, const TBitmap32& source,
                   const QRect& sourcePart, TStretchFilter filter, TDrawMode mode = TDrawMode::Opaque);

/// The whole bitmap in another size.
TBitmap32 Stretched(const TBitmap32& source, QSize size, TStretchFilter filter);

/// Gives the rows of an opaque picture from top to bottom; each stays valid until the next call.
using TRowReader = std::function<const quint32*()>;

/// Stretches a picture that is still being read, and never held whole. Nearest and Draft cannot do it:
/// they count as Linear.
TBitmap32 StretchedWhileRead(const TRowReader& nextRow, QSize sourceSize, QSize size, TStretchFilter filter);
