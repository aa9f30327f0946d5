#pragma once

#include <QString>

#include <stdexcept>

/// How a call over the network failed. Callers treat these differently: without a connection one may try
/// again later, a refusal by the server stays one.
enum class TNetFailure {
  NoConnection,  ///< could not be made, broke, or fell silent
  Protocol,      ///< the server answered with an error status or not as the protocol demands
  Other,         ///< a certificate that does not hold, an address that is none, a file that cannot be written
  Cancelled      ///< the caller's own progress handler ended it
};

/// A call that failed. The text holds neither user info nor query of the address, so it may be logged and
/// shown.
class ENetError : public std::runtime_error {
 public:
  ENetError(TNetFailure failure, const QString& message, int status = 0)
      : std::runtime_error(message.toStdString()), FFailure(failure), FStatus(status) {}
  TNetFailure Failure() const { return FFailure; }
  int Status() const { return FStatus; }  ///< of HTTP, or the reply code of a mail host; 0 without an answer

 private:
  TNetFailure FFailure;
  int FStatus;
};

/// The other side was reached, but the two could not agree on a protected line. To whoever does not ask, it
/// is no connection.
class ETlsHandshakeError : public ENetError {
 public:
  explicit ETlsHandshakeError(const QString& message) : ENetError(TNetFailure::NoConnection, message) {}
};
