/*
 * Judges a failure by its type, and one of no listed type by the failure that it wraps, going
 * inwards until a type fits or nothing more is inside.
 */
#include "projects/files/PassingFailure.h"

#include "document/storage/dtpResource.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/SafeFile.h"
#include "projects/readers/ProjectsReaderRegistry.h"

#include <new>
#include <system_error>

bool IsPassingFailure(const std::exception& error) {
  if (dynamic_cast<const EFileError*>(&error) || dynamic_cast<const std::system_error*>(&error) ||
      dynamic_cast<const std::bad_alloc*>(&error) || dynamic_cast<const std::logic_error*>(&error) ||
      dynamic_cast<const EInitializationMissing*>(&error) || dynamic_cast<const EStorageIsNewer*>(&error) ||
      dynamic_cast<const EOtherProjectVersion*>(&error))
    return true;
  const std::exception_ptr inner = InnerExceptionOf(error);
  if (!inner) return false;
  try {
    // An exception_ptr does not show its type, so the inner failure is thrown and caught here to
    // be judged like the outer one.
    std::rethrow_exception(inner);
  } catch (const std::exception& reason) {
    return IsPassingFailure(reason);
  }
}
