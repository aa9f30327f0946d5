#include "foundation/archives/ZipForgeCompression.h"

#include "platform/files/Folders.h"
#include "platform/text/Format.h"

namespace {
/// By TArchiveOperation, spelt as users have always seen them.
const char* const OperationNames[] = {"zufügen",          "verschieben",
                                      "löschen",          "aktualsieren",
                                      "extrahieren",      "testen",
                                      "umbenennen",       "Attribute ändern",
                                      "Kommentar ändern", "selbstextraherendes Archiv erzeugen",
                                      "zusammenführen"};
}  // namespace

void TZipForgeCompression::DoCallSpecificCode(const QString& method, const std::function<void()>& code) {
  try {
    code();
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Raise(ECompressionError(Format("Error %s with message \"%s\" occured on archive \"%s\"",
                                   {ExceptionClassName(error), ExceptionMessage(error), GetFileName()}),
                            TSource(GetFileName())),
          TRaisedIn(QualifiedName("DoHandleLibExceptions", this)));
  }
}

qint64 TZipForgeCompression::GetSize() { return std::max<qint64>(0, FileSize(GetFileName())); }

void TZipForgeCompression::SetArchiveVolumeSize(TArchiveVolumeSize Value) {
  if (Value != avsAutoDetect && Value != avs100MB)
    Raise(EUnexpectedCaselabel("Unexpected Value for TArchiveVolumeSize"));
  FVolumeSize = Value;
}

void TZipForgeCompression::SetOnProgress(TProgressEvent Value) {
  FOnProgress = std::move(Value);
  FZipForge.SetOnOverallProgress([this](double percent, TArchiveOperation operation, bool& cancel) {
    if (FOnProgress) FOnProgress(cancel, OperationNames[operation], percent);
  });
}

void TZipForgeCompression::OpenArchive() { OpenArchive(0); }

void TZipForgeCompression::OpenArchive(quint16 Mode) {
  DoCallSpecificCode("OpenArchive", [&] { FZipForge.OpenArchive(Mode); });
}

void TZipForgeCompression::AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) {
  DoCallSpecificCode("AddFiles", [&] { FZipForge.AddFiles(FileMask, SearchAttr, ExclusionMask); });
}
