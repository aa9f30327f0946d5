#pragma once

#include <QByteArrayList>
#include <QString>

#include <mutex>

/// A file of lines that only grows. Any thread may use it.
class TJournal {
 public:
  explicit TJournal(const QString& file) : FFile(file) {}
  /// The line must hold no line break. Raises when it cannot be written.
  void Add(const QByteArray& line);
  QByteArrayList Lines() const;

 private:
  const QString FFile;
  mutable std::mutex FLock;
};
