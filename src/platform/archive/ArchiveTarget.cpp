#include "platform/archive/ArchiveTarget.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFile>

#include <cerrno>

namespace {
constexpr size_t TargetBufferSize = 1 << 17;
}

TArchiveTarget::TArchiveTarget(const QString& file) {
  zip_error_init(&FError);
  FHandle = open(QFile::encodeName(ResolvePath(file)), O_RDWR | O_CLOEXEC);
  if (FHandle < 0) throw EFileError(file, qt_error_string(errno), errno);
  FBuffer.reserve(TargetBufferSize);
}

TArchiveTarget::~TArchiveTarget() {
  close(FHandle);
  zip_error_fini(&FError);
}

zip_source_t* TArchiveTarget::CreateSource() { return zip_source_function_create(Handle, this, nullptr); }

zip_int64_t TArchiveTarget::Handle(void* self, void* data, zip_uint64_t length, zip_source_cmd_t command) {
  return static_cast<TArchiveTarget*>(self)->Answer(data, length, command);
}

zip_int64_t TArchiveTarget::Report(bool isDone, int zipError) {
  if (isDone) return 0;
  if (!FSystemError) FSystemError = errno;
  zip_error_set(&FError, zipError, errno);
  return -1;
}

zip_int64_t TArchiveTarget::Answer(void* data, zip_uint64_t length, zip_source_cmd_t command) {
  switch (command) {
    case ZIP_SOURCE_OPEN:
      FReadAt = 0;
      return 0;
    case ZIP_SOURCE_READ: {
      const ssize_t count = pread(FHandle, data, length, FReadAt);
      if (count < 0) return Report(false, ZIP_ER_READ);
      FReadAt += count;
      return count;
    }
    case ZIP_SOURCE_SEEK: {
      const auto offset = static_cast<zip_uint64_t>(FReadAt), size = static_cast<zip_uint64_t>(Size());
      const zip_int64_t target = zip_source_seek_compute_offset(offset, size, data, length, &FError);
      if (target >= 0) FReadAt = target;
      return target < 0 ? -1 : 0;
    }
    case ZIP_SOURCE_TELL:
      return FReadAt;
    case ZIP_SOURCE_STAT: {
      auto* const properties = ZIP_SOURCE_GET_ARGS(zip_stat_t, data, length, &FError);
      if (!properties) return -1;
      zip_stat_init(properties);
      properties->size = static_cast<zip_uint64_t>(Size());
      properties->valid = ZIP_STAT_SIZE;
      return sizeof(zip_stat_t);
    }
    case ZIP_SOURCE_BEGIN_WRITE:
      return Report(BeginAt(0), ZIP_ER_WRITE);
    case ZIP_SOURCE_BEGIN_WRITE_CLONING:
      return Report(BeginAt(static_cast<qint64>(length)), ZIP_ER_WRITE);
    case ZIP_SOURCE_WRITE:
      if (Report(Write(static_cast<const char*>(data), static_cast<qint64>(length)), ZIP_ER_WRITE) < 0)
        return -1;
      return static_cast<zip_int64_t>(length);
    case ZIP_SOURCE_SEEK_WRITE: {
      if (Report(Flush(), ZIP_ER_WRITE) < 0) return -1;
      const auto offset = static_cast<zip_uint64_t>(FWriteAt), size = static_cast<zip_uint64_t>(Size());
      const zip_int64_t target = zip_source_seek_compute_offset(offset, size, data, length, &FError);
      if (target >= 0) FWriteAt = target;
      return target < 0 ? -1 : 0;
    }
    case ZIP_SOURCE_TELL_WRITE:
      return FWriteAt + static_cast<qint64>(FBuffer.size());
    case ZIP_SOURCE_COMMIT_WRITE:
      return Report(Flush() && fsync(FHandle) == 0, ZIP_ER_WRITE);
    case ZIP_SOURCE_ROLLBACK_WRITE:
      return Report(BringBack(), ZIP_ER_WRITE);
    case ZIP_SOURCE_ERROR:
      return zip_error_to_data(&FError, data, length);
    case ZIP_SOURCE_CLOSE:
    case ZIP_SOURCE_FREE:
      return 0;
    case ZIP_SOURCE_SUPPORTS:
      return ZIP_SOURCE_SUPPORTS_WRITABLE | ZIP_SOURCE_MAKE_COMMAND_BITMASK(ZIP_SOURCE_BEGIN_WRITE_CLONING);
    default:
      zip_error_set(&FError, ZIP_ER_OPNOTSUPP, 0);
      return -1;
  }
}

qint64 TArchiveTarget::Size() const {
  struct stat properties;
  return fstat(FHandle, &properties) == 0 ? properties.st_size : 0;
}

bool TArchiveTarget::BeginAt(qint64 offset) {
  FBegin = FWriteAt = offset;
  FBuffer.clear();
  FOldEnd.resize(static_cast<size_t>(Size() - offset));
  return pread(FHandle, FOldEnd.data(), FOldEnd.size(), offset) == static_cast<ssize_t>(FOldEnd.size()) &&
         ftruncate(FHandle, offset) == 0;
}

bool TArchiveTarget::Write(const char* data, qint64 length) {
  if (FBuffer.size() + static_cast<size_t>(length) > TargetBufferSize && !Flush()) return false;
  FBuffer.insert(FBuffer.end(), data, data + length);
  return true;
}

bool TArchiveTarget::Flush() {
  const auto length = static_cast<qint64>(FBuffer.size());
  if (lseek(FHandle, FWriteAt, SEEK_SET) < 0 || !WriteAll(FHandle, FBuffer.data(), length)) return false;
  FWriteAt += length;
  FBuffer.clear();
  return true;
}

bool TArchiveTarget::BringBack() {
  FBuffer.clear();
  return ftruncate(FHandle, FBegin) == 0 && lseek(FHandle, FBegin, SEEK_SET) >= 0 &&
         WriteAll(FHandle, FOldEnd.data(), static_cast<qint64>(FOldEnd.size()));
}
