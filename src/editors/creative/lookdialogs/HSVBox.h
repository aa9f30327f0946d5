#pragma once

#include <QColor>
#include <QWidget>

/// A field of saturations and values beside a bar of hues. The colour is kept as it was given, so that whole
/// numbers of the other model never change it.
class THSVBox : public QWidget {
  Q_OBJECT
 public:
  THSVBox();

  QColor Color() const { return FColor; }
  int Hue() const { return FHue; }  ///< 0 to 359; a grey keeps the last one
  int Sat() const { return FSat; }  ///< 0 to 100
  int Val() const { return FVal; }
  void SetColor(const QColor& color);
  void SetHsv(int hue, int sat, int val);

 signals:
  void Picked();

 protected:
  void paintEvent(QPaintEvent*) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;

 private:
  QRect Field() const { return rect().adjusted(0, 0, -30, 0); }
  QRect Bar() const { return {width() - 20, 0, 20, height()}; }

  QColor FColor = Qt::black;
  int FHue = 0, FSat = 0, FVal = 0;
  bool FHoldsBar = false;
};
