#pragma once

#include <QColor>
#include <QPainter>
#include <QRandomGenerator>

/// Small things that adorn a sheet. Each stands on the origin and grows to the right, or lies around it; a
/// TPlacement says where that is.
namespace Calendars {

/// Moves and turns the painter for as long as it lives. Angles are degrees with the clock.
class TPlacement {
 public:
  TPlacement(QPainter& painter, QPointF origin, double angle = 0, double scaleX = 1, double scaleY = 1);
  ~TPlacement() { FPainter.restore(); }
  TPlacement(const TPlacement&) = delete;

 private:
  QPainter& FPainter;
};

/// Gives the same numbers for the same seed, so that a sheet is drawn alike each time.
class TChance {
 public:
  explicit TChance(quint32 seed) : FNumbers(seed) {}
  double Between(double low, double high) { return low + FNumbers.generateDouble() * (high - low); }
  QPointF In(const QRectF& area);
  /// Up to that many points that keep the distance from each other and from the areas that are to stay clear.
  QList<QPointF> Scatter(const QRectF& area, int count, double distance, const QList<QRectF>& clear);

 private:
  QRandomGenerator FNumbers;
};

QRectF Grown(const QRectF& area, double by);
QColor Faded(QColor color, double opacity);
/// Covers the page, and the little that its pixels reach beyond it.
void FillPage(QPainter& painter, const QRectF& page, const QColor& color);
/// A white card below the photos, which throws a soft shadow.
void DrawMount(QPainter& painter, const QRectF& card, const QColor& shadow);

void DrawDot(QPainter& painter, QPointF middle, double radius, const QColor& color);
void DrawLeaf(QPainter& painter, double length, double width, const QColor& color);
void DrawMapleLeaf(QPainter& painter, double length, const QColor& color);
/// A bent stem with leaves on both sides, which take the colours in turn.
void DrawSprig(QPainter& painter, double length, double bend, int leaves, const QList<QColor>& colors);
void DrawFirTwig(QPainter& painter, double length, const QColor& color);
void DrawBerries(QPainter& painter, double length, const QColor& color);
void DrawBlossom(QPainter& painter, double radius, const QColor& petal, const QColor& heart);
/// With many narrow petals: a daisy, or a sunflower.
void DrawRayFlower(QPainter& painter, double radius, const QColor& petal, const QColor& heart,
                   double heartShare);
void DrawSnowflake(QPainter& painter, double radius, const QColor& color);
void DrawSparkle(QPainter& painter, double radius, const QColor& color);
void DrawCrescent(QPainter& painter, double radius, const QColor& color);

}  // namespace Calendars
