#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/files/SafeFile.h"

/// Whether a write failed for lack of room, whichever of the two exceptions tells of it.
inline bool IsDiskFull(const std::exception& error) {
  const auto* fileError = dynamic_cast<const EFileError*>(&error);
  return (fileError && fileError->IsDiskFull()) || dynamic_cast<const EDiskFullError*>(&error);
}
