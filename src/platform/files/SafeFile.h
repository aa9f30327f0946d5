#pragma once

#include <QByteArray>
#include <QIODevice>
#include <QString>

#include <functional>
#include <stdexcept>

/// A file could not be read or written. `IsDiskFull` tells the one case that users can mend themselves.
class EFileError : public std::runtime_error {
 public:
  EFileError(const QString& file, const QString& reason, int systemError);
  const QString& File() const { return FFile; }
  int SystemError() const { return FSystemError; }
  bool IsDiskFull() const;

 private:
  QString FFile;
  int FSystemError;
};

/// Replaces a file so that a kill at any moment leaves the old or the new one, whole: written beside the
/// target, every write checked, flushed to the disk, renamed over it. Its permissions stay, and its group if
/// possible. Raises EFileError, and leaves the target untouched, when anything fails.
void WriteFileSafely(const QString& file, const std::function<void(QIODevice&)>& write);
void WriteFileSafely(const QString& file, const QByteArray& content);

/// For those who write to a file handle themselves: all bytes, or false with the reason in errno. On a full
/// disk the system takes the first part of a block as if nothing were wrong.
bool WriteAll(int handle, const char* data, qint64 length);

/// The whole content; raises EFileError.
QByteArray ReadFile(const QString& file);

/// A file that cannot be read has the content of no other.
bool HaveSameContent(const QString& left, const QString& right);
