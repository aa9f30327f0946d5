#pragma once

#include <QAbstractButton>
#include <QImage>

/// A button that is a picture, with another one under the mouse and the caption over it.
class TImageButton : public QAbstractButton {
  Q_OBJECT
 public:
  explicit TImageButton(QWidget* parent = nullptr);

  void SetImages(const QImage& normal, const QImage& hover);
  void SetNormalImage(const QImage& image) { SetImages(image, FHover); }
  void SetHoverImage(const QImage& image) { SetImages(FNormal, image); }
  /// Moves the caption from the middle of the picture: to the left and up by half of each.
  void SetCaptionOffsets(int horizontal, int vertical);
  QSize sizeHint() const override;

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  QImage FNormal, FHover;
  int FHorizontalOffset = 0, FVerticalOffset = 0;
};
