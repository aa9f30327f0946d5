#include "platform/files/TwoFiles.h"

#include "platform/files/Paths.h"

#include <sys/stat.h>

#include <QFile>

bool AreTwoFiles(const QString& one, const QString& other) {
  struct stat first, second;
  return one != other && stat(QFile::encodeName(NativePath(one)), &first) == 0 &&
         stat(QFile::encodeName(NativePath(other)), &second) == 0 &&
         (first.st_ino != second.st_ino || first.st_dev != second.st_dev);
}
