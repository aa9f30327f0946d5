#pragma once

#include "document/shapes/dtpShape.h"

#include <QTimer>
#include <QWidget>

/// Milliseconds before the first hint, before that of a further shape, and until a hint goes.
struct TdtpHintPauses {
  int Pause = 500, ShortPause = 50, HidePause = 2500;
};

/// The hint of the shape below the mouse: after a pause, and sooner on the way from one shape to the next.
class TdtpShapeHint {
 public:
  TdtpShapeHint(QWidget& view, const TdtpHintPauses& pauses);

  void MoveTo(QPoint pos, const TdtpShape* shape);  ///< null: on none
  void Cancel();                                    ///< until the mouse comes to another shape

 private:
  void Show();

  QWidget& FView;
  const TdtpHintPauses& FPauses;
  QTimer FTimer;
  const TdtpShape* FShape = nullptr;  ///< only to tell it from the next one
  bool FIsShown = false;
  QString FText;
  QPoint FPos;
};
