#pragma once

#include "foundation/core/Types.h"

/// What services without a window may ask of the window system.
class IPlatformTools : public IBaseInterface {
 public:
  /// Lets the program react to all events that are waiting; handlers run inside the call.
  virtual void ProcessMessages() = 0;
};

class TVclTools : public IPlatformTools {
 public:
  void ProcessMessages() override;
};
