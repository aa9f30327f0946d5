#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

/// What a call of the design service raises, beside ENetworkConnectionFailed.
EXCEPTION_CLASS(EDesignServiceError, ESystemException);
EXCEPTION_CLASS(ENotAcceptable, EDesignServiceError);       ///< status 406
EXCEPTION_CLASS(ETooManyRequests, EDesignServiceError);     ///< 429
EXCEPTION_CLASS(EServerError, EDesignServiceError);         ///< 500
EXCEPTION_CLASS(EServiceUnavailable, EDesignServiceError);  ///< 503

/// The bytes of a picture are not those that the service has announced.
class EInvalidChecksum : public EDesignServiceError {
 public:
  EInvalidChecksum(const QString& message, const QString& expected, const QString& actual)
      : EDesignServiceError(Format("%s. Expected: \"%s\" | Actual: \"%s\"", {message, expected, actual})),
        FExpectedChecksum(expected),
        FActualChecksum(actual) {}
  const QString& ExpectedChecksum() const { return FExpectedChecksum; }
  const QString& ActualChecksum() const { return FActualChecksum; }

 private:
  QString FExpectedChecksum, FActualChecksum;
};

/// The service itself says that it cannot work now.
inline bool IsServiceDown(const std::exception& error) {
  return dynamic_cast<const EServerError*>(&error) || dynamic_cast<const EServiceUnavailable*>(&error);
}

inline bool IsConnectionFailure(const std::exception& error) {
  return dynamic_cast<const ENetworkConnectionFailed*>(&error);
}
