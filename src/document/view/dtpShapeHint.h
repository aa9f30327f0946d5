#pragma once

#include "document/shapes/dtpShape.h"

#include <QTimer>
#include <QWidget>

/// The hint of the shape below the mouse: after a pause, and sooner on the way from one shape to the next.
class TdtpShapeHint {
 public:
  explicit TdtpShapeHint(QWidget& view);

  void MoveTo(QPoint pos, const TdtpShape* shape);  ///< null: on none
  void Cancel();                                    ///< until the mouse comes to another shape

 private:
  void Show();

  QWidget& FView;
  QTimer FTimer;
  const TdtpShape* FShape = nullptr;  ///< only to tell it from the next one
  bool FIsShown = false;
  QString FText;
  QPoint FPos;
};
