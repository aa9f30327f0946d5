#include "platform/system/StartLock.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <QFile>
#include <QStandardPaths>

#include <cerrno>

TStartLock::TStartLock(const QString& programFile) {
  const QString folder = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
  const QString file = WithTrailingSlash(folder) + FileNameOf(programFile) + ".lock";
  // Programs that this one starts must not inherit the lock, or it would outlive the process.
  FHandle = open(QFile::encodeName(file), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
  if (FHandle < 0) throw EFileError(file, qt_error_string(errno), errno);
  if (flock(FHandle, LOCK_EX | LOCK_NB) == 0) return;
  const int reason = errno;
  Release();
  if (reason != EWOULDBLOCK) throw EFileError(file, qt_error_string(reason), reason);
}

TStartLock::~TStartLock() { Release(); }

void TStartLock::Release() {
  // The file stays: removing it could take the lock of a program that has just opened it.
  if (FHandle >= 0) close(FHandle);
  FHandle = -1;
}
