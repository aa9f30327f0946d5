#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

EXCEPTION_CLASS(ECryptingException, ESystemException);

/// Hides addresses, names and keys of the configuration files from a passing glance. It is no encryption:
/// whoever has the program can read them. All deliverables share the same constants.
class ICryptingTools : public IBaseInterface {
 public:
  virtual QString GetEncrypt(const QString& text) const = 0;
  /// Raises ECryptingException for a text that is not made of pairs of hexadecimal digits.
  virtual QString GetDecrypt(const QString& scrambled) const = 0;
};

class TCryptingTools : public TLoggedInterfacedObject, public ICryptingTools {
  LOGGED_CLASS(TCryptingTools)
 public:
  QString GetEncrypt(const QString& text) const override;
  QString GetDecrypt(const QString& scrambled) const override;
};
