#pragma once

#include "foundation/archives/IFileCompression.h"
#include "foundation/archives/ZipForgeArchiver.h"

class TZipForgeCompression : public TLoggedInterfacedObject, public IFileCompression {
  LOGGED_CLASS(TZipForgeCompression)
 public:
  QString GetBaseDir() override { return FZipForge.GetBaseDir(); }
  QString GetFileName() override { return FZipForge.GetFilename(); }
  TProgressEvent GetOnProgress() override { return FOnProgress; }
  qint64 GetSize() override;
  TArchiveVolumeSize GetArchiveVolumeSize() override { return FVolumeSize; }
  /// Kept for those who ask for it; archives are never split.
  void SetArchiveVolumeSize(TArchiveVolumeSize Value) override;
  void SetBaseDir(const QString& Value) override { FZipForge.SetBaseDir(Value); }
  void SetFileName(const QString& Value) override { FZipForge.SetFilename(Value); }
  void SetOnProgress(TProgressEvent Value) override;
  void OpenArchive() override;
  void OpenArchive(quint16 Mode) override;
  void CloseArchive() override { FZipForge.CloseArchive(); }
  void AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) override;

 private:
  void DoCallSpecificCode(const QString& method, const std::function<void()>& code);

  TZipForgeArchiver FZipForge;
  TProgressEvent FOnProgress;
  TArchiveVolumeSize FVolumeSize = avsAutoDetect;
};

class TZipForgeCompressionFactory : public IFileCompressionFactory {
 public:
  std::shared_ptr<IFileCompression> CreateArchiver() override {
    return std::make_shared<TZipForgeCompression>();
  }
};
