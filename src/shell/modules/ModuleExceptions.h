#pragma once

#include "foundation/core/Exceptions.h"

EXCEPTION_CLASS(EControllerException, ESystemException);

/// Raised by a module's presenter to refuse its own showing; the caller goes on as if nothing had happened.
EXCEPTION_CLASS(EAbortShow, ESystemException);

/// Both name the module; without a name the method that raised them.
class EPresenterMissingException : public ESourceException {
 public:
  EPresenterMissingException(const TRaisedIn& raisedIn, const QString& module);
};

class EAlreadyFinalizedException : public ESourceException {
 public:
  EAlreadyFinalizedException(const TRaisedIn& raisedIn, const QString& module);
};
