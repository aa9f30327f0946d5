#pragma once

#include "platform/application/Messages.h"
#include "platform/net/Transfer.h"

/// The progress handler of calls that the customer waits for: windows paint meanwhile, clicks and keys come
/// later.
inline bool PaintWhileWaiting(const TNetProgress&) {
  ProcessMessagesWithoutInput();
  return true;
}
