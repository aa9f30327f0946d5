/*
 * Turns a caught exception into an EUserException with an error code and a text of the whole
 * chain. Process gets the code from the virtual DetermineUserErrorCode, which TSimpleErrorHandler
 * answers from its table, and the text from ExceptionsAsText.
 */
#include "shell/state/ErrorHandler.h"

#include "platform/text/Format.h"

namespace {
QString ExceptionToString(qsizetype offset, const std::exception& error) {
  QString text = QString(offset, ' ') + Format("Exception of class %s with Message \"%s\"\r\n",
                                               {ExceptionClassName(error), ExceptionMessage(error)});
  if (const auto* withSource = dynamic_cast<const ESourceException*>(&error))
    text += Format("Raised in %s from Source %s\r\n", {withSource->RaisedIn(), withSource->Source()});
  else if (const auto* own = dynamic_cast<const EBaseException*>(&error))
    text += Format("Raised in %s\r\n", {own->RaisedIn()});
  return text;
}

void AppendWithInner(QString& text, qsizetype offset, const std::exception& error) {
  text += ExceptionToString(offset, error);
  const std::exception_ptr inner = InnerExceptionOf(error);
  if (!inner) return;
  // An exception_ptr shows its content only when rethrown. Each level adds one blank before its
  // first line, so the cause of a cause starts after two.
  try {
    std::rethrow_exception(inner);
  } catch (const std::exception& cause) {
    AppendWithInner(text, offset + 1, cause);
  } catch (...) {
    text += QString(offset + 1, ' ') + "Exception of unknown class\r\n";
  }
}
}  // namespace

QString ExceptionsAsText(const std::exception& error) {
  QString text;
  AppendWithInner(text, 0, error);
  return text;
}

void TDefaultErrorHandler::Process(const std::exception& error) {
  // The bare throw below raises the exception being handled, not the parameter; with none in
  // handling it would end the program, hence the second condition.
  if (dynamic_cast<const EUserException*>(&error) && std::current_exception()) {
    LogExceptAction("ReraiseException", error, eaReRaised);
    throw;
  }
  Raise(EUserException(UserError(DetermineUserErrorCode(error)), ExceptionsAsText(error)),
        TRaisedIn(QualifiedName("RaiseUserException", this)));
}

int TSimpleErrorHandler::DetermineUserErrorCode(const std::exception& error) const {
  // The first fit ends the search, so a row for a base class must come after the rows of its
  // descendants.
  for (const TErrorTranslation& translation : FTranslations)
    if (translation.Fits(error)) return translation.UserError;
  return GetDefaultUserErrorCode();
}
