#pragma once

#include "document/effects/dtpMaskEffects.h"

#include <QWidget>

/// The photo, as large as there is room, with the frame that the customer moves and resizes over it. Places
/// and sizes are pixels of the photo as it is shown, mirrored or not.
class TCropView : public QWidget {
  Q_OBJECT
 public:
  explicit TCropView(QWidget* parent = nullptr);

  void SetPhotoSize(QSizeF size);
  /// The size in which the picture is shown, in pixels of the screen.
  QSize PictureSize() const;
  void SetPicture(const TBitmap32& picture);

  QRectF Frame() const { return FFrame; }
  void SetFrame(const QRectF& frame);
  void SetLeastFrame(QSizeF size) { FLeast = size; }
  /// Parts of the frame that the box will not show; null without any.
  void SetMask(TdtpMaskEffect* mask);
  /// Stands in the middle of the frame.
  void SetSign(QWidget* sign);

 signals:
  void FrameChanged();
  /// The picture is needed in another size.
  void PictureSizeChanged();

 protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;

 private:
  /// Which sides follow the mouse; all of them move the frame.
  Qt::Edges EdgesAt(QPointF place) const;
  QRectF PhotoRect() const;  ///< on the control
  double Scale() const { return PhotoRect().width() / FPhotoSize.width(); }
  QRectF FrameOnControl() const;
  const QImage& MaskImage(QSize size);

  QSizeF FPhotoSize{1, 1}, FLeast;
  QImage FPicture;  ///< on white
  QRectF FFrame;
  TdtpMaskEffect* FMask = nullptr;
  QImage FMaskImage;
  QWidget* FSign = nullptr;

  Qt::Edges FPulled;
  QPointF FPulledFrom;
  QRectF FFrameBefore;
};
