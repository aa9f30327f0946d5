#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

/// Wraps what went wrong on the way from the basket's projects to its window.
inline EProcessingException DisplayContentError(const std::exception& error) {
  return EProcessingException(Format("Display Content Error. Exception %s with message %s occured",
                                     {ExceptionClassName(error), ExceptionMessage(error)}));
}

/// The catalogue does not know a product of the basket. The source is its code.
EXCEPTION_CLASS(EProductMissing, ESourceException);
