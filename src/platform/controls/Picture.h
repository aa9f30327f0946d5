#pragma once

#include <QImage>
#include <QWidget>

/// Shows a picture from its top left corner, as large as it is and cut off at the edges, or stretched to the
/// control.
class TPicture : public QWidget {
  Q_OBJECT
 public:
  explicit TPicture(QWidget* parent = nullptr);

  /// False, and the picture stays, when the file is missing or damaged.
  bool LoadFile(const QString& file);
  void SetImage(const QImage& image);
  const QImage& Image() const { return FImage; }
  void SetStretch(bool stretch);
  QSize sizeHint() const override { return FImage.deviceIndependentSize().toSize(); }

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  QImage FImage;
  bool FStretch = false;
};
