#pragma once

#include "platform/graphics/Bitmap32.h"
#include "sampleshop/calendars/Design.h"

#include <QImage>

/// From designs to pixels. Needs a QGuiApplication for its fonts, and may run in any thread.
namespace Calendars {

constexpr double PageDpi = 300;

/// The middle and the size of a layer in pixels of the page. A picture's size is even, so that it can be
/// halved.
QPointF PixelCenter(const TLayer& layer);
QSizeF PixelSize(const TLayer& layer);

/// Upright, and transparent where nothing is drawn.
TBitmap32 RenderLayer(const TLayer& layer, const TMonth& month, double dpi);

enum class TSheet { Cover, Month };
/// The layers put together, with the bleed. Without a photo its area stays as the background has it.
QImage RenderSheet(const TDesign& design, TSheet sheet, const TMonth& month, double dpi,
                   const QImage& photo = {});

}  // namespace Calendars
