#pragma once

#include "foundation/core/Exceptions.h"

EXCEPTION_CLASS(EControllerException, ESystemException);

/// Raised by a module's presenter to refuse its own showing; the caller goes on as if nothing had happened.
EXCEPTION_CLASS(EAbortShow, ESystemException);

/// A module without presenter or view: the error names the module, or else the method that raised it.
class EPresenterMissingException : public ESourceException {
 public:
  EPresenterMissingException(const TRaisedIn& raisedIn, const QString& module);
};

class EAlreadyFinalizedException : public ESourceException {
 public:
  EAlreadyFinalizedException(const TRaisedIn& raisedIn, const QString& module);
};
