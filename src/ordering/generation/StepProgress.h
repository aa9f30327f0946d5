#pragma once

#include "ordering/generation/OrderErrors.h"
#include "shell/state/IUIServices.h"

/// How a step tells its progress and notices a cancel: each word to the window may bring one, and raises
/// EAbort then. Only for the thread that runs the step.
class TStepProgress {
 public:
  TStepProgress(IUIProgress& progress, const IAbortable& abortable)
      : FProgress(progress), FAbortable(abortable) {}

  void Tell(int done, int count) {
    if (FProgress.GetMax() != count) FProgress.SetMax(count);
    FPosition = done;
    Breathe();
  }
  /// Lets the window answer, although nothing is finished.
  void Breathe() {
    FProgress.SetPosition(FPosition);
    if (FAbortable.GetAborted()) throw EAbort();
  }

 private:
  IUIProgress& FProgress;
  const IAbortable& FAbortable;
  int FPosition = 0;
};
