#include "editors/creative/preview/PreviewPicture.h"

#include "editors/creative/dialogs/EditorDialog.h"

#include <QLabel>
#include <QPainter>
#include <QStyle>

namespace {
constexpr int HalfLabelHeight = 34, ShadowWidth = 8;
}

TPreviewPicture::TPreviewPicture(QWidget* parent)
    : TPanel(parent), lblLeftPage(NewLabel("lblLeftPage")), lblRightPage(NewLabel("lblRightPage")) {
  setObjectName("ienPreview");
  SetSkinSection(*this, "PREVIEWGROUND");
  for (QLabel* label : {lblLeftPage, lblRightPage}) {
    label->setParent(this);
    label->setAlignment(Qt::AlignCenter);
    label->setAttribute(Qt::WA_TransparentForMouseEvents);
  }
}

QRect TPreviewPicture::PictureArea() const {
  return rect().adjusted(48, 20, -48, -HalfLabelHeight - FFreeBelow);
}

QSize TPreviewPicture::Room() const {
  return ((PictureArea().size() + QSize(0, FFreeBelow)) * devicePixelRatioF()).expandedTo({50, 50});
}

QRect TPreviewPicture::PictureRect() const {
  return QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter,
                             FPicture.size().scaled(PictureArea().size(), Qt::KeepAspectRatio),
                             PictureArea());
}

void TPreviewPicture::SetPicture(const QImage& picture, const std::pair<QString, QString>& halves,
                                 int freeBelow) {
  FPicture = picture;
  FFreeBelow = freeBelow;
  FScaled = {};
  lblLeftPage->setText(halves.first);
  lblRightPage->setText(halves.second);
  SetPageCaption();
  update();
}

void TPreviewPicture::SetPageCaption() {
  const QRect page = PictureRect();
  lblLeftPage->setGeometry(page.left(), page.bottom() + 1, page.width() / 2, HalfLabelHeight);
  lblRightPage->setGeometry(lblLeftPage->geometry().translated(page.width() / 2, 0));
}

void TPreviewPicture::resizeEvent(QResizeEvent*) {
  SetPageCaption();
  emit Resized();
}

void TPreviewPicture::paintEvent(QPaintEvent* event) {
  TPanel::paintEvent(event);
  const QRect page = PictureRect();
  if (FPicture.isNull() || page.isEmpty()) return;
  if (const QSize pixels = page.size() * devicePixelRatioF(); FScaled.size() != pixels)
    FScaled = FPicture.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  QPainter painter(this);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QColor(0, 0, 0, 4));
  for (int ring = 1; ring <= ShadowWidth; ++ring)
    painter.drawRoundedRect(page.adjusted(-ring, 2 - ring, ring, 2 + ring), ring, ring);
  painter.drawImage(page, FScaled);
}
