#include "foundation/xml/DomXmlWriter.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

void TXmlFileWriter::RaiseWriteException(std::exception& error) const {
  if (const auto writeError = dynamic_cast<EWriteException*>(&error)) {
    LogExceptAction("Write", error, eaReRaised);
    if (writeError->Source().isEmpty()) writeError->SetSource(FFilename);
    throw;
  }
  LogExceptAction("Write", error, eaWrapped);
  Raise(EWriteException(Format("Error %s with message %s when writing file %s",
                               {ExceptionClassName(error), ExceptionMessage(error), FFilename}),
                        TSource(FFilename)),
        TRaisedIn(QualifiedName("Write", this)));
}
