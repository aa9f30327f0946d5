/*
 * Wraps a QPainter and shortens what it is asked to draw, so that outlines stay within their
 * half-open bounds. The painter's state is saved on construction and restored at the end, so the
 * painter must outlive the canvas.
 */
#include "platform/graphics/Canvas.h"

#include <algorithm>
#include <cmath>

TCanvas::TCanvas(QPainter& painter) : FPainter(painter) {
  FPainter.save();
  FPainter.setRenderHint(QPainter::Antialiasing, false);
}

TCanvas::~TCanvas() { FPainter.restore(); }

void TCanvas::SetPen(TColor color, int width, Qt::PenStyle style) {
  QPen pen(ToQColor(color), width, style, Qt::SquareCap, Qt::MiterJoin);
  if (style == Qt::DotLine) pen.setDashPattern({3, 3});
  FPainter.setPen(pen);
}

void TCanvas::NoPen() { FPainter.setPen(Qt::NoPen); }
void TCanvas::SetBrush(TColor color) { FPainter.setBrush(ToQColor(color)); }
void TCanvas::NoBrush() { FPainter.setBrush(Qt::NoBrush); }

void TCanvas::Line(QPoint from, QPoint to) {
  // A line from (0, 0) to (10, 4) has 10 steps on its longer axis; 9/10 of the way rounds to (9,
  // 4). One of no length draws nothing.
  const QPointF way = to - from;
  const double pixels = std::max(std::abs(way.x()), std::abs(way.y()));
  if (pixels > 0) FPainter.drawLine(from, from + (way * ((pixels - 1) / pixels)).toPoint());
}

void TCanvas::Rectangle(const QRect& rectangle) {
  // An outline makes drawRect cover one pixel more each way; a bare fill does not.
  const int pen = FPainter.pen().style() == Qt::NoPen ? 0 : 1;
  if (rectangle.width() > pen && rectangle.height() > pen)
    FPainter.drawRect(rectangle.x(), rectangle.y(), rectangle.width() - pen, rectangle.height() - pen);
}

void TCanvas::Ellipse(const QRect& rectangle) {
  // The stroke is centred on the curve, so half its width is taken off each side.
  const double pen = FPainter.pen().style() == Qt::NoPen ? 0 : FPainter.pen().widthF();
  FPainter.setRenderHint(QPainter::Antialiasing, true);
  FPainter.drawEllipse(QRectF(rectangle).adjusted(pen / 2, pen / 2, -pen / 2, -pen / 2));
  FPainter.setRenderHint(QPainter::Antialiasing, false);
}

void TCanvas::Fill(const QRect& rectangle, TColor color) { FPainter.fillRect(rectangle, ToQColor(color)); }
