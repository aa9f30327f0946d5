#pragma once

#include "platform/text/DateTime.h"

#include <QStringList>

#include <exception>

/// A failure that no handler has dealt with: what users see of it, and what is sent if they agree.
struct TBugReport {
  QString ExceptionClass;
  QStringList Lines;   ///< for the user; begin with the error's number where it has one
  QString Details;     ///< the exception with all that led to it
  QString StackTrace;  ///< empty for exceptions of libraries
  QString ReproduceText;
  TDateTime Time = 0;

  static TBugReport From(const std::exception_ptr& exception);
  /// Of a crash that has ended the run before; the trace is what it left.
  static TBugReport FromCrash(const QString& trace, TDateTime time);
  /// The body of the mail; the version tells which program of which shop it comes from.
  QString ToText(const QString& version) const;
};
