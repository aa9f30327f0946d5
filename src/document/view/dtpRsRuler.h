#pragma once

#include "document/model/dtpPage.h"
#include "platform/graphics/Canvas.h"

#include <QWidget>

#include <functional>

/// The numbers are those of the settings.
enum TRulerUnit { ruCenti, ruMilli, ruInch, ruPixel, ruNone };
/// The edge of the view at which a ruler stands.
enum TRulerDir { rdTop, rdLeft, rdRight, rdBottom };
/// The mouse's place on a ruler is a line, or a band from the ruler's start.
enum THairLineStyle { hlsLine, hlsRect };
enum TCornerPos { cpLeftTop, cpRightTop, cpLeftBottom, cpRightBottom };

/// What rulers and the piece between them look like.
class TdtpRsBaseRuler : public QWidget {
  Q_OBJECT
 public:
  explicit TdtpRsBaseRuler(QWidget* parent = nullptr);

  TRulerUnit Units() const { return FUnits; }
  virtual void SetUnits(TRulerUnit value) { Set(FUnits, value); }
  bool Flat() const { return FFlat; }
  void SetFlat(bool value) { Set(FFlat, value); }  ///< without the raised edge
  TColor ScaleColor() const { return FScaleColor; }
  void SetScaleColor(TColor value) { Set(FScaleColor, value); }
  TColor TickColor() const { return FTickColor; }
  void SetTickColor(TColor value) { Set(FTickColor, value); }

 protected:
  template <class T>
  void Set(T& setting, T value) {
    if (setting == value) return;
    setting = value;
    update();
  }
  /// The ground with its edge.
  void PaintGround(TCanvas& canvas);
  int Edge() const { return FFlat ? 1 : 2; }
  int TextHeight() const;
  void WriteUpright(QPainter& painter, QPoint leftTop, const QString& text) const;

  TRulerUnit FUnits = ruCenti;
  bool FFlat = false;
  TColor FScaleColor = TextToColor("clWindow").value(), FTickColor = TextToColor("clWindowText").value();
};

/// A graduated strip beside the view. The host places it; the view keeps it in step with the page and takes
/// the guides that a person pulls out of it.
class TdtpRsRuler : public TdtpRsBaseRuler {
  Q_OBJECT
 public:
  explicit TdtpRsRuler(QWidget* parent = nullptr, TRulerDir direction = rdTop);

  TRulerDir Direction() const { return FDirection; }
  void SetDirection(TRulerDir value);
  bool IsHorizontal() const { return FDirection == rdTop || FDirection == rdBottom; }
  /// The ruler's first pixel stands for this many pixels of the scale.
  double Offset() const { return FOffset; }
  void SetOffset(double value) { Set(FOffset, value); }
  double ScreenDpm() const { return FScreenDpm; }
  void SetScreenDpm(double value) { Set(FScreenDpm, value); }
  double Scale() const { return FScale; }
  void SetScale(double value) { Set(FScale, value); }
  bool ShowMinus() const { return FShowMinus; }
  void SetShowMinus(bool value) { Set(FShowMinus, value); }
  double PixPerUnit() const;

  bool HairLine() const { return FHairLine; }
  void SetHairLine(bool value) { Set(FHairLine, value); }
  THairLineStyle HairLineStyle() const { return FHairLineStyle; }
  void SetHairLineStyle(THairLineStyle value) { Set(FHairLineStyle, value); }
  int HairLinePos() const { return FHairLinePos; }
  void SetHairLinePos(int value);  ///< pixels along the ruler; -1 for none

  /// While the left button is down, and when it is let go.
  std::function<void(TRulerMouse, const QMouseEvent&)> OnRulerEvent;

 protected:
  void paintEvent(QPaintEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;

 private:
  QRect ScaleBand() const;
  QRect HairLineRect(int pos) const;
  void PaintLabels(QPainter& painter, int value, double step);
  void PaintTicks(TCanvas& canvas, double step, int longEvery);

  TRulerDir FDirection;
  double FOffset = 0, FScreenDpm = 90 / 25.4, FScale = 1;
  bool FShowMinus = true, FHairLine = false;
  int FHairLinePos = -1;
  THairLineStyle FHairLineStyle = hlsLine;
};

/// The piece in which two rulers meet; shows their unit.
class TdtpRsRulerCorner : public TdtpRsBaseRuler {
  Q_OBJECT
 public:
  explicit TdtpRsRulerCorner(QWidget* parent = nullptr, TCornerPos position = cpLeftTop);

  TCornerPos Position() const { return FPosition; }
  void SetPosition(TCornerPos value) { Set(FPosition, value); }
  void SetUnits(TRulerUnit value) override;
  std::function<void()> OnClick;

 protected:
  void paintEvent(QPaintEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;

 private:
  TCornerPos FPosition;
};
