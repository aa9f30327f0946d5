/*
 * Keeps one image and paints it at its own size or over the whole control. A new image renews the
 * size hint; stretching only repaints.
 */
#include "platform/controls/Picture.h"

#include "platform/controls/FocusFrame.h"
#include "platform/controls/PictureFile.h"

#include <QPainter>

TPicture::TPicture(QWidget* parent) : QWidget(parent) {}

bool TPicture::LoadFile(const QString& file) {
  const QImage image = LoadPicture(file);
  if (!image.isNull()) SetImage(image);
  return !image.isNull();
}

void TPicture::SetImage(const QImage& image) {
  FImage = image;
  updateGeometry();
  update();
}

void TPicture::SetStretch(bool stretch) {
  FStretch = stretch;
  update();
}

void TPicture::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  if (FStretch)
    painter.drawImage(rect(), FImage);
  else
    painter.drawImage(0, 0, FImage);
  // Painted last, or the picture would cover it.
  PaintFocusFrame(painter, *this);
}
