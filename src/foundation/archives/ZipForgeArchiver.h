#pragma once

#include "foundation/archives/IArchiver.h"
#include "foundation/core/LoggedObject.h"
#include "platform/archive/ZipWriter.h"

#include <optional>

class TZipForgeArchiver : public TLoggedInterfacedObject, public IArchiver {
  LOGGED_CLASS(TZipForgeArchiver)
 public:
  TCompressionLevel GetCompressionLevel() const override { return FCompressionLevel; }
  TZipMode64 GetZipMode() const override { return FZipMode; }
  QString GetFilename() const override { return FFilename; }
  QString GetBaseDir() const override { return FBaseDir; }
  TOverallProgressEvent GetOnOverallProgress() const override { return FOverallProgress; }
  void SetCompressionLevel(TCompressionLevel Level) override { FCompressionLevel = Level; }
  void SetZipMode(TZipMode64 Mode) override { FZipMode = Mode; }
  void SetFilename(const QString& Value) override { FFilename = Value; }
  void SetBaseDir(const QString& Value) override { FBaseDir = Value; }
  void SetOnOverallProgress(TOverallProgressEvent Event) override { FOverallProgress = std::move(Event); }
  void OpenArchive(quint16 Mode) override;
  void AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) override;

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
