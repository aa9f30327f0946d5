/*
 * Paints a picture and a caption over it, both placed from one corner, and chooses between the two
 * pictures anew at each painting. The setters store their values and ask for a repaint; new
 * pictures also change the size hint.
 */
#include "platform/controls/ImageButton.h"

#include "platform/controls/FocusFrame.h"

#include <QPainter>

#include <algorithm>

TImageButton::TImageButton(QWidget* parent) : QAbstractButton(parent) {
  setCursor(Qt::PointingHandCursor);
  // Entering and leaving then cause a repaint, without which the picture would not change under
  // the mouse.
  setAttribute(Qt::WA_Hover);
}

void TImageButton::SetImages(const QImage& normal, const QImage& hover) {
  FNormal = normal;
  FHover = hover;
  updateGeometry();
  update();
}

void TImageButton::SetCaptionOffsets(int horizontal, int vertical) {
  FHorizontalOffset = horizontal;
  FVerticalOffset = vertical;
  update();
}

QSize TImageButton::sizeHint() const {
  return FNormal.deviceIndependentSize().toSize().expandedTo(fontMetrics().size(Qt::TextSingleLine, text()));
}

void TImageButton::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  const bool hovered = isEnabled() && underMouse() && !FHover.isNull();
  const QImage& image = hovered ? FHover : FNormal;
  const QSize size = image.deviceIndependentSize().toSize();
  // With a caption the picture counts 4 pixels higher than it is.
  const int counted_height = size.height() + (text().isEmpty() ? 0 : 4);
  // In a button 100 wide a picture of 60 begins at 20. Where the picture is the wider one it
  // begins at 0 and loses its right side.
  const int left = std::max(0, (width() - size.width()) / 2);
  const int top = std::max(0, (height() - counted_height) / 2);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  if (!isEnabled()) painter.setOpacity(0.4);
  painter.drawImage(left, top, image);
  if (!text().isEmpty()) {
    const QSize caption = fontMetrics().size(Qt::TextSingleLine, text());
    // For that picture at 20, an offset of 10 and a caption 30 wide, the text begins at 20 + (60 -
    // 10 - 30) / 2 = 30, which is 5 left of the middle.
    const QPoint corner(left + (size.width() - FHorizontalOffset - caption.width()) / 2,
                        top + (counted_height - FVerticalOffset - caption.height()) / 2);
    painter.setPen(palette().color(foregroundRole()));
    painter.drawText(QRect(corner, caption), Qt::AlignCenter | Qt::TextSingleLine, text());
  }
  PaintFocusFrame(painter, *this);
}
