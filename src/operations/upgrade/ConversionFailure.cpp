/*
 * Gives callers one exception type to catch for a failed conversion; anything thrown that is not a
 * std::exception passes through unlogged.
 */
#include "operations/upgrade/ConversionFailure.h"

#include "platform/text/Format.h"
#include "projects/readers/ProjectConverters.h"

void RunConversion(const QString& className, const QString& projectFilename,
                   const std::function<void()>& convert) {
  try {
    convert();
  } catch (const EProjectConversionError& error) {
    LogExceptAction(className, "Convert", error, eaReRaised);
    // Rethrown unchanged, so that the error keeps its own message and file name.
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(className, "Convert", error, eaWrapped);
    Raise(EProjectConversionError(Format("Error \"%s\" while converting project", {ExceptionMessage(error)}),
                                  projectFilename),
          TRaisedIn(className + ".Convert"));
  }
}
