#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/Types.h"

#include <functional>
#include <memory>

EXCEPTION_CLASS(ECompressionError, ESourceException);
EXCEPTION_CLASS(EArchiveException, ESourceException);

enum TArchiveVolumeSize { avsAutoDetect, avs100MB };

/// Told what the archiver does, in the user's language, and how much of it is done. Setting `cancel` asks it
/// to stop.
using TProgressEvent = std::function<void(bool& cancel, const QString& statusString, double percent)>;

/// Packs files into a ZIP archive for callers that want one kind of exception: ECompressionError, with the
/// archive as its source and the reason inside.
class IFileCompression : public IBaseInterface {
 public:
  virtual QString GetBaseDir() = 0;
  virtual QString GetFileName() = 0;
  virtual TProgressEvent GetOnProgress() = 0;
  virtual qint64 GetSize() = 0;  ///< of the archive
  virtual TArchiveVolumeSize GetArchiveVolumeSize() = 0;
  virtual void SetArchiveVolumeSize(TArchiveVolumeSize Value) = 0;
  virtual void SetBaseDir(const QString& Value) = 0;
  virtual void SetFileName(const QString& Value) = 0;
  virtual void SetOnProgress(TProgressEvent Value) = 0;
  virtual void OpenArchive() = 0;              ///< one that exists
  virtual void OpenArchive(quint16 Mode) = 0;  ///< fmCreate: a new one
  virtual void CloseArchive() = 0;
  /// As TZipForgeArchiver::AddFiles.
  virtual void AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) = 0;
};

class IFileCompressionFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IFileCompression> CreateArchiver() = 0;
};
