#include "foundation/archives/ZipForgeArchiver.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

/// Tells the one failure apart that the user can mend.
template <class TWork>
void TZipForgeArchiver::Guard(TWork work) const {
  try {
    work();
  } catch (const EFileError& error) {
    if (!error.IsDiskFull()) throw;
    Raise(EDiskFullError(Format("Volume \"%s\" is full. Operation could not be finished", {FFilename}),
                         TSource(FFilename)),
          TRaisedIn(QualifiedName("DoOnDiskFull", this)));
  }
}

void TZipForgeArchiver::OpenArchive(quint16 Mode) {
  Guard([&] { FZip.emplace(FFilename, Mode == fmCreate ? TZipMode::Create : TZipMode::Append); });
}

void TZipForgeArchiver::AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) {
  if (!FZip) Raise(EInconsistentState(Format("Archive \"%s\" is not open", {FFilename})));
  const auto progress = [this](double percent) {
    bool cancel = false;
    if (FOverallProgress) FOverallProgress(percent, poAdd, cancel);
    return !cancel;
  };
  Guard([&] {
    const auto files = FilesForArchive(FBaseDir, FileMask, SearchAttr & faDirectory, ExclusionMask);
    FZip->Add(files, static_cast<TZipLevel>(FCompressionLevel), progress);
  });
}
