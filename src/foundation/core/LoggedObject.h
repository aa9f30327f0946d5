#pragma once

#include "foundation/core/ILogger.h"
#include "foundation/core/TypeName.h"

/// What a method did with an exception that it caught.
enum TExceptionAction { eaRemoved, eaReRaised, eaWrapped, eaThrown };

/// Base of nearly all own classes: gives them the program-wide logger and the texts of their log lines.
///
/// Every class that derives from it, at whatever depth, begins with LOGGED_CLASS(its name).
class TLoggedObject {
 public:
  virtual ~TLoggedObject() = default;
  virtual QString ClassName() const = 0;

 protected:
  virtual std::shared_ptr<ILogger> GetLogger() const { return TDefaultLogger::GetInstance(); }
  /// "Called Load", and the message behind it.
  void LogCall(const QString& method, const QString& message = {}, TLogLevel level = llDebug) const;
  /// For a caught exception that is kept from going on (eaRemoved), goes on (eaReRaised) or is replaced by an
  /// own one (eaWrapped). Without a level the first is a warning, and the others, which somebody else will
  /// log, are an info.
  void LogExceptAction(const QString& method, const std::exception& error, TExceptionAction action,
                       const QString& message = {}, std::optional<TLogLevel> level = {}) const;
};

/// The base of logged classes that implement interfaces.
using TLoggedInterfacedObject = TLoggedObject;

/// For plain routines, with the name of their unit or role.
void LogExceptAction(const QString& unitName, const QString& method, const std::exception& error,
                     TExceptionAction action, const QString& message = {},
                     std::optional<TLogLevel> level = {});

/// Writes the trace lines of an object's creation and end.
class TLifetimeTrace {
 public:
  static void Created(const QString& className, const void* object);
  static void Destroyed(const QString& className, const void* object);
};

template <class T>
class TLifetimeMark {
 public:
  TLifetimeMark() { Created(); }
  TLifetimeMark(const TLifetimeMark&) { Created(); }
  TLifetimeMark& operator=(const TLifetimeMark&) { return *this; }
  ~TLifetimeMark() {
    if (TDefaultLogger::IsTracing()) TLifetimeTrace::Destroyed(TypeName<T>(), this);
  }

 private:
  void Created() const {
    if (TDefaultLogger::IsTracing()) TLifetimeTrace::Created(TypeName<T>(), this);
  }
};

#define LOGGED_CLASS(Type)                                        \
 public:                                                          \
  QString ClassName() const override { return TypeName<Type>(); } \
                                                                  \
 private:                                                         \
  [[no_unique_address]] TLifetimeMark<Type> FLifetimeMark;
