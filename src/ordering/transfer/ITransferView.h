#pragma once

#include "shell/state/IUIServices.h"

/// Where a run tells what it is doing.
class ITransferView {
 public:
  virtual ~ITransferView() = default;

  /// Empties the bar and the two texts below it.
  virtual void SetActionText(const QString& text) = 0;
  virtual void SetSubActionText(const QString& text) = 0;
  virtual void SetRemainingTimeText(const QString& text) = 0;
  /// Setting its position lets the window paint and take a cancel.
  virtual IUIProgress& GetCurrentProgress() = 0;
};
