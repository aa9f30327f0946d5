/*
 * Builds the texts of calls, caught exceptions and object lifetimes and passes them to a logger.
 * The level is compared before a call or exception text is put together, so suppressed lines cost
 * little. The lifetime routines make no such check, as TLifetimeMark asks IsTracing before it
 * calls them.
 */
#include "foundation/core/LoggedObject.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

namespace {

QString ActionWord(TExceptionAction action) {
  switch (action) {
    case eaRemoved:
      return "handled and removed";
    case eaReRaised:
      return "handled and re-raised";
    case eaWrapped:
      return "wrapped";
    case eaThrown:
      return "thrown";
  }
  // Reached only by a value outside the enum.
  return {};
}

}  // namespace

void TLoggedObject::LogCall(const QString& method, const QString& message, TLogLevel level) const {
  const auto logger = GetLogger();
  if (level < logger->GetLogLevel()) return;
  const QString called = Format("Called %s", {method});
  // For method "Load" of TSettings and message "twice" the module is "TSettings.Load" and the text
  // "Called Load twice".
  logger->Log(level, QualifiedName(method, ClassName()), message.isEmpty() ? called : called + ' ' + message);
}

void TLoggedObject::LogExceptAction(const QString& method, const std::exception& error,
                                    TExceptionAction action, const QString& message,
                                    std::optional<TLogLevel> level) const {
  ::LogExceptAction(ClassName(), method, error, action, message, level);
}

void LogExceptAction(const QString& unitName, const QString& method, const std::exception& error,
                     TExceptionAction action, const QString& message, std::optional<TLogLevel> chosenLevel) {
  const auto logger = TDefaultLogger::GetInstance();
  // A removed exception leaves no other trace, hence the higher level. With a logger at llWarn,
  // eaRemoved is written, while eaWrapped becomes llInfo and returns below, before the stack trace
  // is fetched.
  const TLogLevel level = chosenLevel.value_or(action == eaRemoved ? llWarn : llInfo);
  if (level < logger->GetLogLevel()) return;
  QString text = Format("Exception of type %s was %s in method %s. Originalmessage: %s",
                        {ExceptionClassName(error), ActionWord(action), method, ExceptionMessage(error)});
  if (!message.isEmpty()) text = message + ". " + text;
  const QString stack = GetExceptionStackTrace(error);
  // The stack trace follows a carriage return within the same message, so it stays part of one log
  // entry.
  if (!stack.isEmpty()) text += '\r' + stack;
  logger->Log(level, QualifiedName(method, unitName), text);
}

void TLifetimeTrace::Created(const QString& className, const void* object) {
  TDefaultLogger::GetInstance()->Trace(
      QualifiedName("Create", className),
      Format("Object %s created at address %P", {className, reinterpret_cast<qint64>(object)}));
}

void TLifetimeTrace::Destroyed(const QString& className, const void* object) {
  TDefaultLogger::GetInstance()->Trace(
      QualifiedName("Destroy", className),
      Format("Object %s destroyed at address %P", {className, reinterpret_cast<qint64>(object)}));
}
