#include "platform/archive/ArchiveInput.h"

#include "platform/files/SafeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFile>

#include <algorithm>
#include <cerrno>
#include <cstring>

namespace {
constexpr size_t InputBufferSize = 1 << 17;
}

bool TArchiveWork::Advance(qint64 bytes) {
  Done += bytes;
  if (!Progress || (Done - Told < Total / 200 && Done < Total)) return true;
  Told = Done;
  try {
    const double part = Total ? static_cast<double>(Done) / static_cast<double>(Total) : 1;
    IsStopped = !Progress(100 * std::min(1.0, part));
  } catch (...) {
    Failure = std::current_exception();
  }
  return !IsStopped && !Failure;
}

TArchiveInput::TArchiveInput(const QString& file, TArchiveWork& work) : FFile(file), FWork(&work) {
  struct stat properties;
  if (stat(QFile::encodeName(file), &properties) != 0) throw EFileError(file, qt_error_string(errno), errno);
  FSize = properties.st_size;
  FModified = properties.st_mtime;
}

zip_source_t* TArchiveInput::CreateSource() { return zip_source_function_create(Handle, this, nullptr); }

zip_int64_t TArchiveInput::Handle(void* self, void* data, zip_uint64_t length, zip_source_cmd_t command) {
  return static_cast<TArchiveInput*>(self)->Answer(data, length, command);
}

zip_int64_t TArchiveInput::Fail(int reason) {
  if (!FWork->Failure)
    FWork->Failure = std::make_exception_ptr(EFileError(FFile, qt_error_string(reason), reason));
  return -1;
}

zip_int64_t TArchiveInput::Answer(void* data, zip_uint64_t length, zip_source_cmd_t command) {
  switch (command) {
    case ZIP_SOURCE_OPEN:
      return Open() ? 0 : Fail(errno);
    case ZIP_SOURCE_READ:
      return Read(static_cast<char*>(data), static_cast<qint64>(length));
    case ZIP_SOURCE_STAT: {
      auto* const properties = static_cast<zip_stat_t*>(data);
      zip_stat_init(properties);
      properties->size = static_cast<zip_uint64_t>(FSize);
      properties->mtime = FModified;
      properties->valid = ZIP_STAT_SIZE | ZIP_STAT_MTIME;
      return sizeof(zip_stat_t);
    }
    case ZIP_SOURCE_CLOSE:
      if (FHandle >= 0) close(FHandle);
      FHandle = -1;
      FBuffer = {};
      return 0;
    case ZIP_SOURCE_ERROR: {
      // The exact reason lies in the work; libzip only needs to know that there is one.
      zip_error_t error;
      zip_error_init_with_code(&error, ZIP_ER_READ);
      return zip_error_to_data(&error, data, length);
    }
    case ZIP_SOURCE_SUPPORTS:
      return ZIP_SOURCE_SUPPORTS_READABLE;
    case ZIP_SOURCE_FREE:
      return 0;
    default:
      return -1;
  }
}

bool TArchiveInput::Open() {
  FHandle = open(QFile::encodeName(FFile), O_RDONLY | O_CLOEXEC);
  FBuffer.resize(InputBufferSize);
  FBufferAt = FBufferEnd = 0;
  return FHandle >= 0;
}

zip_int64_t TArchiveInput::Read(char* data, qint64 length) {
  if (FBufferAt == FBufferEnd) {
    const ssize_t count = read(FHandle, FBuffer.data(), FBuffer.size());
    if (count < 0) return Fail(errno);
    if (!FWork->Advance(count)) return -1;
    FBufferAt = 0;
    FBufferEnd = count;
  }
  const qint64 count = std::min(length, FBufferEnd - FBufferAt);
  memcpy(data, FBuffer.data() + FBufferAt, static_cast<size_t>(count));
  FBufferAt += count;
  return count;
}
