#pragma once

#include "platform/archive/ZipReader.h"

enum class TZipLevel { Store, Fastest, Normal, Best };
enum class TZipMode { Create, Append };

struct TZipInput {
  QString File;
  QString Name;  ///< in the archive, with "/" between folders
};

/// The files that a mask ("*.*", or with a folder of its own: "/Projects/ALB1/*.*") finds, named relative to
/// the base folder. A mask without wildcard means that one file, which must exist when it is packed.
std::vector<TZipInput> FilesForArchive(const QString& baseFolder, const QString& mask,
                                       bool withSubfolders = true, const QString& excludedMask = {});

/// Writes a ZIP file in constant memory, with ZIP64 where sizes need it and names as UTF-8. All failures are
/// EFileErrors; a full disk is among them (IsDiskFull).
class TZipWriter {
 public:
  /// Create replaces an old file by an empty archive. Append wants a sound archive.
  TZipWriter(const QString& file, TZipMode mode);

  /// When it returns, the files are in the archive and on the disk. Pictures and archives among them are
  /// only stored, because they cannot be made smaller. False when stopped: then, and after a failure, the
  /// archive is what it was before.
  bool Add(const std::vector<TZipInput>& files, TZipLevel level = TZipLevel::Normal,
           const TArchiveProgress& progress = {});

 private:
  QString FFile;
  bool FHadContent;
};
