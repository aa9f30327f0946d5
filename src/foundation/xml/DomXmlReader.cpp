/*
 * Guards the reading of a file: checks beforehand that it exists, and sorts the exceptions raised
 * while it is parsed and loaded.
 */
#include "foundation/xml/DomXmlReader.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

void TXmlFileReader::CheckFileExists() const {
  if (!FileExists(FFilename))
    Raise(EFileNotExists("File not found", TSource(FFilename)), TRaisedIn(QualifiedName("Read", this)));
}

void TXmlFileReader::RaiseLoadFileException(std::exception& error) const {
  const QString method = "HandleLoadFileException";
  if (const auto readError = dynamic_cast<EReadException*>(&error)) {
    LogExceptAction(method, error, eaReRaised);
    // The caught object itself is changed, so the bare throw carries the new source along. A
    // source that was set nearer to the damage is kept.
    if (readError->Source().isEmpty()) readError->SetSource(FFilename);
    throw;
  }
  if (!dynamic_cast<EXmlSyntaxError*>(&error) && !dynamic_cast<EFileError*>(&error)) throw;
  LogExceptAction(method, error, eaWrapped);
  Raise(EReadException(
            Format("Error \"%s\" parsing XML in File %s", {ExceptionMessage(error), FileNameOf(FFilename)}),
            TSource(FFilename)),
        TRaisedIn(method));
}
