#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/graphics/ParallelRows.h"

/// Replaces every pixel that is not wholly transparent by what `work` makes of it, on all cores.
template <class TWork>
void ChangeVisiblePixels(TBitmap32& image, const TWork& work) {
  ParallelRows(image.Height(), image.Width(), [&](int first, int end) {
    for (quint32* pixel = image.Line(first); pixel != image.Line(end); ++pixel)
      if (*pixel >> 24 != 0) *pixel = work(TColor32{*pixel}).Value;
  });
}
