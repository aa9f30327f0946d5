#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/UserErrorCodes.h"

#include <functional>
#include <vector>

/// An exception and all those inside it, one block each, for the details of an error.
QString ExceptionsAsText(const std::exception& error);

/// Turns what presenters catch into errors for the user.
class TDefaultErrorHandler : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDefaultErrorHandler)
 public:
  /// Called where the exception was caught. Always raises: the exception itself if it is meant for the user
  /// already, else an EUserException that keeps it inside.
  [[noreturn]] void Process(const std::exception& error);

 protected:
  virtual int DetermineUserErrorCode(const std::exception&) const { return GetDefaultUserErrorCode(); }
  virtual int GetDefaultUserErrorCode() const { return 1; }
};

/// Each descendant fills its table in its constructor: which exception becomes which error. The first row
/// that fits wins, and a row fits descendants of its class too.
class TSimpleErrorHandler : public TDefaultErrorHandler {
  LOGGED_CLASS(TSimpleErrorHandler)
 protected:
  template <class E>
  void AddTranslation(int userError) {
    FTranslations.push_back(
        {[](const std::exception& error) { return dynamic_cast<const E*>(&error) != nullptr; }, userError});
  }
  int DetermineUserErrorCode(const std::exception& error) const override;

 private:
  struct TErrorTranslation {
    std::function<bool(const std::exception&)> Fits;
    int UserError;
  };
  std::vector<TErrorTranslation> FTranslations;
};

/// Lets a handler made for the moment process an exception.
template <class T>
struct THandler {
  [[noreturn]] static void Process(const std::exception& error) { T().Process(error); }
};
