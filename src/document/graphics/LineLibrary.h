#pragma once

#include <QPoint>

/// Whether a point lies less than 5 pixels above or below a line (beside it, when it is steep) and not beyond
/// its ends. For hot spots; shapes measure with LineDistanceSquared.
bool NearLine(QPoint point, QPoint a, QPoint b);
