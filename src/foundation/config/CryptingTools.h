#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

EXCEPTION_CLASS(ECryptingException, ESystemException);

/// Hides addresses, names and keys of the configuration files from a passing glance. It is no encryption:
/// whoever has the program can read them. All deliverables share the same constants.
class TCryptingTools : public TLoggedInterfacedObject {
  LOGGED_CLASS(TCryptingTools)
 public:
  QString GetEncrypt(const QString& text) const;
  /// Raises ECryptingException for a text that is not made of pairs of hexadecimal digits.
  QString GetDecrypt(const QString& scrambled) const;
};
