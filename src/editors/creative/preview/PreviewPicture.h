#pragma once

#include "platform/controls/Panel.h"

#include <QImage>

class QLabel;

/// The page of the preview: as large as fits, on a soft shadow, with the names of its halves below it.
class TPreviewPicture : public TPanel {
  Q_OBJECT
 public:
  explicit TPreviewPicture(QWidget* parent = nullptr);

  /// In pixels of the screen: what a picture should have to be sharp.
  QSize Room() const;
  const QImage& Picture() const { return FPicture; }
  /// So many pixels below the page stay free for what would hide it.
  void SetPicture(const QImage& picture, const std::pair<QString, QString>& halves, int freeBelow);

  QLabel *lblLeftPage, *lblRightPage;

 signals:
  void Resized();

 protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;

 private:
  QRect PictureArea() const;
  QRect PictureRect() const;
  void SetPageCaption();

  QImage FPicture, FScaled;
  int FFreeBelow = 0;
};
