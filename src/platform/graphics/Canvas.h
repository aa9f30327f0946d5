#pragma once

#include "platform/graphics/Color.h"

#include <QPainter>

/// Draws handles, frames, guides and the like by the rules that their places were worked out for: lines are
/// whole pixels and leave out their last one, shapes leave out the right and bottom edge of their rectangle.
/// QPainter alone paints one pixel more.
class TCanvas {
 public:
  explicit TCanvas(QPainter& painter);
  ~TCanvas();
  TCanvas(const TCanvas&) = delete;
  TCanvas& operator=(const TCanvas&) = delete;

  QPainter& Painter() { return FPainter; }

  void SetPen(TColor color, int width = 1, Qt::PenStyle style = Qt::SolidLine);
  void NoPen();
  void SetBrush(TColor color);
  void NoBrush();

  void Line(QPoint from, QPoint to);
  void Rectangle(const QRect& rectangle);
  void Ellipse(const QRect& rectangle);
  /// Without the pen.
  void Fill(const QRect& rectangle, TColor color);

 private:
  QPainter& FPainter;
};
