#pragma once

#include "shell/state/IUIServices.h"

#include <limits>

/// A progress without a window, whose user gives up at a position.
struct TSilentProgress : IUIModalProgress {
  int GetMax() const override { return Max; }
  int GetPosition() const override { return Position; }
  void SetMax(int value) override { Max = value; }
  void SetPosition(int value) override { Position = value; }
  bool GetAborted() const override { return Position >= AbortAt; }
  QString GetHint() const override { return Hint; }
  void SetHint(const QString& value) override { Hint = value; }
  void Close(TConfirmationType) override {}

  int Max = 100, Position = 0, AbortAt = std::numeric_limits<int>::max();
  QString Hint;
};
