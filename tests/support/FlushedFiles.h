#pragma once

#include <unistd.h>

#include <QFile>
#include <QFileInfo>
#include <QStringList>

#include <mutex>

/// What this program has flushed, in that order, each under the name that it had then.
struct TFlushedFiles {
  static inline std::mutex Lock;
  static inline QStringList Paths;
};

/// In place of the system's. Only the libraries name it, so the compiler would drop it.
extern "C" [[gnu::used]] inline int fsync(int handle) {
  const std::scoped_lock lock(TFlushedFiles::Lock);
  TFlushedFiles::Paths << QFile::symLinkTarget("/proc/self/fd/" + QString::number(handle));
  return fdatasync(handle);
}

/// Whether a stick that is pulled out now holds the file, or the folder, with its content. Sticks are mostly
/// formatted so that what was renamed since is empty.
inline bool IsOnStick(const QString& path) {
  const std::scoped_lock lock(TFlushedFiles::Lock);
  const auto itself = TFlushedFiles::Paths.lastIndexOf(path);
  return itself >= 0 && TFlushedFiles::Paths.lastIndexOf(QFileInfo(path).path()) > itself;
}
