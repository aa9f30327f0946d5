#pragma once

#include "foundation/archives/ArchiveKinds.h"
#include "foundation/core/LoggedObject.h"
#include "platform/archive/ZipWriter.h"

#include <optional>

/// Packs files into a ZIP archive. What AddFiles was given is in the archive, and on the disk, when it
/// returns.
class TZipForgeArchiver : public TLoggedInterfacedObject {
  LOGGED_CLASS(TZipForgeArchiver)
 public:
  TCompressionLevel GetCompressionLevel() const { return FCompressionLevel; }
  TZipMode64 GetZipMode() const { return FZipMode; }
  QString GetFilename() const { return FFilename; }
  QString GetBaseDir() const { return FBaseDir; }
  TOverallProgressEvent GetOnOverallProgress() const { return FOverallProgress; }
  void SetCompressionLevel(TCompressionLevel Level) { FCompressionLevel = Level; }
  void SetZipMode(TZipMode64 Mode) { FZipMode = Mode; }
  void SetFilename(const QString& Value) { FFilename = Value; }
  void SetBaseDir(const QString& Value) { FBaseDir = Value; }
  void SetOnOverallProgress(TOverallProgressEvent Event) { FOverallProgress = std::move(Event); }
  void OpenArchive(quint16 Mode);
  /// Adds what the mask finds in the base folder, or in the folder that it names itself, with paths relative
  /// to the base folder. When the progress event cancels, the archive stays as it was. A full disk raises
  /// EDiskFullError.
  void AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask);

  void CloseArchive() { FZip.reset(); }

 private:
  template <class TWork>
  void Guard(TWork work) const;

  TCompressionLevel FCompressionLevel = clNormal;
  TZipMode64 FZipMode = zmAuto;
  QString FFilename, FBaseDir;
  TOverallProgressEvent FOverallProgress;
  std::optional<TZipWriter> FZip;
};
