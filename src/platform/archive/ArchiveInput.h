#pragma once

#include "platform/archive/ZipReader.h"

#include <zip.h>

#include <exception>
#include <vector>

/// What the files of one call have in common.
struct TArchiveWork {
  const TArchiveProgress& Progress;
  qint64 Total = 0, Done = 0, Told = 0;
  bool IsStopped = false;
  std::exception_ptr Failure = nullptr;  ///< nothing may be thrown through libzip

  /// False when the caller does not want to go on.
  bool Advance(qint64 bytes);
};

/// A file on its way into an archive: opened when its turn comes and read in large blocks, so thousands of
/// files need no more memory than one.
class TArchiveInput {
 public:
  TArchiveInput(const QString& file, TArchiveWork& work);

  /// For zip_file_add; this object must outlive the archive.
  zip_source_t* CreateSource();
  qint64 Size() const { return FSize; }

 private:
  static zip_int64_t Handle(void* self, void* data, zip_uint64_t length, zip_source_cmd_t command);
  zip_int64_t Answer(void* data, zip_uint64_t length, zip_source_cmd_t command);
  bool Open();
  zip_int64_t Read(char* data, qint64 length);
  zip_int64_t Fail(int reason);

  QString FFile;
  TArchiveWork* FWork;
  qint64 FSize = 0, FModified = 0;
  int FHandle = -1;
  std::vector<char> FBuffer;
  qint64 FBufferAt = 0, FBufferEnd = 0;
};
