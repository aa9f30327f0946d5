#include "platform/files/SafeFile.h"

#include "platform/files/Paths.h"

#include <unistd.h>

#include <QFileInfo>
#include <QSaveFile>

#include <cerrno>

namespace {
/// On a full disk the system takes the first part of a block and says so; QSaveFile takes that for success.
class TWholeWriter : public QSaveFile {
 public:
  using QSaveFile::QSaveFile;
  int SystemError = 0;

 protected:
  qint64 writeData(const char* data, qint64 length) override {
    for (qint64 done = 0; done < length;) {
      const qint64 written = QSaveFile::writeData(data + done, length - done);
      if (written <= 0) {
        if (!SystemError) SystemError = errno;
        return -1;
      }
      done += written;
    }
    return length;
  }
};
}  // namespace

EFileError::EFileError(const QString& file, const QString& reason, int systemError)
    : std::runtime_error(QString("%1: %2").arg(file, reason).toStdString()),
      FFile(file),
      FSystemError(systemError) {}

bool EFileError::IsDiskFull() const {
  return FSystemError == ENOSPC || FSystemError == EDQUOT || FSystemError == EFBIG;
}

void WriteFileSafely(const QString& file, const std::function<void(QIODevice&)>& write) {
  TWholeWriter target(ResolvePath(file));
  const auto check = [&](bool isDone) {
    const int reason = target.SystemError ? target.SystemError : errno ? errno : EIO;
    if (!isDone || target.SystemError) throw EFileError(file, qt_error_string(reason), reason);
  };
  errno = 0;
  check(target.open(QIODevice::WriteOnly));
  write(target);
  errno = 0;
  check(target.flush());
  check(fsync(target.handle()) == 0);
  check(target.commit());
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
