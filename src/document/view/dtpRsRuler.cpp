#include "document/view/dtpRsRuler.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {

struct TUnitText {
  const char *Short, *Long;
};
constexpr TUnitText UnitTexts[] = {
    {"cm", "centimeter"}, {"mm", "millimeter"}, {"in", "inch"}, {"px", "pixel"}, {"", ""}};

/// Ticks stand where halves are rounded up.
int RoundCorrect(double x) { return static_cast<int>(x) + (x - std::trunc(x) >= 0.5 ? 1 : 0); }

/// What lies between two labels.
struct TDivision {
  int Value = 1;  ///< units from one label to the next
  int Ticks = 10;
  int LongEvery = 5;
};

TDivision DivisionOf(TRulerUnit unit, double pixelsPerUnit) {
  constexpr double roomForLabel = 40;
  TDivision division;
  double rest = roomForLabel / pixelsPerUnit;
  if (unit == ruInch) {
    if (rest < 0.12) return {1, 64, 4};
    if (rest < 0.21) return {1, 32, 4};
    if (rest < 0.49) return {1, 16, 4};
    if (rest < 0.7) return {1, 8, 2};
    if (rest < 1) return {1, 4, 2};
  }
  while (rest > 10) {
    division.Value *= 10;
    rest /= 10;
  }
  if (unit == ruInch) return {division.Value, 2, 1};
  if (rest < 1.2) return division;
  if (rest < 2.5) return {division.Value * 2, 10, 5};
  if (rest < 6) return {division.Value * 5, 10, 2};
  return {division.Value * 10, 10, 5};
}

/// A rectangle by its edges; right and bottom lie outside.
QRect Between(int left, int top, int right, int bottom) { return {left, top, right - left, bottom - top}; }

}  // namespace

// Both. -----------------------------------------------------------------------------------------------------

TdtpRsBaseRuler::TdtpRsBaseRuler(QWidget* parent) : QWidget(parent) {}

int TdtpRsBaseRuler::TextHeight() const { return fontMetrics().height(); }

void TdtpRsBaseRuler::PaintGround(TCanvas& canvas) {
  canvas.Painter().fillRect(rect(), palette().window());
  if (FFlat) return;
  const int right = width(), bottom = height();
  canvas.Painter().setPen(palette().light().color());
  canvas.Painter().drawLine(0, 0, right - 1, 0);
  canvas.Painter().drawLine(0, 0, 0, bottom - 1);
  canvas.Painter().setPen(palette().dark().color());
  canvas.Painter().drawLine(right - 1, 0, right - 1, bottom - 1);
  canvas.Painter().drawLine(0, bottom - 1, right - 1, bottom - 1);
}

void TdtpRsBaseRuler::WriteUpright(QPainter& painter, QPoint leftTop, const QString& text) const {
  painter.setPen(palette().windowText().color());
  painter.drawText(leftTop + QPoint(0, fontMetrics().ascent()), text);
}

// Ruler. ----------------------------------------------------------------------------------------------------

TdtpRsRuler::TdtpRsRuler(QWidget* parent, TRulerDir direction) : TdtpRsBaseRuler(parent) {
  resize(200, 33);
  FDirection = rdTop;
  SetDirection(direction);
}

void TdtpRsRuler::SetDirection(TRulerDir value) {
  const bool wasHorizontal = IsHorizontal();
  Set(FDirection, value);
  if (wasHorizontal != IsHorizontal()) resize(height(), width());
}

double TdtpRsRuler::PixPerUnit() const {
  switch (FUnits) {
    case ruCenti:
      return FScreenDpm * 10 * FScale;
    case ruMilli:
      return FScreenDpm * FScale;
    case ruInch:
      return FScreenDpm * 25.4 * FScale;
    default:
      return FScale;
  }
}

QRect TdtpRsRuler::ScaleBand() const {
  const int text = TextHeight(), edge = Edge();
  switch (FDirection) {
    case rdTop:
      return Between(edge, height() - text - 7, width() - edge, height() - 8);
    case rdBottom:
      return Between(edge, 8, width() - edge, text + 7);
    case rdLeft:
      return Between(width() - text - 6, edge, width() - 8, height() - edge);
    default:
      return Between(8, edge, text + 6, height() - edge);
  }
}

void TdtpRsRuler::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  TCanvas canvas(painter);
  PaintGround(canvas);
  canvas.Fill(ScaleBand(), FScaleColor);
  const double unit = PixPerUnit();
  if (unit > 0) {
    const TDivision division = DivisionOf(FUnits, unit);
    PaintLabels(painter, division.Value, unit * division.Value);
    PaintTicks(canvas, unit * division.Value / division.Ticks, division.LongEvery);
  }
  if (!FHairLine || FHairLinePos < 0) return;
  painter.setCompositionMode(QPainter::CompositionMode_Difference);
  painter.fillRect(HairLineRect(FHairLinePos), Qt::white);
}

/// On upright rulers the labels are turned, and read from below on the left one. A label has room or is left
/// out: cut off by the corner, "-100" would read as "100".
void TdtpRsRuler::PaintLabels(QPainter& painter, int value, double step) {
  constexpr int gap = 4;  // to the unit in the corner
  const int length = IsHorizontal() ? width() : height(), text = TextHeight();
  for (int k = static_cast<int>(std::floor(FOffset / step)); k <= std::ceil((length + FOffset) / step); ++k) {
    const int place = RoundCorrect(step * k - FOffset);
    const QString label = QString::number(FShowMinus ? value * k : std::abs(value * k));
    const int half = fontMetrics().horizontalAdvance(label) / 2;
    if (place - half < gap || place + half > length) continue;
    painter.save();
    if (FDirection == rdTop) painter.translate(place - half, height() - text - 8);
    if (FDirection == rdBottom) painter.translate(place - half, 8);
    if (FDirection == rdLeft) painter.translate(width() - text - 7, place + half);
    if (FDirection == rdRight) painter.translate(text + 7, place - half);
    if (!IsHorizontal()) painter.rotate(FDirection == rdLeft ? -90 : 90);
    WriteUpright(painter, {0, 0}, label);
    painter.restore();
  }
}

void TdtpRsRuler::PaintTicks(TCanvas& canvas, double step, int longEvery) {
  const int length = IsHorizontal() ? width() : height();
  canvas.SetPen(FTickColor);
  for (int k = static_cast<int>(std::floor(FOffset / step)); k <= std::ceil((length + FOffset) / step); ++k) {
    const int place = RoundCorrect(step * k - FOffset), size = k % longEvery == 0 ? 7 : 5;
    if (FDirection == rdTop) canvas.Line({place, height() - 1}, {place, height() - 1 - size});
    if (FDirection == rdBottom) canvas.Line({place, 0}, {place, size});
    if (FDirection == rdLeft) canvas.Line({width() - 1, place}, {width() - 1 - size, place});
    if (FDirection == rdRight) canvas.Line({0, place}, {size, place});
  }
}

QRect TdtpRsRuler::HairLineRect(int pos) const {
  const QRect band = ScaleBand();
  const int start = FHairLineStyle == hlsLine ? pos - 1 : 1;
  return IsHorizontal() ? QRect(start, band.top(), pos - start, band.height())
                        : QRect(band.left(), start, band.width(), pos - start);
}

void TdtpRsRuler::SetHairLinePos(int value) {
  if (FHairLinePos == value) return;
  if (FHairLine) update(HairLineRect(FHairLinePos) | HairLineRect(value));
  FHairLinePos = value;
}

void TdtpRsRuler::mousePressEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton && OnRulerEvent) OnRulerEvent(TRulerMouse::Down, *event);
}

void TdtpRsRuler::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons().testFlag(Qt::LeftButton) && OnRulerEvent) OnRulerEvent(TRulerMouse::Move, *event);
}

void TdtpRsRuler::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton && OnRulerEvent) OnRulerEvent(TRulerMouse::Up, *event);
}

// Corner. ---------------------------------------------------------------------------------------------------

TdtpRsRulerCorner::TdtpRsRulerCorner(QWidget* parent, TCornerPos position)
    : TdtpRsBaseRuler(parent), FPosition(position) {
  resize(24, 24);
}

void TdtpRsRulerCorner::SetUnits(TRulerUnit value) {
  if (FUnits == value) return;
  TdtpRsBaseRuler::SetUnits(value);
  setToolTip(UnitTexts[value].Long);
}

void TdtpRsRulerCorner::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  TCanvas canvas(painter);
  PaintGround(canvas);
  const QString unit = UnitTexts[FUnits].Short;
  const int text = TextHeight(), reach = text + 6, right = width(), bottom = height(), edge = Edge();
  const int unitWidth = fontMetrics().horizontalAdvance(unit);
  const int fromLeft = (reach - unitWidth) / 2 + 2,
            fromRight = std::min(right - reach + 1 + (text - unitWidth + 4) / 2, right - edge - unitWidth);
  const auto show = [&](const QRect& across, const QRect& down, QPoint place) {
    canvas.Fill(across, FScaleColor);
    canvas.Fill(down, FScaleColor);
    WriteUpright(painter, place, unit);
  };
  switch (FPosition) {
    case cpLeftTop:
      return show(Between(right - reach, bottom - reach - 1, right - edge, bottom - 8),
                  Between(right - reach, bottom - reach, right - 8, bottom - edge),
                  {fromRight, bottom - reach - 1});
    case cpRightTop:
      return show(Between(edge, bottom - reach - 1, reach, bottom - 8),
                  Between(8, bottom - reach, reach, bottom - edge), {fromLeft, bottom - reach});
    case cpLeftBottom:
      return show(Between(right - reach, 8, right - edge, text + 7),
                  Between(right - reach, edge, right - 8, reach), {fromRight, 8});
    case cpRightBottom:
      return show(Between(edge, 8, reach, text + 7), Between(8, edge, reach, reach), {fromLeft, 8});
  }
}

void TdtpRsRulerCorner::mousePressEvent(QMouseEvent* event) {
  event->accept();
}  // so that the release comes here

void TdtpRsRulerCorner::mouseReleaseEvent(QMouseEvent* event) {
  if (OnClick && event->button() == Qt::LeftButton && rect().contains(event->position().toPoint())) OnClick();
}
