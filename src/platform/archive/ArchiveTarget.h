#pragma once

#include <zip.h>

#include <QString>

#include <vector>

/// The file behind an archive that libzip writes. libzip itself would copy a whole archive to add one file;
/// this one continues it in place and brings its old end back when that fails. Every write is checked and the
/// end of the work flushed to the disk.
class TArchiveTarget {
 public:
  explicit TArchiveTarget(const QString& file);
  ~TArchiveTarget();
  TArchiveTarget(const TArchiveTarget&) = delete;
  TArchiveTarget& operator=(const TArchiveTarget&) = delete;

  /// For zip_open_from_source; this object must outlive the archive.
  zip_source_t* CreateSource();
  int SystemError() const { return FSystemError; }  ///< of the first failure, 0 without one

 private:
  static zip_int64_t Handle(void* self, void* data, zip_uint64_t length, zip_source_cmd_t command);
  zip_int64_t Answer(void* data, zip_uint64_t length, zip_source_cmd_t command);
  zip_int64_t Report(bool isDone, int zipError);
  qint64 Size() const;
  bool BeginAt(qint64 offset);
  bool Write(const char* data, qint64 length);
  bool Flush();
  bool BringBack();

  int FHandle = -1, FSystemError = 0;
  zip_error_t FError;
  qint64 FReadAt = 0, FWriteAt = 0;  ///< FWriteAt: of the first byte that waits in the buffer
  qint64 FBegin = 0;
  std::vector<char> FBuffer, FOldEnd;
};
