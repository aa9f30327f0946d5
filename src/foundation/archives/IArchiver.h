#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <functional>

enum TCompressionLevel { clNone, clFastest, clNormal, clMax };

/// Whether an archive may grow beyond 4 GB. It always may: those extensions appear only where sizes need
/// them.
enum TZipMode64 { zmDisabled, zmAuto, zmAlways };

enum TArchiveOperation {
  poAdd,
  poMove,
  poDelete,
  poUpdate,
  poExtract,
  poTest,
  poRename,
  poChangeAttr,
  poChangeComment,
  poMakeSFX,
  poMerge
};

/// Told the percentage of the running operation; setting `cancel` stops it.
using TOverallProgressEvent = std::function<void(double percent, TArchiveOperation operation, bool& cancel)>;

/// Open mode: a new archive, in place of an old one of that name.
constexpr quint16 fmCreate = 0xFF00;
/// Search attribute: subfolders, too.
constexpr int faDirectory = 0x10;

/// Packs files into a ZIP archive. What AddFiles was given is in the archive, and on the disk, when it
/// returns.
class IArchiver : public IBaseInterface {
 public:
  virtual TCompressionLevel GetCompressionLevel() const = 0;
  virtual TZipMode64 GetZipMode() const = 0;
  virtual QString GetFilename() const = 0;
  virtual QString GetBaseDir() const = 0;
  virtual TOverallProgressEvent GetOnOverallProgress() const = 0;
  virtual void SetCompressionLevel(TCompressionLevel Level) = 0;
  virtual void SetZipMode(TZipMode64 Mode) = 0;
  virtual void SetFilename(const QString& Value) = 0;
  virtual void SetBaseDir(const QString& Value) = 0;
  virtual void SetOnOverallProgress(TOverallProgressEvent Event) = 0;
  virtual void OpenArchive(quint16 Mode) = 0;
  /// Adds what the mask finds in the base folder, or in the folder that it names itself, with paths relative
  /// to the base folder. When the progress event cancels, the archive stays as it was. A full disk raises
  /// EDiskFullError.
  virtual void AddFiles(const QString& FileMask, int SearchAttr, const QString& ExclusionMask) = 0;
};
