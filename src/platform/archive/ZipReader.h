#pragma once

#include <QString>

#include <functional>
#include <memory>
#include <vector>

/// Told the percentage done; answers false to stop.
using TArchiveProgress = std::function<bool(double percent)>;

struct TZipEntry {
  QString Name;  ///< relative, with "/" between folders; a folder's own entry ends with one
  qint64 Size = 0;
  quint32 Crc32 = 0;
  bool IsFolder() const { return Name.endsWith(u'/'); }
};

/// Reads a ZIP file. All failures are EFileErrors that bear the archive's name, a damaged entry included.
class TZipReader {
 public:
  explicit TZipReader(const QString& file);
  ~TZipReader();

  const std::vector<TZipEntry>& Entries() const { return FEntries; }
  qint64 UnpackedSize() const;

  /// Unpacks the entries whose file name matches the mask, with their folders and times. An archive with an
  /// entry that would end up outside the folder is refused before anything is written. False when stopped.
  /// An older file is replaced only by a whole new one.
  bool Extract(const QString& folder, const QString& mask = "*.*", const TArchiveProgress& progress = {});

 private:
  struct TArchive;
  void ExtractEntry(size_t index, const QString& target, const std::function<bool(qint64)>& advance);

  QString FFile;
  std::unique_ptr<TArchive> FArchive;
  std::vector<TZipEntry> FEntries;
};
