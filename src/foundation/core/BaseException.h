#pragma once

#include "foundation/core/TypeName.h"

#include <QByteArray>
#include <QString>

#include <exception>
#include <vector>

/// Root of the program's own exceptions. They are raised with Raise, which writes them to the log:
///
///   Raise(EFileNotExists("File not found", TSource(file)));
///
/// Raised while another exception is being handled, they keep that one inside, so a wrap loses nothing.
/// Texts beside the message have types of their own, because swapped ones would compile otherwise.
class EBaseException : public std::exception {
 public:
  explicit EBaseException(const QString& message);

  const char* what() const noexcept override { return FUtf8.constData(); }
  const QString& Message() const { return FMessage; }
  const QString& ClassName() const { return FClassName; }
  /// The qualified name of the method that raised it.
  const QString& RaisedIn() const { return FRaisedIn; }
  /// The exception that was being handled when this one was raised; null without one.
  const std::exception_ptr& InnerException() const { return FInner; }
  /// The calls that led to it, one a line: the module and the place in it, which addr2line turns into source
  /// lines.
  QString StackTrace() const;

  /// The log line of the creation; classes with data of their own append it.
  virtual QString GetMessageForCreateLog() const;

  /// For Raise alone: completes the exception and logs it, once, whatever is copied later.
  void Created(const QString& className, const QString& raisedIn);

 private:
  QString FMessage, FClassName, FRaisedIn;
  QByteArray FUtf8;
  std::exception_ptr FInner;
  std::vector<void*> FStack;
};

struct TRaisedIn {
  explicit TRaisedIn(const QString& name) : Name(name) {}
  QString Name;
};

/// Raises an own exception from a place whose name the compiler does not know as the log should have it.
template <class E>
[[noreturn]] void Raise(E exception, const TRaisedIn& place) {
  static_assert(std::is_base_of_v<EBaseException, E>);
  exception.Created(TypeName<E>(), place.Name);
  throw exception;
}

/// Raises an own exception; the calling method is the place that it was raised in.
template <class E>
[[noreturn]] void Raise(E exception, std::source_location place = std::source_location::current()) {
  Raise(std::move(exception), TRaisedIn(FunctionName(place.function_name())));
}

/// Name and message of an exception of any origin.
QString ExceptionClassName(const std::exception& error);
QString ExceptionMessage(const std::exception& error);
/// What a logger writes of an error: the message, or without one the exception's.
QString ErrorLogText(const QString& message, const std::exception* error);
/// The calls that led to an own exception; empty for others.
QString GetExceptionStackTrace(const std::exception& error);
/// What an exception was raised for: the one inside it, of an own exception or of a std::nested_exception.
std::exception_ptr InnerExceptionOf(const std::exception& error);
