#include "platform/files/SafeFile.h"

#include "platform/files/Paths.h"

#include <unistd.h>

#include <QFileInfo>
#include <QSaveFile>

#include <cerrno>

EFileError::EFileError(const QString& file, const QString& reason, int systemError)
    : std::runtime_error(QString("%1: %2").arg(file, reason).toStdString()),
      FFile(file),
      FSystemError(systemError) {}

bool EFileError::IsDiskFull() const { return FSystemError == ENOSPC || FSystemError == EDQUOT; }

void WriteFileSafely(const QString& file, const std::function<void(QIODevice&)>& write) {
  QSaveFile target(ResolvePath(file));
  const auto check = [&](bool isDone) {
    if (isDone && target.error() == QFileDevice::NoError) return;
    // Qt tells a full disk apart and keeps no other number.
    const int reason = target.error() == QFileDevice::ResourceError ? ENOSPC : errno ? errno : EIO;
    throw EFileError(file, target.errorString(), reason);
  };
  errno = 0;
  check(target.open(QIODevice::WriteOnly));
  write(target);
  // QSaveFile does not notice what fails in these two, a full disk above all.
  check(target.flush());
  if (fsync(target.handle()) != 0) throw EFileError(file, qt_error_string(errno), errno);
  check(target.commit());
}

void WriteFileSafely(const QString& file, const QByteArray& content) {
  WriteFileSafely(file, [&content](QIODevice& device) { device.write(content); });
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
