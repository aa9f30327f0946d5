#include "document/view/dtpHotzone.h"

#include <QPointF>

#include <algorithm>
#include <cmath>

namespace {

constexpr double Depth = 0.07;          // of the view
constexpr double SlowestPass = 30;      // pixels per second
constexpr double FullSpeedAfter = 700;  // milliseconds

/// From 0 to 1 towards the far edge, to -1 towards the near one.
double DepthInZone(int place, int length) {
  const double zone = length * Depth;
  if (place < zone) return place / zone - 1;
  if (length - place < zone) return 1 - (length - place) / zone;
  return 0;
}

}  // namespace

QPoint TdtpHotzone::Step(QPoint pos, QSize view, int milliseconds) {
  const int time = std::clamp(milliseconds, 1, 200);
  const QPointF way = pos - std::exchange(FOldPos, pos);
  if (!FIsActive && std::hypot(way.x(), way.y()) / time * 1000 > SlowestPass) return {};
  const bool isInside = QRect(QPoint(0, 0), view).contains(pos);
  const double across = isInside ? DepthInZone(pos.x(), view.width()) : 0,
               down = isInside ? DepthInZone(pos.y(), view.height()) : 0;
  FDuration = FIsActive ? FDuration + time : 10;
  FIsActive = across != 0 || down != 0;
  const auto pixels = [&](double depth) {
    const double most = FDuration / FullSpeedAfter;
    return static_cast<int>(std::nearbyint(time * std::clamp(depth * std::abs(depth), -most, most) * 2));
  };
  return {pixels(across), pixels(down)};
}

QPoint TdtpHotzone::Step(QPoint pos, QSize view) {
  const int time = FLastTick.isValid() ? static_cast<int>(std::min<qint64>(FLastTick.elapsed(), 200)) : 200;
  FLastTick.start();
  return Step(pos, view, time);
}
