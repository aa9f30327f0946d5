/*
 * Follows an exception down its chain of inner exceptions until one reports a full disk; the
 * chain's end, or an inner one not derived from std::exception, gives false.
 */
#include "foundation/core/DiskFull.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/SafeFile.h"

bool IsDiskFull(const std::exception& error) {
  const auto* fileError = dynamic_cast<const EFileError*>(&error);
  if ((fileError && fileError->IsDiskFull()) || dynamic_cast<const EDiskFullError*>(&error)) return true;
  const std::exception_ptr inner = InnerExceptionOf(error);
  if (!inner) return false;
  try {
    std::rethrow_exception(inner);
  } catch (const std::exception& reason) {
    return IsDiskFull(reason);
  } catch (...) {
    return false;
  }
}
