#pragma once

#include <QElapsedTimer>
#include <QPoint>
#include <QSize>

/// How far a view scrolls because the mouse rests near its edge: slowly at first, then faster. A mouse that
/// only passes through scrolls nothing.
class TdtpHotzone {
 public:
  /// The pixels to scroll now; asked at every move of the mouse, and every 50 ms while it is active.
  QPoint Step(QPoint pos, QSize view, int milliseconds);
  QPoint Step(QPoint pos, QSize view);
  bool IsActive() const { return FIsActive; }

 private:
  QPoint FOldPos;
  bool FIsActive = false;
  int FDuration = 0;  ///< milliseconds at the edge
  QElapsedTimer FLastTick;
};
