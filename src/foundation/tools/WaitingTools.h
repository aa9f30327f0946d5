#pragma once

#include "foundation/core/LoggedObject.h"

/// Lets time pass while the windows stay alive: handlers run inside the call.
class IWaitingTools : public IBaseInterface {
 public:
  /// Waits so many milliseconds, in slices of so many; events are handled after each slice.
  virtual void Wait(int TotalWaitingTime, quint32 InternalSleepingTime) = 0;
};

class TWaitingTools : public TLoggedInterfacedObject, public IWaitingTools {
  LOGGED_CLASS(TWaitingTools)
 public:
  void Wait(int TotalWaitingTime, quint32 InternalSleepingTime) override;
};
