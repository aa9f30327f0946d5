#pragma once

#include "platform/application/Messages.h"
#include "platform/net/Transfer.h"

/// The progress handler of calls that the customer waits for: windows paint meanwhile, clicks and keys are
/// forgotten.
inline bool PaintWhileWaiting(const TNetProgress&) {
  ProcessMessagesWithoutInput();
  ForgetInput();
  return true;
}
