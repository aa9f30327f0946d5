#pragma once

#include <QPoint>

/// Whether the mouse points at a line of pixels.
namespace LineLibrary {

/// A flat line is told as y of x, a steep one as x of y; between equal points there is none.
enum class TLineKind { None, Flat, Steep };

struct TLineParameters {
  TLineKind Kind = TLineKind::None;
  double Slope = 0, Offset = 0;
};
TLineParameters CalcLineParameters(QPoint a, QPoint b);

/// Between both ends, and less than 5 pixels above or beside the line.
bool NearLine(QPoint point, QPoint a, QPoint b);

}  // namespace LineLibrary
