/*
 * Turns the layers of a design into pixels, either one at a time or put together as a sheet. Both
 * ways set up the painter so that a layer's function can draw in millimetres of the page, whatever
 * the resolution. RenderLayer ignores the layer's angle and returns straight alpha; RenderSheet
 * applies the angle and paints the layers over each other in the order of the list.
 */
#include "sampleshop/calendars/Rendering.h"

#include <QPainter>

#include <cmath>

namespace Calendars {
namespace {

double PixelsPerMm(double dpi) { return dpi / 25.4; }

// Fills the area and cuts off what is too much, equally on both sides: a square photo for 300 by
// 200 pixels becomes 300 by 300 and loses about 50 rows above and below. It drops the painter's
// transform, so nothing in millimetres may be drawn after it.
void DrawFilling(QPainter& painter, const QRectF& area, const QImage& photo) {
  const QRect target = painter.transform().mapRect(area).toRect();
  const QImage scaled = photo.scaled(target.size(), Qt::KeepAspectRatioByExpanding, Qt::SmoothTransformation);
  QRect part({}, target.size());
  part.moveCenter(scaled.rect().center());
  painter.resetTransform();
  painter.drawImage(target.topLeft(), scaled, part);
}

}  // namespace

QPointF PixelCenter(const TLayer& layer) { return layer.Area.center() * PixelsPerMm(PageDpi); }

QSizeF PixelSize(const TLayer& layer) {
  const QSizeF size = layer.Area.size() * PixelsPerMm(PageDpi);
  // Rounds up to even numbers: 101.2 becomes 102. Layers without a drawing keep their exact size.
  return layer.Draw ? QSizeF(std::ceil(size.width() / 2) * 2, std::ceil(size.height() / 2) * 2) : size;
}

// The layer must have a Draw function.
TBitmap32 RenderLayer(const TLayer& layer, const TMonth& month, double dpi) {
  const QSize size = (PixelSize(layer) * dpi / PageDpi).toSize();
  TBitmap32 bitmap(size.width(), size.height());
  // Drawn in place: a copy of a large background takes longer than drawing it.
  QImage picture(reinterpret_cast<uchar*>(bitmap.Line(0)), size.width(), size.height(),
                 QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  // Middle on middle, so that what rounding added to the size is shared by both sides.
  painter.translate(picture.width() / 2.0, picture.height() / 2.0);
  painter.scale(PixelsPerMm(dpi), PixelsPerMm(dpi));
  painter.translate(-layer.Area.center());
  layer.Draw(painter, month);
  // Painting must be finished before the pixels are changed directly.
  painter.end();
  // Half transparent white is 0x80808080 as painted and 0x80ffffff afterwards. Empty and opaque
  // pixels are alike in both forms and are skipped.
  for (quint32& pixel : bitmap.Pixels())
    if (pixel != 0 && qAlpha(pixel) != 255) pixel = qUnpremultiply(pixel);
  return bitmap;
}

QImage RenderSheet(const TDesign& design, TSheet sheet, const TMonth& month, double dpi,
                   const QImage& photo) {
  QImage picture((PageOf(design.Format).size() * PixelsPerMm(dpi)).toSize(), QImage::Format_RGB32);
  picture.fill(Qt::white);
  for (const TLayer& layer : design.Layers) {
    if (layer.IsOnCover() != (sheet == TSheet::Cover)) continue;
    // A new painter for each layer, since DrawFilling and the layer's function may leave theirs
    // changed.
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(PixelsPerMm(dpi), PixelsPerMm(dpi));
    painter.translate(layer.Area.center());
    // The painter turns with the clock, so a positive angle turns the layer against it, around the
    // middle of its area.
    painter.rotate(-layer.Angle);
    painter.translate(-layer.Area.center());
    if (layer.Draw) layer.Draw(painter, month);
    if ((layer.Kind == Photos || layer.Kind == CoverPhotos) && !photo.isNull())
      DrawFilling(painter, layer.Area, photo);
  }
  return picture;
}

}  // namespace Calendars
