#include "sampleshop/Journal.h"

#include <QFile>

#include <stdexcept>

void TJournal::Add(const QByteArray& line) {
  const std::lock_guard lock(FLock);
  QFile file(FFile);
  if (!file.open(QIODevice::Append) || file.write(line + '\n') <= line.size() || !file.flush())
    throw std::runtime_error(file.errorString().toStdString());
}

QByteArrayList TJournal::Lines() const {
  const std::lock_guard lock(FLock);
  QFile file(FFile);
  QByteArrayList lines = file.open(QIODevice::ReadOnly) ? file.readAll().split('\n') : QByteArrayList();
  lines.removeAll(QByteArray());
  return lines;
}
