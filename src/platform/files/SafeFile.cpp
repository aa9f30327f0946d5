#include "platform/files/SafeFile.h"

#include "platform/files/Paths.h"
#include "platform/files/UnfinishedFiles.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFileInfo>
#include <QTemporaryFile>

#include <cerrno>
#include <cstdio>

namespace {
/// On a full disk the system takes the first part of a block and says so; Qt takes that for success.
class TWholeWriter : public QTemporaryFile {
 public:
  using QTemporaryFile::QTemporaryFile;
  int SystemError = 0;

 protected:
  qint64 writeData(const char* data, qint64 length) override {
    for (qint64 done = 0; done < length;) {
      const qint64 written = QTemporaryFile::writeData(data + done, length - done);
      if (written <= 0) {
        if (!SystemError) SystemError = errno ? errno : EIO;
        return -1;
      }
      done += written;
    }
    return length;
  }
};

/// It can only be read by changing it, so that is done before any thread runs.
const mode_t CreationMask = [] {
  const mode_t mask = umask(0);
  umask(mask);
  return mask;
}();

/// A link stays one: what it leads to is replaced.
QString BehindLinks(QString file) {
  for (int steps = 0; steps < 32 && QFileInfo(file).isSymLink(); ++steps)
    file = QFileInfo(file).symLinkTarget();
  return file;
}
}  // namespace

EFileError::EFileError(const QString& file, const QString& reason, int systemError)
    : std::runtime_error(QString("%1: %2").arg(file, reason).toStdString()),
      FFile(file),
      FSystemError(systemError) {}

bool EFileError::IsDiskFull() const {
  return FSystemError == ENOSPC || FSystemError == EDQUOT || FSystemError == EFBIG;
}

void WriteFileSafely(const QString& file, const std::function<void(QIODevice&)>& write) {
  const QString path = BehindLinks(ResolvePath(file));
  const QByteArray name = QFile::encodeName(path);
  TWholeWriter target(UnfinishedFileIn(QFileInfo(path).absolutePath()));
  const auto check = [&](bool isDone) {
    const int reason = target.SystemError ? target.SystemError : errno ? errno : EIO;
    if (!isDone || target.SystemError) throw EFileError(file, qt_error_string(reason), reason);
  };
  struct stat old;
  const bool exists = stat(name, &old) == 0;
  errno = 0;
  check(!exists || access(name, W_OK) == 0);
  check(target.open());
  KeepGroupOf(path, target.handle());
  static_cast<void>(fchmod(
      target.handle(), exists ? old.st_mode & 0777 : 0666 & ~CreationMask));  // some volumes keep no rights
  write(target);
  errno = 0;
  check(target.flush());
  check(fsync(target.handle()) == 0);
  check(std::rename(QFile::encodeName(target.fileName()), name) == 0);
  target.setAutoRemove(false);
}

void WriteFileSafely(const QString& file, const QByteArray& content) {
  WriteFileSafely(file, [&content](QIODevice& device) { device.write(content); });
}

bool WriteAll(int handle, const char* data, qint64 length) {
  while (length > 0) {
    const ssize_t written = write(handle, data, static_cast<size_t>(length));
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return false;
    data += written;
    length -= written;
  }
  return true;
}

QByteArray ReadFile(const QString& file) {
  QFile source(ResolvePath(file));
  errno = 0;
  const bool isOpen = source.open(QIODevice::ReadOnly);
  QByteArray content = isOpen ? source.readAll() : QByteArray();
  if (source.error() != QFileDevice::NoError)
    throw EFileError(file, source.errorString(), errno ? errno : EIO);
  return content;
}

bool HaveSameContent(const QString& left, const QString& right) {
  try {
    return ReadFile(left) == ReadFile(right);
  } catch (const EFileError&) {
    return false;
  }
}
